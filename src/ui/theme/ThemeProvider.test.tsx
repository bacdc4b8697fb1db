import { act, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { keyValueStore } from '@/platform/keyValueStore';
import { renderInApp } from '@/testing/render';
import { type ThemeMode, useTheme } from './ThemeProvider';

let setThemeMode: (mode: ThemeMode) => Promise<void>;

function Appearance() {
  const { theme, themeMode, ...rest } = useTheme();
  setThemeMode = rest.setThemeMode;
  return <Text>{`${themeMode} ${theme.mode} ${theme.colors.background}`}</Text>;
}

test.each([
  { stored: null, shown: 'dark dark #1A1A1A' },
  { stored: 'light', shown: 'light light #FFFFFF' },
  { stored: 'auto', shown: 'dark dark #1A1A1A' },
  { stored: 'system', shown: 'system light #FFFFFF' },
])('a start with $stored stored shows $shown', async ({ stored, shown }) => {
  if (stored) await keyValueStore.setItem('@kestrova:theme_mode', stored);
  await renderInApp(<Appearance />);
  expect(screen.getByText(shown)).toBeTruthy();
});

test('a chosen mode shows at once and is there at the next start', async () => {
  const { unmount } = await renderInApp(<Appearance />);
  await act(() => setThemeMode('light'));
  expect(screen.getByText('light light #FFFFFF')).toBeTruthy();
  expect(document.documentElement.style.colorScheme).toBe('light');
  unmount();
  await renderInApp(<Appearance />);
  expect(screen.getByText('light light #FFFFFF')).toBeTruthy();
});
