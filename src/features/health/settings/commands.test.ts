import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeUser } from '@/testing/factories';
import { fillHealthStore, removeHealthStore } from '@/testing/memoryHealthConnect';
import { shareHealth } from '../sharing/shareHealth';
import { resyncHealth } from './commands';

const told = () => useDialogs.getState().map(({ message }) => message);
const state = () => appStore.getState();

beforeEach(async () => {
  useDialogs.setState([], true);
  await storage.clearAll({ includeDeviceLocal: true });
  await storage.setOfflineOnlyMode(true);
  await storage.updateHealthSettings({ health_enabled: true, health_connected_at: '2026-01-10' });
  state().logout();
  state().setUser(makeUser({ id: 'jana', my_athlete_id: 'me' }));
  state().setAthletes([makeAthlete({ id: 'me', user_id: 'jana' })]);
  state().updateConsent('health_data', true);
  fillHealthStore([], ['Steps']);
});

test.each([
  ['synced once the store was read', () => {}, 'Health data synced'],
  ['a failure without a store', removeHealthStore, 'Failed to sync health data'],
  [
    'a failure without the consent',
    () => state().updateConsent('health_data', false),
    'Failed to sync health data',
  ],
  [
    'a failure for a coach, whose squad it does not belong to',
    () => state().setUser(makeUser({ id: 'coach' })),
    'Failed to sync health data',
  ],
])('a new import says: %s', async (_text, change, message) => {
  change();
  await resyncHealth();
  expect(told()).toEqual([message]);
});

test('two quick switches both count, and an older name gives way', async () => {
  await storage.setAthletes([
    makeAthlete({ id: 'me', health_sharing_settings: { share_hrv_details: true } as object }),
  ]);
  await Promise.all([
    shareHealth('me', ['share_sleep'], true),
    shareHealth('me', ['share_weight'], true),
  ]);
  const [athlete] = await storage.getAthletes();
  expect(athlete!.health_sharing_settings).toEqual({
    share_sleep: true,
    share_recovery: false,
    share_hrv: true,
    share_resting_hr: false,
    share_weight: true,
    share_vo2max: false,
    share_training_load: false,
  });
});
