import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { useStore } from '@/data/store/useStore';
import { answerDialog, showDialog, useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { apiClient } from '../apiClient';
import { authService } from './authService';

const verifications = () => server.heard('GET /auth/user').length;
const isSignedIn = () => useStore.getState().isAuthenticated;
const pass = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * 1000);

/** So many requests at once, each refused with 401. */
async function refuse(count: number) {
  const calls = Array.from({ length: count }, () => apiClient.get('/teams').catch(() => {}));
  await Promise.all(calls);
  await pass(0);
}

beforeEach(async () => {
  jest.useFakeTimers();
  useDialogs.setState([], true);
  await startAnew();
  await storage.setToken('old');
  await storage.setUser(makeUser());
  await authService.initialize();
  server.answers['GET /teams'] = () => new Refusal(401);
  server.answers['GET /auth/user'] = () => new Refusal(401);
});

test('three refusals right after the start mean nothing, the fourth is looked into', async () => {
  await refuse(3);
  expect([verifications(), isSignedIn()]).toEqual([0, true]);
  await refuse(1);
  expect([verifications(), isSignedIn()]).toEqual([1, false]);
});

test('a return to the app opens the window again', async () => {
  await pass(20);
  authService.noteAppForegrounded();
  await refuse(3);
  expect(verifications()).toBe(0);
});

test.each([
  { status: 200, isKept: true, laterVerifications: 0 },
  { status: 500, isKept: true, laterVerifications: 1 },
  { status: 401, isKept: false, laterVerifications: 0 },
])('refusals that arrive together share one question, answered $status', async (given) => {
  await pass(20);
  server.answers['GET /auth/user'] = () => new Refusal(given.status);
  await refuse(5);
  expect([verifications(), isSignedIn()]).toEqual([1, given.isKept]);
  await refuse(3);
  expect(verifications()).toBe(1 + given.laterVerifications);
});

test.each([
  { unsent: 0, text: 'Your session has expired. Please log in again.' },
  {
    unsent: 3,
    text: 'Your session has expired. You have 3 unsaved changes that will be synced after you log in again.\n\nPlease log in to continue.',
  },
])('the user is told, and keeps $unsent changes', async ({ unsent, text }) => {
  for (let id = 0; id < unsent; id++) await storage.addAthlete(makeAthlete({ id: `${id}` }));
  await pass(20);
  showDialog({ title: 'Delete Klára?' });
  await refuse(2);
  const [dialog, ...others] = useDialogs.getState();
  expect([dialog?.title, dialog?.message, others]).toEqual(['Session Expired', text, []]);
  expect(dialog?.wayOut).toBeUndefined();
  answerDialog(dialog!, dialog!.buttons[0]!);
  expect([await storage.getToken(), apiClient.getToken()]).toEqual([null, null]);
  expect(await storage.getPendingChanges()).toHaveLength(unsent);
  expect(await storage.getUser()).toEqual(makeUser());
});

test('nothing of an account that was deleted elsewhere stays on the device', async () => {
  await storage.addAthlete(makeAthlete());
  await pass(20);
  server.answers['GET /auth/user'] = () => new Refusal(401, { error_code: 'ACCOUNT_DELETED' });
  await refuse(2);
  await pass(1);
  expect(useDialogs.getState().map(({ title }) => title)).toEqual(['Account Deleted']);
  expect([await storage.getUser(), await storage.getAthletes()]).toEqual([null, []]);
  expect(await storage.getPendingChanges()).toEqual([]);
});

test.each([
  { unsent: 0, refused: 0, left: null },
  { unsent: 1, refused: 0, left: makeUser() },
  { unsent: 0, refused: 1, left: makeUser() },
])(
  'signed out from another device, $unsent unsent and $refused refused changes decide what stays',
  async (given) => {
    const refusedChanges = Array(given.refused).fill({ type: 'athlete', id: 'a', data: {} });
    appStore.setState({ refusedChanges });
    for (let id = 0; id < given.unsent; id++)
      await storage.addAthlete(makeAthlete({ id: `${id}` }));
    await pass(20);
    server.answers['GET /auth/user'] = () => new Refusal(401, { error_code: 'SIGNED_OUT' });
    await refuse(2);
    await pass(1);
    expect(isSignedIn()).toBe(false);
    expect(useDialogs.getState().map(({ title }) => title)).toEqual(['Session Expired']);
    expect(await storage.getUser()).toEqual(given.left);
    expect(await storage.getPendingChanges()).toHaveLength(given.unsent);
  },
);

test.each([
  { meanwhile: 'signed in anew', act: () => apiClient.setToken('new') },
  { meanwhile: 'signed out', act: () => useStore.getState().clearAuthState() },
])('the verdict on a token is void once the user has $meanwhile', async ({ act }) => {
  await pass(20);
  server.answers['GET /auth/user'] = () => {
    act();
    return new Refusal(401);
  };
  await refuse(1);
  expect(apiClient.getToken()).not.toBeNull();
  expect(useDialogs.getState()).toEqual([]);
});

test.each([
  { later: 'refused', status: 401, isKept: false },
  { later: 'accepted', status: 200, isKept: true },
])('an excused refusal is looked into once: the token is $later', async ({ status, isKept }) => {
  server.answers['GET /auth/user'] = () => new Refusal(status);
  await refuse(2);
  await pass(21);
  expect([verifications(), isSignedIn()]).toEqual([1, isKept]);
  await pass(60);
  expect(verifications()).toBe(1);
});
