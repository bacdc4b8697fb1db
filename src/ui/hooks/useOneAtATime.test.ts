/*
 * Covers the two promises of `run`: work that is under way is not started twice, and a failure is
 * told to the user and leaves the hook free again.
 */
import { act, renderHook } from '@testing-library/react';
import { useDialogs } from '@/shared/dialogs';
import { useOneAtATime } from './useOneAtATime';

const messages = () => useDialogs.getState().map(({ message }) => message);

test('the second of two quick taps does nothing, and a third one works again', async () => {
  const { result } = renderHook(useOneAtATime);
  const work = jest.fn(async () => {});
  const tap = () => result.current.run('[Test] Failed:', 'common.saveFailed', work);
  await act(async () => {
    // Both taps come from the same render, where `isBusy` is still false. The second is turned
    // away by the ref, which the first sets before it awaits anything.
    expect(await Promise.all([tap(), tap()])).toEqual([true, false]);
  });
  expect(work).toHaveBeenCalledTimes(1);
  await act(tap);
  expect(work).toHaveBeenCalledTimes(2);
});

// The server's own message is shown if it has one. An empty one, or an error from the device,
// gives way to the text for `common.saveFailed`.
test.each([
  { what: 'the device', failure: new Error('QuotaExceededError'), told: 'Failed to save' },
  { what: 'the server', failure: { status: 409, message: 'Taken already' }, told: 'Taken already' },
  { what: 'a broken server', failure: { status: 502, message: '' }, told: 'Failed to save' },
])('a failure of $what is told as "$told"', async ({ failure, told }) => {
  // Replaces the whole list, so that the dialog of the row before isn't counted.
  useDialogs.setState([], true);
  const { result } = renderHook(useOneAtATime);
  const work = () => Promise.reject(failure);
  await act(async () => {
    expect(await result.current.run('[Test] Failed:', 'common.saveFailed', work)).toBe(false);
  });
  expect(messages()).toEqual([told]);
  expect(result.current.isBusy).toBe(false);
});
