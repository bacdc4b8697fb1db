/*
 * Checks that writing to `storage` keeps the store in step with the device. The steps run in order
 * on one set of records, and after each the store is compared with itself after `loadStoredData`
 * has read everything anew. A last test writes after a sign-out, when the store must stay empty.
 */
import { storage } from '@/data/storage/storage';
import {
  makeAthlete,
  makeAthleteTeam,
  makeBbtReading,
  makeDailySleep,
  makeDiaryActivity,
  makeDiaryEntry,
  makeDiaryEntryShootingSession,
  makeEquipment,
  makeEvent,
  makeFitnessMetric,
  makeShootingSession,
  makeShot,
  makeUser,
} from '@/testing/factories';
import { loadStoredData } from '../loadStoredData';
import { appStore, type StoreState } from './appStore';

/** The server has her, and sees to what stays here without her. */
const klara = makeAthlete({ revision: 1 });
const session = makeShootingSession({ athlete_id: klara.id });
/**
 * The shots hang on the one session, which is saved with a and b and then again with b and c, so a
 * single step both adds and drops a shot.
 */
const shot = (id: string) => makeShot({ id, shooting_session_id: session.id });
const entry = makeDiaryEntry({ athlete_id: klara.id });
const activity = makeDiaryActivity({ diary_entry_id: entry.id });

/**
 * The order matters, as later steps change or delete what earlier ones added. The keys serve as
 * names in a failure's message.
 */
const steps: Record<string, () => Promise<unknown>> = {
  'an athlete is added': () => storage.addAthlete(klara),
  'and marked': () => storage.updateAthlete(klara.id, { is_me: true }),
  'a team': () => storage.addAthleteTeam(makeAthleteTeam({ athlete_id: klara.id })),
  'a rifle': () =>
    storage.addEquipment(makeEquipment({ correction_click_mm: '0,5' as unknown as number })),
  'a session': () => storage.addShootingSession(session, [shot('a'), shot('b')]),
  'one more shot, one less': () => storage.addShootingSession(session, [shot('b'), shot('c')]),
  'another session': () =>
    storage.addShootingSession(makeShootingSession({ id: 'later' }), [
      makeShot({ id: 'd', shooting_session_id: 'later' }),
    ]),
  'an entry': () => storage.addDiaryEntry(entry),
  'its session': () =>
    storage.addDiaryEntryShootingSession(
      makeDiaryEntryShootingSession({
        diary_entry_id: entry.id,
        shooting_session_id: session.id,
      }),
    ),
  'its activity': () => storage.addDiaryActivity(activity),
  'a longer one': () => storage.updateDiaryActivity(activity.id, { duration_minutes: 90 }),
  'a new title': () => storage.updateDiaryEntry(entry.id, { title: 'Intervals' }),
  'a night': () => storage.addDailySleep(makeDailySleep({ id: 'first' })),
  'the same night anew': () => storage.addDailySleep(makeDailySleep({ id: 'second' })),
  'a reading': () => storage.addFemaleCycleBbt(makeBbtReading({ id: 'first' })),
  'the same day’s reading anew': () => storage.addFemaleCycleBbt(makeBbtReading({ id: 'second' })),
  'a weight': () => storage.addFitnessMetric(makeFitnessMetric()),
  'what the cycle shares': () =>
    storage.updateCycleSettings(klara.id, { share_phases_with_coach: true }),
  'a whole list': () => storage.setEvents([makeEvent(), makeEvent({ id: 'other' })]),
  'the health import': () => storage.updateHealthSettings({ health_enabled: true }),
  'no health data': () => storage.clearHealthData(),
  'no activity': () => storage.removeDiaryActivity(activity.id),
  'no session': () => storage.deleteShootingSession(session.id),
  'no athlete': () => storage.deleteAthlete(klara.id),
};

/**
 * Leaves out the actions, so that only data is compared.
 */
const recordsOf = (state: StoreState) =>
  Object.fromEntries(Object.entries(state).filter(([, value]) => typeof value !== 'function'));

test('after each step the store shows what a new start would load', async () => {
  appStore.setState({ user: makeUser() });
  await loadStoredData();
  for (const [name, step] of Object.entries(steps)) {
    await step();
    // Has to be taken before the reload, which writes over the state that the step left in the
    // store.
    const shown = recordsOf(appStore.getState());
    await loadStoredData();
    expect({ name, ...shown }).toEqual({ name, ...recordsOf(appStore.getState()) });
  }
  // The comparison above would also pass if store and device were wrong in the same way, so the
  // end is spelled out: 'later' outlives the deleted session, the entry has lost its activity, and
  // the second reading has replaced the first.
  expect(appStore.getState()).toMatchObject({
    athletes: [],
    shootingSessions: [{ id: 'later' }],
    diaryEntries: [{ title: 'Intervals', activities: [] }],
    dailySleeps: [],
    femaleCycleBbtReadings: [{ id: 'second' }],
  });
});

// The write itself still goes to `storage`, but with nobody signed in the athlete must not reach
// the store.
test('what is written after a sign-out shows nowhere', async () => {
  appStore.getState().logout();
  await storage.addAthlete(klara);
  expect(appStore.getState().athletes).toEqual([]);
});
