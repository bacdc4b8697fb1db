import { waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { makeAthlete, makeUser } from '@/testing/factories';
import { fillHealthStore, removeHealthStore } from '@/testing/memoryHealthConnect';
import { clearAvailabilityCache } from '../import/syncEngine';
import { enableHealthAfterConsent } from './enableHealthAfterConsent';

const today = new Date().setHours(0, 0, 0, 0);
const night = {
  recordType: 'SleepSession',
  startTime: new Date(today - 2 * 3_600_000).toISOString(),
  endTime: new Date(today + 6 * 3_600_000).toISOString(),
  metadata: { id: 'n', dataOrigin: 'watch' },
};
const nights = async () => (await storage.getDailySleeps()).length;
const isConnected = () => appStore.getState().isHealthConnected();

beforeEach(async () => {
  clearAvailabilityCache();
  await storage.clearAll({ includeDeviceLocal: true });
  await storage.setOfflineOnlyMode(true);
  appStore.getState().logout();
  appStore.getState().setUser(makeUser({ id: 'jana', my_athlete_id: 'me' }));
  appStore.getState().setAthletes([makeAthlete({ id: 'me', user_id: 'jana' })]);
  appStore.getState().updateConsent('health_data', true);
});

test('whoever allows something is connected, and the import begins', async () => {
  fillHealthStore([night]);
  await enableHealthAfterConsent({ startsImport: true });
  expect(isConnected()).toBe(true);
  await waitFor(async () => expect(await nights()).toBe(1));
});

test.each([
  ['refuses everything', () => fillHealthStore([night], [])],
  ['has no health store', removeHealthStore],
])('whoever %s is not connected', async (_who, setUp) => {
  setUp();
  await enableHealthAfterConsent({ startsImport: true });
  expect([isConnected(), await nights()]).toEqual([false, 0]);
});
