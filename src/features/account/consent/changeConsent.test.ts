/*
 * Tests granting and withdrawing a consent against a fake server, with the app's store and
 * storage. Each test starts with a granted health consent, a pull cursor, and one night and one
 * cycle held in both places. The tests replace server answers to refuse, delay or interrupt a
 * request, then compare what is left.
 */
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { apiClient } from '@/server/apiClient';
import { syncService } from '@/server/sync/syncService';
import { makeDailySleep, makeFemaleCycle, makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { INITIAL_CONSENT_RECORD, INITIAL_CONSENT_SETTINGS } from '../model/consents';
import { grantConsent, withdrawConsent } from './changeConsent';

const night = makeDailySleep();
const cycle = makeFemaleCycle();
const state = () => appStore.getState();
/**
 * The two statuses that the server answers with: this one has no health consent, the next one has
 * it.
 */
const accepted = { ...INITIAL_CONSENT_SETTINGS, has_required_consents: true };
const withHealth = {
  ...accepted,
  consents: { health_data: { ...INITIAL_CONSENT_RECORD, granted: true } },
};

// Store and storage are filled separately, because a withdrawal has to clear both.
beforeEach(async () => {
  await startAnew();
  await storage.clearAll({ includeDeviceLocal: true });
  state().setAuthenticatedUser(makeUser());
  apiClient.setToken('t1');
  state().setConsentSettings(withHealth);
  state().setDailySleeps([night]);
  state().setFemaleCycles([cycle]);
  await storage.setDailySleeps([night]);
  await storage.setFemaleCycles([cycle]);
  // It drops the cursor of a device that it sees for the first time.
  await storage.ensureStorageSchema();
  await storage.setPullState({ cursor: '2026-01-10T15:30:00.000Z' });
  server.answers['POST /consent/withdraw'] = () => ({ status: accepted });
  server.answers['POST /consent/grant'] = () => ({ status: withHealth });
});

/**
 * Each pair counts the store first and storage second, so [0, 1] would mean that just the store
 * was cleared.
 */
const found = async () => ({
  nights: [state().dailySleeps.length, (await storage.getDailySleeps()).length],
  cycles: [state().femaleCycles.length, (await storage.getFemaleCycles()).length],
  isGranted: state().hasHealthConsent(),
  cursor: await storage.getLastSync(),
});

// The cycle stays at [1, 1] because only the withdrawn type's data goes. With the cursor at null,
// the next synchronisation has no point to continue from and starts over.
test('a withdrawal clears the device of that data, and everything is asked for anew', async () => {
  // Recorded beforehand, so that the last check can show that the withdrawal removed it.
  state().recordHealthSyncError('dailySleep', 'refused');
  await withdrawConsent('health_data', '[Test]');
  expect(await found()).toEqual({ nights: [0, 0], cycles: [1, 1], isGranted: false, cursor: null });
  expect(await storage.getConsentSettings()).toEqual(accepted);
  expect(state().hasHealthSyncErrors()).toBe(false);
});

test('a refused withdrawal leaves everything', async () => {
  const before = await found();
  // Were the cursor null already, the comparison below could not show that it was kept.
  expect(before.cursor).not.toBeNull();
  server.answers['POST /consent/withdraw'] = () => new Refusal(422);
  await expect(withdrawConsent('health_data', '[Test]')).rejects.toMatchObject({ status: 422 });
  expect(await found()).toEqual(before);
});

test('a sync that began before the withdrawal brings nothing back', async () => {
  let answerSync = () => {};
  // Resolves when the sync request reaches the server. The answer itself is held back until the
  // test calls answerSync.
  const arrived = new Promise<void>((resolve) => {
    server.answers['POST /sync'] = () => {
      resolve();
      return new Promise((answer) => {
        answerSync = () =>
          answer({
            synced_at: '2026-01-11T15:30:00.000Z',
            conflicts: [],
            server_changes: { athletes: [], shooting_sessions: [], daily_sleeps: [night] },
          });
      });
    };
  });
  // Not awaited yet, as it cannot finish before the answer. The order is the point: request out,
  // consent withdrawn, answer in.
  const sync = syncService.sync();
  await arrived;
  await withdrawConsent('health_data', '[Test]');
  // The late answer carries the night and a newer cursor, and neither may be stored.
  answerSync();
  await sync;
  expect(await found()).toMatchObject({ nights: [0, 0], cursor: null });
});

test('who has signed out meanwhile gets nothing of the answer', async () => {
  state().setConsentSettings(accepted);
  // Signing out inside the handler puts it after the request has left and before its answer is
  // used, which is the gap that giveConsents checks for.
  server.answers['POST /consent/grant'] = () => {
    state().logout();
    return { status: withHealth };
  };
  await grantConsent('health_data', '[Test]');
  expect([state().hasHealthConsent(), state().healthSettings.health_enabled]).toEqual([
    false,
    false,
  ]);
  // The forced synchronisation comes after that check, so none may have been sent.
  expect(server.heard('/sync')).toEqual([]);
});
