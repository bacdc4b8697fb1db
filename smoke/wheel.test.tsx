import { fireEvent, render, screen } from '@testing-library/react-native';
import { Wheel } from '@/ui/components/Wheel';
import { ThemeProvider } from '@/ui/theme/ThemeProvider';

const options = Array.from({ length: 301 }, (_, value) => ({ value, label: `${value}` }));

test('a wheel of hundreds of values draws those around its middle, wherever it is turned', async () => {
  await render(
    <ThemeProvider>
      <Wheel label="min" options={options} value={60} onChange={() => {}} testID="wheel" />
    </ThemeProvider>,
  );
  const shown = () => screen.getAllByText(/^\d+$/).map(({ children }) => Number(children[0]));
  expect(shown()).toContain(60);
  expect(shown().length).toBeLessThan(60);
  const [list] = screen.getByTestId('wheel').queryAll(({ type }) => type === 'RCTScrollView');
  await fireEvent.scroll(list!, { nativeEvent: { contentOffset: { y: 250 * 44 } } });
  expect(shown()).toEqual(expect.arrayContaining([248, 249, 250, 251, 252]));
});
