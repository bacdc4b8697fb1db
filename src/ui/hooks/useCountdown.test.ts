/*
 * Moves the clock and the timers apart to show that the time left follows the clock, not the
 * number of ticks.
 */
import { act, renderHook } from '@testing-library/react';
import { useCountdown } from './useCountdown';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a wait goes on while the app sleeps', () => {
  const { result } = renderHook(useCountdown);
  const left = () => result.current[0];
  act(() => result.current[1](60));
  expect(left()).toBe(60);
  act(() => jest.advanceTimersByTime(1000));
  expect(left()).toBe(59);
  // Timers stand still meanwhile.
  jest.setSystemTime(Date.now() + 30_000);
  act(() => jest.advanceTimersByTime(1000));
  // 1 + 30 + 1 seconds have passed, so 28 of 60 are left.
  expect(left()).toBe(28);
  jest.setSystemTime(Date.now() + 90_000);
  act(() => jest.advanceTimersByTime(1000));
  // The end is 63 seconds past by now, but the count stops at 0.
  expect(left()).toBe(0);
});
