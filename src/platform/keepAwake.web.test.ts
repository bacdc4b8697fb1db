/*
 * Takes one holder through hiding, return and release against a mocked wake lock.
 */
import { act } from '@testing-library/react';
import { keepAwake } from './keepAwake.web';

test('a page that was hidden asks again for the display to stay on, until it needs it no more', async () => {
  const release = jest.fn(async () => {});
  const request = jest.fn(async () => ({ release }));
  Object.assign(navigator, { wakeLock: { request } });
  const hidden = jest.spyOn(document, 'hidden', 'get');
  // The asynchronous `act` lets the pending request settle, so the lock is stored before the next
  // step.
  const turn = (isHidden: boolean) =>
    act(async () => {
      hidden.mockReturnValue(isHidden);
      document.dispatchEvent(new Event('visibilitychange'));
    });
  const letSleep = keepAwake();
  await turn(true);
  await turn(false);
  // One request at the start and one on the return; hiding makes none.
  expect(request).toHaveBeenCalledTimes(2);
  letSleep();
  expect(release).toHaveBeenCalledTimes(1);
  await turn(true);
  await turn(false);
  expect(request).toHaveBeenCalledTimes(2);
});
