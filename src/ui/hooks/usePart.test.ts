/*
 * Checks that a part whose first load fails is reported in a dialog and can be opened by pressing
 * again.
 */
import { act, renderHook } from '@testing-library/react';
import { useState } from 'react';
import { useDialogs } from '@/shared/dialogs';
import { usePart } from './usePart';

test('a press after a failed load tries again', async () => {
  const form = { name: 'form' };
  // Fails on the first call only; later ones give the form.
  const load = jest.fn(async () => form).mockRejectedValueOnce(new Error('No network'));
  const { result } = renderHook(() => {
    const [isOpened, setOpened] = useState(false);
    // The last argument closes what was opened. While `isOpened` stayed true, another press would
    // change nothing and start no new load.
    const part = usePart('Test', isOpened, load, () => setOpened(false));
    return { part, press: () => setOpened(true) };
  });
  await act(async () => result.current.press());
  expect(useDialogs.getState()).toHaveLength(1);
  expect(result.current.part).toBeNull();
  await act(async () => result.current.press());
  expect(result.current.part).toBe(form);
});
