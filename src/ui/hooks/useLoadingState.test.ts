/*
 * Takes one hook through a success and then a failure, checking the state, what `execute` gives
 * back and which callbacks are heard.
 */
import { act, renderHook } from '@testing-library/react';
import { useLoadingState } from './useLoadingState';

test('follows an operation from its start to its result or failure', async () => {
  const heard: unknown[] = [];
  const { result } = renderHook(() =>
    useLoadingState({
      onSuccess: () => heard.push('success'),
      onError: (error) => heard.push(error.message),
    }),
  );

  // Replaced at once, as a promise runs its function immediately. The test can thus look at the
  // loading state before it lets the operation end.
  let finish = (_saved: string) => {};
  const saving = new Promise<string>((resolve) => {
    finish = resolve;
  });
  let answer: Promise<string | undefined> | undefined;
  act(() => {
    answer = result.current.execute(() => saving);
  });
  expect(result.current.state).toEqual({ isLoading: true, error: null, isSuccess: false });
  await act(async () => finish('saved'));
  expect(result.current.state).toEqual({ isLoading: false, error: null, isSuccess: true });
  expect(await answer).toBe('saved');

  await act(async () => {
    // Rejects with a bare string, which the hook turns into an `Error` for both the state and
    // `onError`.
    answer = result.current.execute(() => Promise.reject('full'));
  });
  expect(result.current).toMatchObject({ isLoading: false, isSuccess: false });
  expect(result.current.error).toEqual(new Error('full'));
  // `execute` doesn't reject: a caller that awaits it gets nothing and finds the failure in the
  // state.
  expect(await answer).toBeUndefined();
  expect(heard).toEqual(['success', 'full']);
});
