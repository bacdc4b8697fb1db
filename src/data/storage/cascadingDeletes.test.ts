import type { KeyValueStore } from '@/platform/keyValueStore.types';
import { recordKinds } from '@/shared/recordKinds';
import {
  makeAthlete,
  makeAthleteAvailability,
  makeAthleteEquipment,
  makeAthleteTeam,
  makeBbtReading,
  makeDailySleep,
  makeDiaryActivity,
  makeDiaryEntry,
  makeDiaryEntryShootingSession,
  makeEquipment,
  makeEquipmentMaintenance,
  makeEvent,
  makeEventAthlete,
  makeFemaleCycle,
  makeFitnessMetric,
  makePlanCompletion,
  makePlannedSession,
  makeShootingSession,
  makeShot,
  makeTeam,
  makeTrainingPlan,
  makeTrainingWeek,
  makeUser,
  makeZeroingCell,
  makeZeroingGroup,
} from '@/testing/factories';
import { createMemoryKeyValueStore, withFaults } from '@/testing/memoryKeyValueStore';
import { emptyQueue, openTestStorage, queuedIn } from '@/testing/openTestStorage';
import type { CollectionName, Collections, RecordCollection } from './collections';
import type { StorageService } from './storage';

/** One record of each kind, all of them hanging together; the id is the collection and a number. */
function family(number: number): { [Name in CollectionName]?: Collections[Name] } {
  const id = (name: CollectionName) => ({ id: name + number });
  const athlete_id = `athletes${number}`;
  const event_id = `events${number}`;
  const equipment_id = `equipment${number}`;
  const team_id = `teams${number}`;
  const shooting_session_id = `shootingSessions${number}`;
  const diary_entry_id = `diaryEntries${number}`;
  const planned = makePlannedSession({ id: `planned${number}` });
  return {
    athletes: makeAthlete(id('athletes')),
    shootingSessions: makeShootingSession({ ...id('shootingSessions'), athlete_id, event_id }),
    shots: makeShot({ ...id('shots'), shooting_session_id }),
    events: makeEvent(id('events')),
    eventAthletes: makeEventAthlete({ ...id('eventAthletes'), athlete_id, event_id }),
    equipment: makeEquipment(id('equipment')),
    athleteEquipment: makeAthleteEquipment({ ...id('athleteEquipment'), athlete_id, equipment_id }),
    equipmentMaintenance: makeEquipmentMaintenance({ ...id('equipmentMaintenance'), equipment_id }),
    teams: makeTeam(id('teams')),
    athleteTeams: makeAthleteTeam({ ...id('athleteTeams'), athlete_id, team_id }),
    zeroingGroups: makeZeroingGroup({ ...id('zeroingGroups'), event_id }),
    zeroingCells: makeZeroingCell({
      ...id('zeroingCells'),
      zeroing_group_id: `zeroingGroups${number}`,
    }),
    eventShares: { ...id('eventShares'), event_id } as Collections['eventShares'],
    teamShares: { ...id('teamShares'), team_id } as Collections['teamShares'],
    diaryEntries: makeDiaryEntry({ ...id('diaryEntries'), athlete_id }),
    diaryEntryShootingSessions: makeDiaryEntryShootingSession({
      ...id('diaryEntryShootingSessions'),
      diary_entry_id,
      shooting_session_id,
    }),
    diaryActivities: makeDiaryActivity({ ...id('diaryActivities'), diary_entry_id }),
    trainingPlans: makeTrainingPlan({
      ...id('trainingPlans'),
      weeks: [
        makeTrainingWeek({ plannedSessions: undefined }),
        makeTrainingWeek({ plannedSessions: [planned] }),
      ],
    }),
    planCompletions: makePlanCompletion({
      ...id('planCompletions'),
      planned_session_id: planned.id,
    }),
    athleteAvailabilities: makeAthleteAvailability({ ...id('athleteAvailabilities'), athlete_id }),
    dailySleeps: makeDailySleep({ ...id('dailySleeps'), athlete_id }),
    fitnessMetrics: makeFitnessMetric({ ...id('fitnessMetrics'), athlete_id }),
    femaleCycles: makeFemaleCycle({ ...id('femaleCycles'), athlete_id }),
    femaleCycleBbt: makeBbtReading({
      ...id('femaleCycleBbt'),
      athlete_id,
      cycle_id: `femaleCycles${number}`,
    }),
  };
}

const families = [family(1), family(2)];
const names = Object.keys(families[0]!) as CollectionName[];

interface Cascade {
  method: {
    [Name in keyof StorageService]: StorageService[Name] extends (id: string) => Promise<void>
      ? Name
      : never;
  }[keyof StorageService];
  of: CollectionName;
  /** Of whom the server is told, in this order. */
  queued: RecordCollection[];
  silent?: CollectionName[];
}

