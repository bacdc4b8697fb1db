import { act, render } from '@testing-library/react';
import type { ReactElement } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { loadAllTexts } from '@/i18n';
import { ThemeProvider } from '@/ui/theme/ThemeProvider';

const phone = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

/** Renders inside the providers that every screen has around it. */
export async function renderInApp(element: ReactElement) {
  await loadAllTexts();
  // The theme provider shows its children once it has read the stored mode.
  return act(async () =>
    render(element, {
      wrapper: ({ children }) => (
        <SafeAreaProvider initialMetrics={phone}>
          <ThemeProvider>{children}</ThemeProvider>
        </SafeAreaProvider>
      ),
    }),
  );
}

export function resizeWindow(width: number, height: number): void {
  Object.assign(window, { innerWidth: width, innerHeight: height });
  act(() => {
    window.dispatchEvent(new Event('resize'));
  });
}
