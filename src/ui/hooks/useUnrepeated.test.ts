import { renderHook } from '@testing-library/react';
import { useUnrepeated } from './useUnrepeated';

test('only the second half of a double tap is left out, whatever the clock is set to', () => {
  jest.useFakeTimers();
  const press = jest.fn();
  const { result } = renderHook(() => useUnrepeated(press));
  result.current('A');
  jest.advanceTimersByTime(300);
  result.current('A');
  expect(press).toHaveBeenCalledTimes(1);
  jest.setSystemTime(Date.now() - 600_000);
  result.current('A');
  expect(press).toHaveBeenCalledTimes(2);
});
