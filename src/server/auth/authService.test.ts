import { loadLongLists } from '@/data/loadStoredData';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { INITIAL_CONSENT_SETTINGS } from '@/features/account/model/consents';
import type { LibrarySession } from '@/features/plans/model/librarySession';
import { DEFAULT_STOPWATCH_STATE } from '@/features/tools/stopwatch/model/stopwatchState';
import {
  loadStopwatchState,
  saveStopwatchState,
} from '@/features/tools/stopwatch/model/stopwatchStorage';
import { i18n } from '@/i18n';
import { answerDialog, useDialogs } from '@/shared/dialogs';
import {
  makeAthlete,
  makeAthleteAvailability,
  makeDiaryActivity,
  makeDiaryEntry,
  makeUser,
} from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { apiClient } from '../apiClient';
import { queueProfilePrefChange } from '../profilePreferences';
import { syncManager } from '../syncManager';
import { authService } from './authService';

const jana = makeUser();
const petr = makeUser({ id: 'petr', email: 'petr@example.org', needs_setup: true });
const consents = { ...INITIAL_CONSENT_SETTINGS, has_required_consents: true };
const update = {
  consent_type: 'health_data',
  previous_version: '1',
  current_version: '2',
} as const;

const state = () => appStore.getState();
const pass = (seconds: number) => jest.advanceTimersByTimeAsync(seconds * 1000);
const never = () => new Promise(() => {});

function signIn(user = jana) {
  server.answers['POST /auth/login'] = () => ({ token: `token of ${user.id}`, user });
  return authService.login(user.email, 'snow and wind');
}

beforeEach(async () => {
  // Real time goes on, too: the records are read a moment later.
  jest.useFakeTimers({ advanceTimers: true });
  await startAnew();
  await i18n.changeLanguage('en');
  server.answers['GET /consent/status'] = () => consents;
});

afterEach(() => syncManager.destroy());

test('a sign-in sets the device up for the account', async () => {
  const user = makeUser({ language: 'de', needs_setup: true });
  server.answers['POST /auth/login'] = () => ({
    token: 't1',
    user,
    consent_updates_required: [update],
  });
  expect(await authService.login('jana@example.org', 'snow and wind')).toEqual(user);
  await pass(0);
  expect(state()).toMatchObject({
    user,
    isAuthenticated: true,
    needsSetupWizard: true,
    consentSettings: consents,
    pendingConsentUpdates: [update],
    showReConsentModal: true,
    isInitialSyncComplete: true,
    hasSyncError: false,
  });
  expect([i18n.language, await storage.getLanguage()]).toEqual(['de', 'de']);
  expect(await storage.getConsentSettings()).toEqual(consents);
  expect(server.heard('/sync')).toHaveLength(1);
  await pass(45);
  expect(server.heard('/sync')).toHaveLength(2);

  await startAnew();
  expect(await authService.initialize()).toBe(true);
  expect(state()).toMatchObject({ user, isAuthenticated: true, needsSetupWizard: true });
  expect(apiClient.getToken()).toBe('t1');
});

test('a language chosen offline wins over the account’s at the next sign-in', async () => {
  await queueProfilePrefChange(jana.id, { language: 'cs' });
  await signIn({ ...jana, language: 'de' });
  expect([i18n.language, await storage.getLanguage()]).toEqual(['cs', 'cs']);
});

test('a demand for a second factor leaves the device as it is', async () => {
  const demand = { error_code: 'TWO_FACTOR_REQUIRED', two_factor_token: 'f1' };
  server.answers['POST /auth/login'] = () => new Refusal(403, demand);
  await expect(authService.login('jana@example.org', 'snow and wind')).rejects.toMatchObject(
    demand,
  );
  expect([state().user, await storage.getUser(), await storage.getToken()]).toEqual([
    null,
    null,
    null,
  ]);
  server.answers['POST /auth/two-factor/challenge'] = () => ({ token: 't1', user: jana });
  await authService.completeTwoFactorChallenge('f1', '123456');
  expect([state().user, await storage.getToken()]).toEqual([jana, 't1']);
});

