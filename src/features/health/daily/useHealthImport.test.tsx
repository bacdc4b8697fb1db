import { act, screen, waitFor } from '@testing-library/react';
import { Text } from 'react-native';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { makeAthlete, makeUser } from '@/testing/factories';
import { InScreen } from '@/testing/InScreen';
import { fillHealthStore } from '@/testing/memoryHealthConnect';
import { renderInApp } from '@/testing/render';
import { resetSyncState } from '../import/syncEngine';
import { syncOwnHealthData } from '../import/syncOwnHealthData';
import { NothingKnown } from './NothingKnown';
import { useHealthImport } from './useHealthImport';

const readRecords = jest.fn();

function Banner() {
  const { error } = useHealthImport();
  const name = appStore((state) => state.user?.name);
  return <Text>{`${name}: ${error ? error.type : 'all is well'}`}</Text>;
}

const sign = { id: 'ida', my_athlete_id: 'a' };

beforeEach(async () => {
  resetSyncState();
  readRecords.mockReset().mockResolvedValue({ records: [] });
  fillHealthStore([], ['SleepSession', 'RestingHeartRate'], { readRecords });
  await storage.clearAll({ includeDeviceLocal: true });
  await storage.setOfflineOnlyMode(true);
  const { setUser, setAthletes, updateConsent, setRecordsLoaded } = appStore.getState();
  setUser(makeUser(sign));
  setAthletes([makeAthlete({ id: 'a', user_id: 'ida' })]);
  updateConsent('health_data', true);
  setRecordsLoaded(true);
  const health_connected_at = '2026-01-01T00:00:00.000Z';
  await storage.updateHealthSettings({ health_enabled: true, health_connected_at });
});

const ended = () => waitFor(() => expect(appStore.getState().isHealthSyncing).toBe(false));

test('an open page imports once, also when a synchronisation brings the user anew', async () => {
  await renderInApp(
    <InScreen>
      <Banner />
    </InScreen>,
  );
  await waitFor(() => expect(readRecords).toHaveBeenCalled());
  await ended();
  const { length } = readRecords.mock.calls;
  await act(async () => appStore.getState().setUser(makeUser({ ...sign, name: 'Ida Malá' })));
  await screen.findByText(/Ida Malá/);
  await ended();
  expect(readRecords).toHaveBeenCalledTimes(length);
});

test('a full import that is wanted during a smaller one follows it', async () => {
  const [smaller, full] = await Promise.all([syncOwnHealthData(), syncOwnHealthData(true)]);
  expect([smaller?.skipped, full?.skipped]).toEqual([undefined, undefined]);
});

test('a failed import is told whoever started it, until the connection ends', async () => {
  await renderInApp(
    <InScreen>
      <Banner />
      <NothingKnown athleteId="a" />
    </InScreen>,
  );
  await ended();
  await screen.findByText(/all is well/);
  readRecords.mockRejectedValue(new Error('permission denied'));
  await act(() => syncOwnHealthData(true));
  await screen.findByText(/PERMISSION_DENIED/);
  expect(screen.queryByText(/^Get started/)).toBeNull();
  await act(() => storage.updateHealthSettings({ health_enabled: false }));
  await screen.findByText(/all is well/);
  await screen.findByText(/^Get started/);
});
