import { makeDailySleep, makeFitnessMetric } from '@/testing/factories';
import { appStore } from './appStore';

beforeEach(() => appStore.setState(appStore.getInitialState(), true));

const imported = makeDailySleep({ id: 'imported', notes: 'kept' });
const manual = makeDailySleep({ id: 'manual', source: 'manual', sleep_hours: 6, notes: undefined });
const { notes: _, ...manualWithoutNotes } = manual;

test.each([
  { rule: 'an import leaves a night entered by hand', nights: [manual, imported], left: manual },
  {
    rule: 'a night entered by hand is laid over an import',
    nights: [imported, manualWithoutNotes],
    left: { ...manual, notes: 'kept' },
  },
  {
    rule: 'a later import is laid over an earlier one',
    nights: [imported, { ...imported, id: 'again', sleep_hours: 9 }],
    left: { ...imported, id: 'again', sleep_hours: 9 },
  },
])('$rule', ({ nights, left }) => {
  const { addDailySleep } = appStore.getState();
  const nextDay = makeDailySleep({ id: 'next', date: '2026-01-11' });
  const elsewhere = makeDailySleep({ id: 'elsewhere', athlete_id: 'elsewhere' });
  for (const night of [nights[0]!, nextDay, elsewhere, nights[1]!]) addDailySleep(night);
  expect(appStore.getState().dailySleeps).toEqual([left, nextDay, elsewhere]);
});

test('an error stays on show until its own kind of record gets through', () => {
  const store = appStore.getState();
  store.recordHealthSyncError('dailySleep', 'refused');
  store.recordHealthSyncSuccess('fitnessMetrics', 3);
  store.recordHealthSyncSuccess('fitnessMetrics', 2);
  expect(store.getHealthSyncStatus()).toMatchObject({
    hasErrors: true,
    lastFullSync: expect.any(String),
    dailySleep: { lastSyncError: 'refused', lastSyncedAt: null },
    fitnessMetrics: { lastSyncError: null, syncedCount: 5, pendingCount: 0 },
  });
  store.recordHealthSyncSuccess('dailySleep', 1);
  expect(store.hasHealthSyncErrors()).toBe(false);
});

test('only a change that names an error decides whether there are errors', () => {
  const store = appStore.getState();
  store.recordHealthSyncError('femaleCycles', 'refused');
  store.updateHealthSyncTypeStatus('dailySleep', { lastSyncError: null });
  expect(store.hasHealthSyncErrors()).toBe(true);
  store.updateHealthSyncTypeStatus('femaleCycles', { pendingCount: 4 });
  expect(store.hasHealthSyncErrors()).toBe(true);
  store.clearHealthSyncErrors();
  expect(store.getHealthSyncStatus()).toMatchObject({
    hasErrors: false,
    femaleCycles: { lastSyncError: null, pendingCount: 4 },
  });
});

test('withdrawing the consent leaves no settings and errors, but a running import runs on', () => {
  const store = appStore.getState();
  store.setIsHealthSyncing(true);
  store.updateHealthSettings({ health_enabled: true, share_sleep: true });
  store.recordHealthSyncError('dailySleep', 'refused');
  store.clearHealthData();
  expect(appStore.getState()).toEqual({ ...appStore.getInitialState(), isHealthSyncing: true });
});

test('the latest value is the latest instant, whatever its time zone', () => {
  const store = appStore.getState();
  const measured = (id: string, measured_at: string) => makeFitnessMetric({ id, measured_at });
  store.setFitnessMetrics([
    measured('earlier', '2026-01-10T09:30:00+02:00'),
    measured('later', '2026-01-10T08:00:00Z'),
  ]);
  const { athlete_id } = makeFitnessMetric();
  expect(store.getLatestMetric(athlete_id, 'resting_hr')?.id).toBe('later');
});
