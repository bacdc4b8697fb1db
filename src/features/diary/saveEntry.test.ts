import { keepLostEdits } from '@/data/lostEdits';
import { RecordGone } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import {
  makeAthlete,
  makeDiaryActivity,
  makeDiaryEntry,
  makeDiaryEntryShootingSession,
  makePlanCompletion,
  makeShootingSession,
  makeUser,
} from '@/testing/factories';
import { server, startAnew } from '@/testing/fakeServer';
import { queuedIn } from '@/testing/openTestStorage';
import { type EntryEdit, type EntryValues, saveEntry } from './saveEntry';

const userId = 'ida';
const stored = makeDiaryEntry({ id: 'entry', distance_km: 12, activity_type: 'running' });
const run = makeDiaryActivity({ id: 'run', diary_entry_id: 'entry', distance_km: 12 });
const shoot = makeDiaryActivity({ id: 'shoot', diary_entry_id: 'entry', sort_order: 1 });
const link = makeDiaryEntryShootingSession({
  id: 'link',
  diary_entry_id: 'entry',
  shooting_session_id: 'old',
});

beforeEach(async () => {
  await startAnew();
  useStore.getState().setIsOnline(false);
  await storage.setShootingSessions(['old', 'new'].map((id) => makeShootingSession({ id })));
});

async function openEntry(): Promise<void> {
  await storage.setDiaryEntries([stored]);
  await storage.setDiaryActivities([run, shoot]);
  await storage.setDiaryEntryShootingSessions([link]);
}

const edited = (edit: Partial<EntryEdit>) =>
  saveEntry({ id: 'entry', userId, shown: stored, changes: {}, ...edit } as EntryEdit);

test('a second press makes nothing twice', async () => {
  const { id, is_dirty, synced_at, user_id, activities, ...values } = makeDiaryEntry();
  const changes: EntryValues = { ...values, shooting_session_ids: ['new', 'new', 'deleted', ''] };
  const edit: EntryEdit = {
    id: 'made',
    userId,
    changes,
    activities: [{ ...run, diary_entry_id: '' }],
    planCheckIns: [{ plannedSessionId: 'planned', status: 'partial' }],
  };
  expect(await Promise.all([saveEntry(edit), saveEntry(edit)])).toEqual(['device', 'device']);
  expect(await storage.getDiaryEntries()).toMatchObject([{ id: 'made', user_id: userId }]);
  expect(await storage.getDiaryActivities()).toMatchObject([{ diary_entry_id: 'made' }]);
  expect(await storage.getDiaryEntryShootingSessions()).toMatchObject([
    { diary_entry_id: 'made', shooting_session_id: 'new' },
  ]);
  expect(await storage.getPlanCompletions()).toMatchObject([
    { status: 'partial', diary_entry_id: 'made', actual_distance_km: 12 },
  ]);
  expect(await queuedIn(storage)).toEqual([
    'create diary_entry made',
    'create diary_activity run',
    expect.stringContaining('create diary_entry_shooting_session'),
    expect.stringContaining('create plan_completion'),
  ]);
});

test('an edit takes away only what the user removed, and leaves the author', async () => {
  await openEntry();
  const arrived = makeDiaryActivity({ id: 'arrived', diary_entry_id: 'entry' });
  await storage.setDiaryActivities([run, shoot, arrived]);
  await edited({
    changes: { title: 'Calm', shooting_session_ids: ['new'] },
    activities: [{ ...shoot, distance_km: 3 }],
    activitiesBefore: [run, shoot],
  });
  expect(await storage.getDiaryEntries()).toMatchObject([
    { title: 'Calm', user_id: stored.user_id, distance_km: 12 },
  ]);
  expect(await storage.getDiaryActivities()).toMatchObject([
    { id: 'shoot', distance_km: 3, sort_order: 0 },
    { id: 'arrived' },
  ]);
  expect((await queuedIn(storage)).sort()).toEqual([
    expect.stringContaining('create diary_entry_shooting_session'),
    'delete diary_activity run',
    'delete diary_entry_shooting_session link',
    'update diary_activity shoot',
    'update diary_entry entry',
  ]);
});

