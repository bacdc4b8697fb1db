/*
 * Follows the hook from its first render, when nothing is known yet, through loading, a dismissal
 * and a reset.
 */
import { act, renderHook } from '@testing-library/react';
import { tipStorage } from './tipStorage';
import { useContextualTips } from './useContextualTips';

test('a tip shows once the seen ones are known, until it is dismissed', async () => {
  await tipStorage.markSeen('swipe');
  const { result } = renderHook(() => useContextualTips());
  // Looks up `result.current` at each call, so it asks the latest render's function.
  const shown = () => ['swipe', 'zoom'].filter(result.current.shouldShowTip);
  expect(result.current.loading).toBe(true);
  expect(shown()).toEqual([]);

  // Does nothing itself, but lets the pending read settle and its state update render.
  await act(async () => {});
  expect(result.current.loading).toBe(false);
  expect(shown()).toEqual(['zoom']);
  await act(() => result.current.dismissTip('zoom'));
  expect(shown()).toEqual([]);
  await act(() => result.current.resetAllTips());
  expect(shown()).toEqual(['swipe', 'zoom']);
});