const ofAthlete: RecordCollection[] = ['athleteEquipment', 'athleteTeams'];
const measured: RecordCollection[] = ['dailySleeps', 'fitnessMetrics'];
const cascades: Cascade[] = [
  {
    method: 'deleteAthlete',
    of: 'athletes',
    queued: ['eventAthletes', ...ofAthlete, ...measured, 'athletes'],
    silent: ['athleteAvailabilities'],
  },
  {
    method: 'deleteEvent',
    of: 'events',
    queued: ['eventAthletes', 'events'],
    silent: ['eventShares'],
  },
  {
    method: 'deleteEquipment',
    of: 'equipment',
    queued: ['athleteEquipment', 'equipmentMaintenance', 'equipment'],
  },
  {
    method: 'deleteTeam',
    of: 'teams',
    queued: ['athleteTeams', 'teams'],
    silent: ['teamShares'],
  },
  {
    method: 'deleteShootingSession',
    of: 'shootingSessions',
    queued: ['diaryEntryShootingSessions', 'shootingSessions'],
    silent: ['shots'],
  },
  { method: 'deleteZeroingGroup', of: 'zeroingGroups', queued: ['zeroingCells', 'zeroingGroups'] },
  {
    method: 'deleteDiaryEntry',
    of: 'diaryEntries',
    queued: ['diaryEntryShootingSessions', 'diaryActivities', 'diaryEntries'],
  },
  { method: 'deleteFemaleCycle', of: 'femaleCycles', queued: ['femaleCycles'] },
  {
    method: 'deleteTrainingPlan',
    of: 'trainingPlans',
    queued: ['trainingPlans'],
    silent: ['planCompletions'],
  },
  {
    method: 'removeCompletionsForPlan',
    of: 'trainingPlans',
    queued: [],
    silent: ['planCompletions'],
  },
  { method: 'removeEventAthlete', of: 'eventAthletes', queued: ['eventAthletes'] },
];

let rows: KeyValueStore;
let storage: StorageService;

beforeEach(async () => {
  rows = createMemoryKeyValueStore();
  storage = openTestStorage(rows);
  await storage.transaction(
    Object.fromEntries(names.map((name) => [name, families.map((each) => each[name])])),
  );
});

async function goneFromDevice(): Promise<string[]> {
  const gone: string[] = [];
  await openTestStorage(rows).change(async (draft) => {
    for (const name of names) {
      const ids = (await draft.rows(name)).map(({ id }) => id);
      gone.push(...[`${name}1`, `${name}2`].filter((id) => !ids.includes(id)));
    }
  });
  return gone.sort();
}

const deletesOf = (collections: RecordCollection[]) =>
  collections.map((name) => `delete ${recordKinds[name].type} ${name}1`);

test.each(cascades)(
  '$method tells the server of $queued',
  async ({ method, of, queued, silent }) => {
    await storage[method](`${of}1`);
    expect(await queuedIn(storage)).toEqual(deletesOf(queued));
    expect(await goneFromDevice()).toEqual(
      [...queued, ...(silent ?? [])].map((name) => `${name}1`).sort(),
    );
  },
);

test.each(cascades)('$method that fails leaves everything', async ({ method, of }) => {
  const full = withFaults(rows, {
    beforeWrite: () => {
      throw new Error('disk is full');
    },
  });
  await expect(openTestStorage(full)[method](`${of}1`)).rejects.toThrow(
    method.startsWith('removeCompl') ? 'disk is full' : /^Failed to delete .*1: transaction rolled/,
  );
  expect(await goneFromDevice()).toEqual([]);
  expect(await queuedIn(openTestStorage(rows))).toEqual([]);
});

test('several sessions go together with their removed shots; unknown ones are deleted too', async () => {
  await storage.recordDeletedShots(
    ['shootingSessions1', 'other'].map((shooting_session_id) =>
      makeShot({ id: shooting_session_id, shooting_session_id }),
    ),
  );
  await storage.deleteShootingSessions(['unknown', 'shootingSessions1', 'unknown']);
  expect(await queuedIn(storage)).toEqual([
    'delete diary_entry_shooting_session diaryEntryShootingSessions1',
    'delete shooting_session unknown',
    'delete shooting_session shootingSessions1',
  ]);
  expect((await storage.getDeletedShots()).map(({ id }) => id)).toEqual(['other']);
});

test('the last entry takes along only the own guest for whom nothing was shot', async () => {
  const user = makeUser();
  await storage.setUser(user);
  const guest = { is_guest: true, is_dirty: false };
  await storage.updateAthlete('athletes1', guest);
  const entries = await storage.getEventAthletes();
  const second = makeEventAthlete({ id: 'second', athlete_id: 'athletes1', event_id: 'events2' });
  const removeLastEntry = async () => {
    await storage.setEventAthletes(entries);
    await emptyQueue(storage);
    await storage.removeEventAthlete('eventAthletes1');
    return queuedIn(storage);
  };
  const onlyEntry = ['delete event_athlete eventAthletes1'];
  expect(await removeLastEntry()).toEqual(onlyEntry);

  await storage.setShootingSessions([]);
  await storage.updateAthlete('athletes1', { user_id: 'another coach', is_dirty: false });
  expect(await removeLastEntry()).toEqual(onlyEntry);

  await storage.updateAthlete('athletes1', { user_id: user.id, is_dirty: false });
  await storage.setEventAthletes([...entries, second]);
  await storage.removeEventAthlete('second');
  expect(await removeLastEntry()).toEqual(
    deletesOf(['eventAthletes', ...ofAthlete, ...measured, 'athletes']),
  );
});

test('edits of children that go silently are not sent after their parent', async () => {
  await storage.updateAthleteAvailability('athleteAvailabilities1', { note: 'flu' });
  await storage.updatePlanCompletion('planCompletions1', { rpe: 7 });
  await storage.deleteAthlete('athletes1');
  await storage.deleteTrainingPlan('trainingPlans1');
  const updates = (await queuedIn(storage)).filter((change) => !change.startsWith('delete'));
  expect(updates).toEqual([]);
});
