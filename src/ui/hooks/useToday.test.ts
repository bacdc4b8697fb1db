import { act, renderHook } from '@testing-library/react';
import { useToday } from './useToday';

test('a screen that is open over midnight follows at once, and on each later day', () => {
  jest.useFakeTimers({ now: new Date(2026, 0, 10, 23, 59, 40) });
  const { result, unmount } = renderHook(useToday);
  const days = [19, 1, 86_400].map((seconds) => {
    act(() => jest.advanceTimersByTime(seconds * 1000));
    return result.current;
  });
  expect(days).toEqual(['2026-01-10', '2026-01-11', '2026-01-12']);
  unmount();
});
