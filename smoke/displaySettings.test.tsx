import { act, render, screen } from '@testing-library/react-native';
import { Appearance, Dimensions, Text } from 'react-native';
import { AppModal } from '@/ui/components/AppModal';
import { type ThemeMode, ThemeProvider, useTheme } from '@/ui/theme/ThemeProvider';

test('what the phone draws by itself follows the theme of the app', async () => {
  const setColorScheme = jest.spyOn(Appearance, 'setColorScheme');
  let setThemeMode = async (_: ThemeMode) => {};
  const Setting = () => {
    setThemeMode = useTheme().setThemeMode;
    return <Text>Dark</Text>;
  };
  await render(
    <ThemeProvider>
      <Setting />
    </ThemeProvider>,
  );
  await screen.findByText('Dark');
  expect(setColorScheme).toHaveBeenLastCalledWith('dark');
  await act(() => setThemeMode('system'));
  expect(setColorScheme).toHaveBeenLastCalledWith('auto');
});

test('an open form fits when the phone’s settings make everything larger', async () => {
  await render(
    <ThemeProvider>
      <AppModal visible>
        <Text testID="form">Kilometres</Text>
      </AppModal>
    </ThemeProvider>,
  );
  await screen.findByTestId('form');
  const larger = { width: 320, height: 693, scale: 3.375, fontScale: 1 };
  await act(async () => Dimensions.set({ window: larger, screen: larger }));
  const isAsWide = screen.container.queryAll(({ props }) =>
    [props.style].flat(3).some((style) => style?.width === larger.width),
  );
  expect(isAsWide).not.toHaveLength(0);
  expect(screen.getByText('Kilometres')).toBeTruthy();
});
