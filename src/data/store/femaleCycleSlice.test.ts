import { makeBbtReading, makeFemaleCycle } from '@/testing/factories';
import { appStore } from './appStore';

beforeEach(() => appStore.setState(appStore.getInitialState(), true));

const cycle = makeFemaleCycle();
const reading = makeBbtReading();
const { athlete_id } = cycle;

test('a cycle is known by its id, a temperature by its day', () => {
  const store = appStore.getState();
  const next = makeFemaleCycle({ id: 'next', start_date: '2026-01-30' });
  const nextDay = makeBbtReading({ id: 'next day', date: '2026-01-11' });
  for (const each of [cycle, next, { ...cycle, cycle_length: 28 }]) store.addFemaleCycle(each);
  for (const each of [reading, nextDay, { ...reading, id: 'again', temperature: 36.7 }]) {
    store.addFemaleCycleBbt(each);
  }
  expect(appStore.getState()).toMatchObject({
    femaleCycles: [{ ...cycle, cycle_length: 28 }, next],
    femaleCycleBbtReadings: [{ ...reading, id: 'again', temperature: 36.7 }, nextDay],
  });
  store.addFemaleCycle(next);
  store.addFemaleCycleBbt(nextDay);
  expect(appStore.getState().femaleCycles).toHaveLength(2);
  expect(appStore.getState().femaleCycleBbtReadings).toHaveLength(2);
});

test('a cycle has the temperatures of the days that it covers, and leaves them when it is deleted', () => {
  const store = appStore.getState();
  store.setFemaleCycles([
    { ...cycle, start_date: '2026-01-02', end_date: '2026-01-29' },
    { ...cycle, id: 'next', start_date: '2026-01-30', end_date: null },
  ]);
  const days = ['2026-01-30', '2026-01-05', '2026-01-01'];
  store.setFemaleCycleBbtReadings(
    days.map((date) => ({ ...reading, id: date, date, cycle_id: cycle.id })),
  );
  expect(store.getBbtForCycle(cycle.id).map(({ date }) => date)).toEqual(['2026-01-05']);
  expect(store.getBbtForCycle('next').map(({ date }) => date)).toEqual(['2026-01-30']);
  store.deleteFemaleCycle(cycle.id);
  const left = appStore.getState().femaleCycleBbtReadings;
  expect(left.map(({ cycle_id }) => cycle_id)).toEqual([null, null, null]);
});

test('the open cycle is the newest whose end is null; a missing end says nothing', () => {
  const store = appStore.getState();
  store.setFemaleCycles([
    makeFemaleCycle({ id: 'older', start_date: '2025-12-01' }),
    makeFemaleCycle({ id: 'open', start_date: '2026-01-02', current_phase: 'luteal' }),
    makeFemaleCycle({ id: 'ended', start_date: '2026-01-20', end_date: '2026-01-25' }),
    makeFemaleCycle({ id: 'unknown', start_date: '2026-01-26', end_date: undefined }),
  ]);
  expect(store.getActiveCycle(athlete_id)?.id).toBe('open');
  expect(store.getCurrentPhase(athlete_id)).toBe('luteal');
});

test('settings begin private, and every change of them waits for the server', () => {
  const store = appStore.getState();
  const settings = () => store.getCycleSettings(athlete_id);
  store.updateCycleSettings(athlete_id, { share_phases_with_coach: true });
  expect(settings()).toEqual({
    athlete_id,
    share_phases_with_coach: true,
    synced_at: null,
    updated_at: expect.any(String),
    is_dirty: true,
  });
  store.updateCycleSettings(athlete_id, { synced_at: '2026-01-10T10:00:00Z', is_dirty: false });
  expect(settings()).toMatchObject({ is_dirty: true, synced_at: '2026-01-10T10:00:00Z' });
  expect(store.getSharePhasesEnabled('somebody else')).toBe(false);
});

test("one athlete's data can go alone", () => {
  const store = appStore.getState();
  const prediction = { has_active_cycle: false } as never;
  for (const id of [athlete_id, 'other']) {
    store.addFemaleCycle({ ...cycle, id, athlete_id: id });
    store.addFemaleCycleBbt({ ...reading, id, athlete_id: id });
    store.updateCycleSettings(id, {});
    store.setCyclePredictions(id, prediction);
    store.setCycleStatistics(id, prediction);
  }
  store.clearCycleDataForAthlete(athlete_id);
  const state = appStore.getState();
  expect(state.femaleCycles.map(({ id }) => id)).toEqual(['other']);
  expect(state.femaleCycleBbtReadings.map(({ id }) => id)).toEqual(['other']);
  for (const map of [state.cycleSettings, state.cyclePredictions, state.cycleStatistics]) {
    expect(Object.keys(map)).toEqual(['other']);
  }
});