describe('what the next sign-in finds', () => {
  beforeEach(async () => {
    await signIn();
    await storage.addAthlete(makeAthlete());
    state().setAthletes([makeAthlete()]);
    await storage.setOfflineOnlyMode(true);
    await storage.setCollapsedSections({ events: true });
    state().setOfflineOnlyMode(true);
    state().setCollapsedSections({ events: true });
    state().setPendingConsentUpdates([update]);
    state().suppressConsentPrompt('health_data');
    state().setSessionLibrary([{ id: 's1' } as LibrarySession]);
    const lap = { lap_number: 1, lap_time_ms: 9000, total_time_ms: 9000, created_at: 0 };
    const laps = [{ ...lap, note: 'uphill' }];
    await saveStopwatchState({ ...DEFAULT_STOPWATCH_STATE, id: 'w1', laps });
  });

  const found = async () => ({
    athletes: [state().athletes.length, (await storage.getAthletes()).length],
    queue: (await storage.getPendingChanges()).length,
    device: [state().offlineOnlyMode, state().collapsedSections.events],
    asked: [state().showReConsentModal, state().suppressedConsentPrompts.length],
    library: state().sessionLibrary.length,
    // The times belong to the device.
    laps: (await loadStopwatchState())?.laps.map(({ lap_time_ms, note }) => [lap_time_ms, note]),
  });
  const [noted, unnoted] = [[[9000, 'uphill']], [[9000, undefined]]];

  const nothing = { athletes: [0, 0], queue: 0, asked: [false, 0], library: 0, laps: unnoted };

  test('the same user, after an expiry: everything, and it goes up', async () => {
    state().clearAuthState();
    await signIn();
    const everything = { athletes: [1, 1], queue: 1, asked: [true, 1], library: 1, laps: noted };
    expect(await found()).toEqual({ ...everything, device: [true, true] });
    await pass(0);
    expect(server.requests.at(-1)?.body.changes).toMatchObject({
      athletes: [{ firstname: 'Klára' }],
    });
  });

  test('another user, after an expiry: nothing', async () => {
    state().clearAuthState();
    await signIn(petr);
    expect(await found()).toEqual({ ...nothing, device: [false, undefined] });
    expect([state().needsSetupWizard, await storage.getToken()]).toEqual([true, 'token of petr']);
  });

  test('another user, where the server has lost something: nothing, but not without a question', async () => {
    await pass(0);
    state().clearAuthState();
    const lost_since = { time: '1970-01-01T00:00:00.000Z', revision: 0 };
    server.answers['POST /sync'] = ({ body }) => body.answered_at && { lost_since };
    const answer = async (choice: string) => {
      const signedIn = signIn(petr).catch((failure) => failure);
      await pass(0);
      const [dialog] = useDialogs.getState();
      answerDialog(dialog!, dialog!.buttons.find(({ text }) => text === choice)!);
      return signedIn;
    };
    expect(await answer('Cancel')).toMatchObject({ message: /nothing was deleted/ });
    expect([apiClient.getToken(), (await storage.getAthletes()).length]).toEqual([null, 1]);
    expect(server.heard('/auth/logout')).toHaveLength(1);
    expect(await answer('Log in and discard')).toEqual(petr);
    expect(await storage.getAthletes()).toEqual([]);
  });

  test.each([
    {
      who: 'the same user',
      user: jana,
      what: 'the settings of the device',
      kept: { device: [true, true], laps: noted },
    },
    { who: 'another user', user: petr, what: 'nothing', kept: { device: [false, undefined] } },
  ])('$who, after a sign-out: $what', async ({ user, kept }) => {
    await authService.logout();
    expect([state().user, state().athletes, await storage.getToken()]).toEqual([null, [], null]);
    await signIn(user);
    expect(await found()).toEqual({ ...nothing, ...kept });
  });

  test('anybody, after the account was deleted: nothing', async () => {
    server.answers['DELETE /auth/account'] = () => new Refusal(422, { message: 'Wrong password' });
    await expect(authService.deleteAccount('snow')).rejects.toMatchObject({ status: 422 });
    expect([state().user, await found()]).toMatchObject([jana, { athletes: [1, 1] }]);

    delete server.answers['DELETE /auth/account'];
    await authService.deleteAccount('snow and wind');
    expect(server.requests.at(-1)?.body).toEqual({
      password: 'snow and wind',
      confirm_deletion: true,
    });
    expect([state().user, apiClient.getToken()]).toEqual([null, null]);
    await signIn();
    expect(await found()).toEqual({ ...nothing, device: [false, undefined] });
  });
});

test('a sign-in waits for a slow sign-out, which takes nothing from it', async () => {
  await signIn();
  server.answers['POST /auth/logout'] = never;
  const left = authService.logout();
  expect(state().isAuthenticated).toBe(false);
  const entered = signIn(petr);
  await pass(4);
  expect(await storage.getToken()).toBeNull();
  expect(server.heard('/auth/login')).toHaveLength(1);
  await pass(60);
  await Promise.all([left, entered]);
  expect([state().user, await storage.getUser()]).toEqual([petr, petr]);
  expect([apiClient.getToken(), await storage.getToken()]).toEqual(Array(2).fill('token of petr'));
});

test('whoever signs out during the sign-in starts nothing more', async () => {
  server.answers['GET /consent/status'] = async () => {
    await authService.logout();
    return consents;
  };
  await signIn();
  await pass(60);
  expect(server.heard('/sync')).toEqual([]);
  expect(await storage.getConsentSettings()).toBeNull();
});

test('a slow first sync is shown as failed until it succeeds', async () => {
  const shown = () => [state().isInitialSyncComplete, state().hasSyncError];
  const answer = server.answers['POST /sync']!;
  server.answers['POST /sync'] = never;
  await signIn();
  await pass(29);
  expect(shown()).toEqual([false, false]);
  await pass(1);
  expect(shown()).toEqual([true, true]);
  server.answers['POST /sync'] = answer;
  await pass(60);
  expect(shown()).toEqual([true, false]);
});

test.each([
  { half: 'a token', token: 't1', user: null },
  { half: 'a user', token: null, user: jana },
])('half a session restores nothing: $half', async ({ token, user }) => {
  if (token) await storage.setToken(token);
  if (user) await storage.setUser(user);
  expect(await authService.initialize()).toBe(false);
  expect([await storage.getToken(), await storage.getUser()]).toEqual([token, user]);
});

test('a restart without a network finds the records', async () => {
  await storage.setToken('t1');
  await storage.setUser(jana);
  await storage.setDiaryEntries([makeDiaryEntry()]);
  await storage.setDiaryActivities(
    [2, undefined, 1].map((sort_order) => makeDiaryActivity({ id: `${sort_order}`, sort_order })),
  );
  await storage.setAthleteAvailabilities([makeAthleteAvailability()]);
  await authService.initialize();
  await loadLongLists();
  expect(state().diaryEntries[0]?.activities?.map(({ id }) => id)).toEqual(['undefined', '1', '2']);
  expect(state().athleteAvailabilities).toEqual([makeAthleteAvailability()]);
  expect(server.requests).toEqual([]);
});