test.each([
  { why: 'follows its corrected entry', logs: [{ actual_distance_km: 12 }], told: [15] },
  { why: 'keeps its own figures', logs: [{ actual_distance_km: 10 }], told: [10] },
  {
    why: 'tells no sum of several sessions',
    logs: [{ actual_distance_km: null }, { actual_distance_km: 12 }],
    told: [null, 12],
  },
])('the log of a planned session $why', async ({ logs, told }) => {
  await openEntry();
  const ofEntry = { status: 'completed', diary_entry_id: 'entry' } as const;
  await storage.setPlanCompletions(
    logs.map((log, index) =>
      makePlanCompletion({ id: `${index}`, planned_session_id: `${index}`, ...ofEntry, ...log }),
    ),
  );
  const activitiesBefore = [run, { ...shoot, distance_km: null }];
  await edited({ activities: [{ ...run, distance_km: 15 }], activitiesBefore });
  const saved = await storage.getPlanCompletions();
  expect(saved.map(({ actual_distance_km }) => actual_distance_km)).toEqual(told);
});

test('the log of a planned session follows the corrected effort of its entry’s only activity', async () => {
  await openEntry();
  const of = { planned_session_id: 'planned', diary_entry_id: stored.id };
  await storage.setPlanCompletions([makePlanCompletion({ ...of, rpe: 6 })]);
  const rated = (intensity: number) => [{ ...run, intensity }];
  const effort = async () => (await storage.getPlanCompletions())[0]!.rpe;
  await edited({ activities: rated(8), activitiesBefore: rated(6) });
  expect(await effort()).toBe(8);
  const gym = makeDiaryActivity({ id: 'gym', diary_entry_id: 'entry', intensity: 2 });
  await edited({ activities: [...rated(8), gym], activitiesBefore: rated(8) });
  expect(await effort()).toBe(8);
});

test('what is added for another session of the plan counts for neither of the two', async () => {
  await openEntry();
  const log = { planned_session_id: 'long run', diary_entry_id: 'entry', actual_distance_km: 12 };
  await storage.setPlanCompletions([makePlanCompletion(log)]);
  const jog = makeDiaryActivity({ id: 'jog', diary_entry_id: 'entry', distance_km: 3 });
  await edited({
    activities: [run, jog],
    activitiesBefore: [run],
    planCheckIns: [{ plannedSessionId: 'jog', status: 'completed' }],
  });
  expect(await storage.getPlanCompletions()).toMatchObject([
    log,
    { planned_session_id: 'jog', diary_entry_id: 'entry', actual_distance_km: null },
  ]);
});

test('a session that was skipped leaves the other one of the entry what was trained', async () => {
  await openEntry();
  await edited({
    activities: [run],
    activitiesBefore: [run],
    planCheckIns: [
      { plannedSessionId: 'long run', status: 'completed' },
      { plannedSessionId: 'strength', status: 'skipped' },
    ],
  });
  expect(await storage.getPlanCompletions()).toMatchObject([
    { planned_session_id: 'long run', actual_distance_km: 12 },
    { planned_session_id: 'strength', actual_distance_km: null },
  ]);
});

test('without its last activity an entry tells of no kilometres', async () => {
  await openEntry();
  await edited({ activities: [], activitiesBefore: [run, shoot] });
  expect(await storage.getDiaryActivities()).toEqual([]);
  expect(await storage.getDiaryEntries()).toMatchObject([
    { distance_km: null, activity_type: null },
  ]);
});

test('what is saved anew after somebody’s delete waits nowhere as not accepted, and keeps its planned session', async () => {
  appStore.setState({ athletes: [makeAthlete({ id: stored.athlete_id })] });
  await keepLostEdits([
    {
      savedAt: 0,
      shown: stored,
      fieldsBefore: { title: 'Run', activities: [{ id: 'run', notes: '' }] },
      fields: { title: 'Long run', activities: [{ id: 'run', notes: 'Icy' }] },
    },
  ]);
  expect(await storage.getRejectedChangesArchive()).toHaveLength(2);
  const { id, is_dirty, synced_at, user_id, activities, ...values } = stored;
  await storage.setPlanCompletions([makePlanCompletion({ diary_entry_id: id })]);
  await saveEntry({ id: 'anew', userId, changes: { ...values, continues_id: id } });
  expect(await storage.getRejectedChangesArchive()).toEqual([]);
  expect(await storage.getPlanCompletions()).toMatchObject([{ diary_entry_id: 'anew' }]);
});

test('a deleted entry is not written', async () => {
  await expect(edited({ changes: { title: 'Calm' } })).rejects.toThrow(RecordGone);
  expect(await storage.getPendingChanges()).toEqual([]);
});

