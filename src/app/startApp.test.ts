import { waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import {
  INITIAL_CONSENT_RECORD,
  INITIAL_CONSENT_SETTINGS,
} from '@/features/account/model/consents';
import { resetSyncState } from '@/features/health/import/syncEngine';
import { LIVE_MAP_BUFFER_KEY, liveMapBroadcaster } from '@/features/tools/livemap';
import { backgroundTask } from '@/platform/backgroundTask';
import { makeAthlete, makeUser } from '@/testing/factories';
import { server, startAnew } from '@/testing/fakeServer';
import { fillHealthStore } from '@/testing/memoryHealthConnect';
import { keyValueStore } from '@/testing/memoryKeyValueStore';
import { startApp } from './startApp';

const syncs = () => server.heard('POST /sync').length;

test('a start restores the session, also when a step fails, and then keeps in step', async () => {
  await startAnew();
  await storage.setUser(makeUser());
  await storage.setToken('token');
  await storage.setAthletes([makeAthlete()]);
  jest.spyOn(storage, 'repairDuplicates').mockRejectedValue(new Error('The disk is full'));

  const stop = await startApp();
  expect(useStore.getState()).toMatchObject({ user: makeUser(), athletes: [makeAthlete()] });
  await waitFor(() => expect(syncs()).toBe(1));

  await storage.addAthlete(makeAthlete({ id: 'new' }));
  await waitFor(() => expect(useStore.getState().pendingChangesCount).toBe(1));
  stop();
});

test('a start, and each return, bring what the health store has got since', async () => {
  await startAnew();
  await storage.clearAll({ includeDeviceLocal: true });
  const user = makeUser({ my_athlete_id: 'me' });
  const consents = {
    ...INITIAL_CONSENT_SETTINGS,
    has_required_consents: true,
    consents: { health_data: { ...INITIAL_CONSENT_RECORD, granted: true } },
  };
  server.answers['GET /consent/status'] = () => consents;
  await storage.setUser(user);
  await storage.setToken('token');
  await storage.setConsentSettings(consents);
  await storage.setAthletes([makeAthlete({ id: 'me', user_id: user.id })]);
  await storage.updateHealthSettings({ health_enabled: true, health_connected_at: '2026-01-10' });
  const asked = jest.fn(async () => ({ records: [] }));
  fillHealthStore([], ['SleepSession'], { readRecords: asked });

  const scheduled = jest.spyOn(backgroundTask, 'start');
  const stop = await startApp();
  await waitFor(() => expect(asked).toHaveBeenCalled());
  await waitFor(() => expect(useStore.getState().isHealthSyncing).toBe(false));
  await waitFor(() => expect(scheduled).toHaveBeenCalled());
  resetSyncState();
  asked.mockClear();
  const hidden = jest.spyOn(document, 'hidden', 'get');
  for (const isHidden of [true, false]) {
    hidden.mockReturnValue(isHidden);
    document.dispatchEvent(new Event('visibilitychange'));
  }
  await waitFor(() => expect(asked).toHaveBeenCalled());
  stop();
});

test('a start ends the live map of a user who signed out in another tab, and keeps no positions', async () => {
  await startAnew();
  await storage.setUser(makeUser());
  await storage.setToken('token');
  const stop = await startApp();
  const joined = { live_map_id: 'm1', participant_id: 'p1', display_name: 'Jana' };
  server.answers['POST /live-maps/join'] = () => ({ data: joined });
  await liveMapBroadcaster.join('code');
  stop();

  await storage.clearAll();
  await storage.removeToken();
  await keyValueStore.setItem(LIVE_MAP_BUFFER_KEY, '[]');
  (await startApp())();
  expect(liveMapBroadcaster.isBroadcasting()).toBe(false);
  expect(await keyValueStore.getItem(LIVE_MAP_BUFFER_KEY)).toBeNull();
});
