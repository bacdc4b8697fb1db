/*
 * Checks when the set-up wizard opens, waits and stays shut, by driving the real store and reading
 * the hook. The order of the store calls matters, since the hook remembers its stage between
 * renderings.
 */
import { act, renderHook } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { makeAthlete, makeUser } from '@/testing/factories';
import { useSetupStage } from './useSetupStage';

const jana = makeUser({ needs_setup: true });
const guest = makeAthlete({ is_guest: true });

// The store is shared by all tests, so its whole state is replaced, not merged. The sync then
// counts as complete, which lets the wizard open at once.
beforeEach(() => {
  appStore.setState(appStore.getInitialState(), true);
  appStore.getState().setInitialSyncComplete(true);
});

test.each([
  { who: 'with an empty roster', athletes: [], user: jana, isInSetup: true },
  { who: 'with guests alone', athletes: [guest], user: jana, isInSetup: true },
  { who: 'with an athlete', athletes: [guest, makeAthlete()], user: jana, isInSetup: false },
  { who: 'set up before', athletes: [], user: makeUser(), isInSetup: false },
  {
    who: 'with an unconfirmed address',
    athletes: [],
    user: { ...jana, email_verified: false },
    isInSetup: false,
  },
])('a user $who is led through the set-up: $isInSetup', ({ athletes, user, isInSetup }) => {
  appStore.getState().setAthletes(athletes);
  appStore.getState().setAuthenticatedUser(user);
  // The hook sets its stage while rendering, and React renders again at once, so the first result
  // is already settled.
  expect(renderHook(useSetupStage).result.current.isInSetup).toBe(isInSetup);
});

test('a roster that the first sync has yet to bring does not count as empty', () => {
  const { getState } = appStore;
  getState().setInitialSyncComplete(false);
  const { result } = renderHook(useSetupStage);
  act(() => getState().setAuthenticatedUser(jana));
  expect(result.current).toMatchObject({ isUndecided: true, isInSetup: false });
  // The athletes must come before the sync is complete: the other way round the wizard would open
  // for the empty roster and stay.
  act(() => getState().setAthletes([makeAthlete()]));
  act(() => getState().setInitialSyncComplete(true));
  expect(result.current).toMatchObject({ isUndecided: false, isInSetup: false });
});

test('the set-up outlives the athlete made in it, and comes once a sign-in', () => {
  const { getState } = appStore;
  const { result } = renderHook(useSetupStage);
  act(() => getState().setAuthenticatedUser(jana));
  // The wizard is no longer due now, but an open stage does not close for that.
  act(() => getState().addAthlete(makeAthlete()));
  expect(result.current.isInSetup).toBe(true);
  act(() => result.current.endSetup());
  act(() => getState().setAthletes([]));
  // Due once more, with an empty roster, yet the stage `ended` holds until the sign-out sets it
  // back to `closed`.
  act(() => getState().setNeedsSetupWizard(true));
  expect(result.current.isInSetup).toBe(false);
  act(() => getState().logout());
  act(() => getState().setAuthenticatedUser(jana));
  act(() => getState().setInitialSyncComplete(true));
  expect(result.current.isInSetup).toBe(true);
});