test.each([
  {
    rule: 'keeps what was recorded where the entry tells nothing',
    checkIns: [{ plannedSessionId: 'planned', status: 'completed' }],
    activities: [{ ...run, duration_minutes: null }],
    completion: { status: 'completed', actual_duration_minutes: 45, actual_distance_km: 12 },
  },
  {
    rule: 'takes no figures from an entry for two sessions',
    checkIns: [
      { plannedSessionId: 'planned', status: 'completed' },
      { plannedSessionId: 'second', status: 'completed' },
    ],
    activities: [run],
    completion: { status: 'completed', actual_duration_minutes: 45, actual_distance_km: null },
  },
  {
    rule: 'that was skipped after all has no figures',
    checkIns: [{ plannedSessionId: 'planned', status: 'skipped' }],
    activities: [run],
    completion: { status: 'skipped', actual_duration_minutes: null, actual_distance_km: null },
  },
] as const)('a planned session $rule', async ({ checkIns, activities, completion }) => {
  await openEntry();
  const recorded = { actual_duration_minutes: 45, actual_distance_km: null, notes: 'Windy' };
  await storage.setPlanCompletions([
    makePlanCompletion({ planned_session_id: 'planned', ...recorded }),
  ]);
  await edited({ planCheckIns: [...checkIns], activities, activitiesBefore: activities });
  const [first] = await storage.getPlanCompletions();
  expect(first).toMatchObject({ ...completion, notes: 'Windy', diary_entry_id: 'entry' });
});

test.each([
  { rule: 'tells its coach no figures', owner: 'coach', first: [null, null], later: null },
  { rule: 'counts for herself alone', owner: userId, first: [12, 6], later: 15 },
])('a private entry for a planned session $rule', async ({ owner, first, later }) => {
  const athlete = makeAthlete({ id: stored.athlete_id, user_id: owner });
  appStore.setState({ athletes: [athlete], user: makeUser({ id: userId }) });
  const entry = { ...stored, visibility: 'private' as const };
  await storage.setDiaryEntries([entry]);
  await storage.setDiaryActivities([run]);
  const planCheckIns = [{ plannedSessionId: 'planned', status: 'completed' as const, rpe: 6 }];
  const told = async () => {
    const [log] = await storage.getPlanCompletions();
    return [log!.status, log!.actual_distance_km, log!.rpe];
  };
  await edited({ shown: entry, activities: [run], activitiesBefore: [run], planCheckIns });
  expect(await told()).toEqual(['completed', ...first]);
  const longer = { ...run, distance_km: 15, intensity: 6 };
  await edited({ shown: entry, activities: [longer], activitiesBefore: [run] });
  expect((await told())[1]).toBe(later);
  // Once she shows the entry, its log tells the same.
  const changes = { visibility: 'coach' as const };
  const longerRun = { activities: [longer], activitiesBefore: [longer] };
  await edited({ shown: entry, changes, ...longerRun, planCheckIns });
  expect(await told()).toEqual(['completed', 15, 6]);
  const again = { shown: { ...entry, ...changes }, changes: { visibility: entry.visibility } };
  await edited({ ...again, ...longerRun });
  expect(await told()).toEqual(['completed', later, later && 6]);
});

test('an entry that becomes private takes no figures along that the plan’s log alone tells', async () => {
  await openEntry();
  const athletes = [makeAthlete({ id: stored.athlete_id, user_id: 'coach' })];
  appStore.setState({ athletes, user: makeUser({ id: userId }) });
  const of = { planned_session_id: 'planned', diary_entry_id: stored.id };
  const told = { actual_distance_km: 12, actual_duration_minutes: 75, rpe: 8 };
  await storage.setPlanCompletions([makePlanCompletion({ ...of, ...told })]);
  const activities = [{ ...run, duration_minutes: 60, intensity: 6 }];
  const changes = { visibility: 'private' as const };
  await edited({ changes, activities, activitiesBefore: activities });
  expect(await storage.getPlanCompletions()).toMatchObject([{ ...told, actual_distance_km: null }]);
});

test('after a request without an answer nobody waits for the next, until the server says something again', async () => {
  useStore.getState().setIsOnline(true);
  const { id: _, user_id, activities, ...changes } = makeDiaryEntry();
  const save = (id: string) => saveEntry({ id, userId, changes, activities: [] } as EntryEdit);
  const asked = () => server.heard('POST /diary-entries').length;
  server.answers['POST /diary-entries'] = () => {
    throw new Error('No answer');
  };
  expect([await save('one'), await save('two'), asked()]).toEqual(['device', 'device', 1]);
  await apiClient.getDiaryEntry('one');
  expect([await save('three'), asked()]).toEqual(['device', 2]);
});
