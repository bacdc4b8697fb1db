import '@/i18n';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { View } from 'react-native';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ThemeProvider } from '@/ui/theme/ThemeProvider';

test('a screen reader goes through a chart, and a finger leads to the nearest point', async () => {
  await render(
    <ThemeProvider>
      <View testID="card">
        <ChartFrame
          label="Mood"
          height={100}
          count={3}
          bottom={0}
          top={5}
          valuesAt={(index) => ({ title: `Day ${index + 1}`, rows: [{ text: 'Good' }] })}
        >
          {() => null}
        </ChartFrame>
      </View>
    </ThemeProvider>,
  );
  const card = await waitFor(() => screen.getByTestId('card'));
  const layout = { x: 0, y: 0, width: 308, height: 108 };
  await fireEvent(card.children[0] as typeof card, 'layout', { nativeEvent: { layout } });
  const area = () => screen.getByLabelText('Mood');
  const heard = () => area().props['aria-valuetext'];
  const ask = (actionName: string) =>
    fireEvent(area(), 'accessibilityAction', { nativeEvent: { actionName } });

  expect(heard()).toBe('Tap a point for its value');
  await ask('decrement');
  expect(heard()).toBe('Day 3: Good');
  await ask('decrement');
  expect(heard()).toBe('Day 2: Good');

  const nativeEvent = { locationX: 20, locationY: 50, pageX: 36, pageY: 400 };
  const touch = { nativeEvent, preventDefault() {} };
  await fireEvent(area(), 'responderGrant', touch);
  await fireEvent(area(), 'responderRelease', touch);
  expect(heard()).toBe('Day 1: Good');
});
