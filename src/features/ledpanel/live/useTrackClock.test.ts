import { act, renderHook } from '@testing-library/react';
import { useTrackClock } from './useTrackClock';

test('a run goes on when the clock of the phone is set back', () => {
  const begin = new Date(2026, 0, 10, 10).getTime();
  jest.useFakeTimers({ now: begin });
  const { result, unmount } = renderHook(() => useTrackClock(10));
  const wait = (seconds: number) => act(() => jest.advanceTimersByTime(seconds * 1000));
  act(() => result.current.start());
  wait(70);
  expect(result.current.plan).toEqual({ phase: 'countup', seconds: 60 });
  jest.setSystemTime(begin - 300_000);
  wait(30);
  expect(result.current.plan.phase).toBe('countup');
  expect(result.current.plan.seconds).toBeGreaterThanOrEqual(89);
  unmount();
});
