import { secureStorage } from '@/data/secure/secureStorage';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { keyValueStore } from '@/platform/keyValueStore';
import { makeAthlete, makeUser } from '@/testing/factories';
import { fillHealthStore } from '@/testing/memoryHealthConnect';
import { resetSyncState } from '../import/syncEngine';
import {
  executeBackgroundHealthSync,
  getBackgroundSyncStats,
  MIN_GAP_MS,
  runBackgroundTask,
  setBackgroundSyncEnabled,
} from './backgroundSync';

const user = makeUser({ id: 'ida', my_athlete_id: 'a' });
const weighing = {
  recordType: 'Weight',
  time: new Date().toISOString(),
  weight: { inKilograms: 62 },
  metadata: { id: 'w', dataOrigin: 'scale' },
};
const allowed = ['Weight', 'BackgroundAccessPermission'];

beforeEach(async () => {
  resetSyncState();
  await storage.clearAll({ includeDeviceLocal: true });
  await keyValueStore.removeItem('@health_last_background_sync');
  await keyValueStore.removeItem('@health_background_sync_stats');
  appStore.getState().logout();
  appStore.getState().updateConsent('health_data', true);
  await storage.setConsentSettings(appStore.getState().consentSettings);
  appStore.getState().logout();
  await storage.setUser(user);
  await storage.setToken('token');
  await storage.setAthletes([makeAthlete({ id: 'a', user_id: 'ida' })]);
  await storage.setOfflineOnlyMode(true);
  await storage.updateHealthSettings({ health_enabled: true });
  await setBackgroundSyncEnabled(true);
  fillHealthStore([weighing], allowed);
});

test('a run without screens finds the session itself, and leaves no user behind', async () => {
  expect(await runBackgroundTask()).toBe(true);
  expect(await storage.getFitnessMetrics()).toMatchObject([{ athlete_id: 'a', value: 62 }]);
  expect(appStore.getState().user).toBeNull();
  expect(await getBackgroundSyncStats()).toMatchObject({ totalSyncs: 1, successfulSyncs: 1 });
});

test('runs are two hours apart, and later ones read the last month alone', async () => {
  const twoHoursAgo = (less: number) =>
    keyValueStore.setItem(
      '@health_last_background_sync',
      new Date(Date.now() - MIN_GAP_MS + less).toISOString(),
    );
  await twoHoursAgo(60_000);
  await executeBackgroundHealthSync();
  expect(await storage.getFitnessMetrics()).toEqual([]);
  // By a clock that was set back since.
  await twoHoursAgo(3 * MIN_GAP_MS);
  await executeBackgroundHealthSync();
  expect(await storage.getFitnessMetrics()).toHaveLength(1);
  await twoHoursAgo(0);
  const readRecords = jest.fn(async () => ({ records: [] }));
  fillHealthStore([], allowed, { readRecords });
  await executeBackgroundHealthSync();
  expect(readRecords).toHaveBeenCalled();
  expect(readRecords.mock.calls.length).toBeLessThan(4);
});

test.each([
  ['nobody is signed in', () => secureStorage.clearAll()],
  ['the user is no athlete', () => storage.setUser({ ...user, my_athlete_id: null })],
  [
    'the phone lets nothing be read in the background',
    () => fillHealthStore([weighing], ['Weight']),
  ],
])('nothing is imported when %s', async (_, prepare) => {
  await prepare();
  expect(await runBackgroundTask()).toBe(false);
  expect(await storage.getFitnessMetrics()).toEqual([]);
});
