/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { setTimeout } from 'node:timers/promises';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { EntryValues } from '@/features/diary/saveEntry';
import { selectPlanOfDay } from '@/features/plans/model/activePlan';
import type { LoggedStatus, PlanCompletion } from '@/features/plans/model/planCompletion';
import { addDays, toDateString } from '@/shared/days';
import {
  makeAthlete,
  makeDiaryActivity,
  makeDiaryEntry,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { moveClock } from '../testing/moveClock';
import { type Device, openDevice } from '../testing/openDevice';
import { connectAthlete } from '../testing/sharing';
import { createUser } from '../testing/signIn';

const database = freshDatabase('SQLite');
let server: Server;
beforeAll(async () => {
  server = await database.startServer();
});

const newId = () => ({ id: randomUUID(), revision: undefined });
const newWeek = (week_number: number) =>
  makeTrainingWeek({ ...newId(), week_number, plannedSessions: [makePlannedSession(newId())] });

const wholeWeek = (week_number: number) =>
  makeTrainingWeek({
    ...{ ...newId(), week_number },
    plannedSessions: [1, 2, 3, 4, 5, 6, 7].map((day_of_week) =>
      makePlannedSession({ ...newId(), day_of_week }),
    ),
  });

let coach: Device;
let athlete: Device;
let planId: string;

/** A coach’s plan, on the coach’s phone and on that of the athlete herself. */
beforeEach(async () => {
  const [jana, ida] = [await createUser(server, 'Jana'), await createUser(server, 'Ida')];
  [coach, athlete] = [openDevice(server), openDevice(server)];
  await coach.signIn(jana.email);
  const profile = makeAthlete({ ...newId(), user_id: jana.id });
  await coach.storage.addAthlete(profile);
  const plan = makeTrainingPlan({
    ...newId(),
    user_id: jana.id,
    athlete_id: profile.id,
    status: 'active',
    weeks: [newWeek(1)],
  });
  planId = plan.id;
  await coach.storage.addTrainingPlan({ ...plan, is_dirty: true, synced_at: null });
  await coach.sync();
  await connectAthlete(server, profile.id, ida);
  await athlete.signIn(ida.email);
  await athlete.sync();
});

afterEach(() => void jest.useRealTimers());

const planOn = ({ state }: Device) => state.getPlanById(planId)!;

async function exchange() {
  for (const device of [athlete, coach, athlete]) {
    expect(await device.sync()).toMatchObject({ success: true, conflicts: [] });
    expect(await device.pending()).toEqual([]);
  }
}

/** Never in the same millisecond as another one: of two logs the later counts. */
async function log(
  device: Device,
  status: LoggedStatus,
  notes: string,
  actual_duration_minutes?: number,
  rpe?: number,
) {
  const { athlete_id, weeks } = planOn(device);
  const session = weeks![0]!.plannedSessions![0]!;
  await setTimeout(2);
  return device.recordPlanCompletion({
    session,
    athleteId: athlete_id!,
    completedDate: '2026-01-05',
    input: { status, notes, actual_duration_minutes, rpe },
    shown: null,
    fallbackTitle: 'Run',
  });
}

/** Saves an entry as by its form. */
function write(device: Device, id: string | null, changes: Partial<EntryValues>) {
  const { diaryEntries, user } = device.state;
  const shown = diaryEntries.find((entry) => entry.id === id)!;
  return device.saveEntry({ id: shown.id, userId: user!.id, shown, changes });
}

const with30More = (activities: DiaryActivity[]) => [
  ...activities,
  makeDiaryActivity({
    ...newId(),
    diary_entry_id: activities[0]!.diary_entry_id,
    duration_minutes: 30,
    sort_order: 1,
  }),
];

test('the athlete pauses a plan while the coach writes another week', async () => {
  await athlete.storage.updateTrainingPlan(planId, { status: 'paused' });
  await coach.storage.updateTrainingPlan(planId, { weeks: [...planOn(coach).weeks!, newWeek(2)] });
  await exchange();
  for (const device of [coach, athlete]) {
    expect(planOn(device)).toMatchObject({ status: 'paused', weeks: [{}, {}], is_dirty: false });
  }
});

test.each([
  { strategy: 'keep_server' as const, title: 'From the phone' },
  { strategy: 'keep_local' as const, title: 'From the tablet' },
])('a title that two devices changed holds nothing else back: $strategy', async (decided) => {
  const monday = makePlannedSession({ ...newId(), title: 'Run' });
  const saturday = makePlannedSession({ ...newId(), duration_minutes: 90 });
  const [week] = planOn(coach).weeks!;
  const planned = (title: string, minutes: number) => ({
    weeks: [
      {
        ...week!,
        plannedSessions: [
          { ...monday, title },
          { ...saturday, duration_minutes: minutes },
        ],
      },
    ],
  });
  await coach.storage.updateTrainingPlan(planId, planned('Run', 90));
  await coach.sync();
  const tablet = openDevice(server);
  await tablet.signIn(coach.state.user!.email);
  await tablet.sync();
  await coach.storage.updateTrainingPlan(planId, planned('From the phone', 90));
  await coach.sync();
  await tablet.storage.updateTrainingPlan(planId, planned('From the tablet', 150));
  const { conflicts } = await tablet.sync();
  expect(conflicts).toMatchObject([{ fields: ['weeks'] }]);
  await tablet.syncService.resolveConflict(conflicts![0]!, decided.strategy);
  await tablet.sync();
  await coach.sync();
  for (const device of [coach, tablet]) {
    expect(planOn(device).weeks![0]!.plannedSessions).toMatchObject([
      { title: decided.title },
      { duration_minutes: 150 },
    ]);
  }
});

test('what only the coach may do to a plan is undone on the athlete’s device', async () => {
  await log(athlete, 'completed', 'Icy');
  await exchange();
  // As by a version of the app that asks nobody.
  await athlete.storage.updateTrainingPlan(planId, { name: 'Mine', weeks: [newWeek(1)] });
  await exchange();
  expect(planOn(athlete)).toMatchObject({ name: planOn(coach).name, is_dirty: false });
  expect(planOn(athlete).weeks!.map(({ id }) => id)).toEqual([planOn(coach).weeks![0]!.id]);
  await athlete.storage.deleteTrainingPlan(planId);
  expect((await athlete.sync()).conflicts).toMatchObject([{ reason: 'unauthorized' }]);
  await exchange();
  expect(planOn(athlete).weeks).toHaveLength(1);
  expect(athlete.state.planCompletions).toMatchObject([{ notes: 'Icy' }]);
});

test.each([
  { case: 'as she says', hers: 40, edit: null, isCoachFirst: false, minutes: 40 },
  { case: 'as she says, when he was first', hers: 40, edit: null, isCoachFirst: true, minutes: 40 },
  { case: 'without minutes, if she told none', edit: null, isCoachFirst: false, minutes: null },
  { case: 'as he wrote', hers: 40, edit: { title: 'Hills' }, isCoachFirst: false, minutes: 60 },
])('a training that coach and athlete have ticked off counts once, $case', async (given) => {
  const { hers, edit, isCoachFirst, minutes } = given;
  coach.faults.isOffline = true;
  await log(athlete, 'completed', '', hers);
  moveClock(60_000);
  const { createdDiaryEntryId } = await log(coach, 'completed', 'Looked tired', 60);
  if (edit) await write(coach, createdDiaryEntryId, edit);
  coach.faults.isOffline = false;
  if (isCoachFirst) await coach.sync();
  await exchange();
  await coach.sync();
  for (const { state } of [coach, athlete]) {
    const [entry] = state.diaryEntries;
    expect(state.planCompletions).toMatchObject([
      { notes: 'Looked tired', actual_duration_minutes: minutes, diary_entry_id: entry!.id },
    ]);
    expect(state.diaryActivities).toMatchObject([{ duration_minutes: minutes }]);
  }
});

test.each([
  { network: 'without a network', isOffline: true },
  { network: 'online', isOffline: false },
])(
  'what the coach writes $network, before he hears that his entry gave way to hers, stands in hers',
  async ({ isOffline }) => {
    const { createdDiaryEntryId } = await log(coach, 'completed', '');
    await coach.sync();
    await log(athlete, 'completed', '', 40);
    await athlete.sync();
    coach.faults.isOffline = isOffline;
    await write(coach, createdDiaryEntryId, { content: 'Strong' });
    await editActivities(coach, with30More);
    coach.faults.isOffline = false;
    await exchange();
    for (const { state } of [coach, athlete]) {
      expect(state.diaryEntries).toMatchObject([{ content: 'Strong' }]);
      const minutes = state.diaryActivities.map(({ duration_minutes }) => duration_minutes);
      expect(minutes.sort()).toEqual([30, 40]);
    }
  },
);

test.each([
  { what: 'reaches her diary, too', hers: null, minutes: [50] },
  { what: 'leaves a diary alone that tells of more', hers: with30More, minutes: [30, 40] },
])('what he corrects in his log before he hears that it gave way to hers $what', async (given) => {
  await log(coach, 'completed', '', 60);
  await coach.sync();
  await log(athlete, 'completed', '', 40);
  if (given.hers) await editActivities(athlete, given.hers);
  await athlete.sync();
  await log(coach, 'completed', '', 50);
  for (const device of [coach, athlete]) await device.sync();
  for (const { state } of [coach, athlete]) {
    expect(state.planCompletions).toMatchObject([{ actual_duration_minutes: 50 }]);
    const minutes = state.diaryActivities.map(({ duration_minutes }) => duration_minutes);
    expect(minutes.sort()).toEqual(given.minutes);
  }
});

test('a log whose diary entry she has deleted gives way to the coach’s, which has one', async () => {
  await log(athlete, 'completed', '', 40);
  await athlete.sync();
  const { createdDiaryEntryId: id } = await log(coach, 'completed', '', 60);
  await athlete.deleteEntries(athlete.state.diaryEntries.map((entry) => entry.id));
  await exchange();
  await coach.sync();
  for (const { state } of [coach, athlete]) {
    expect(state.diaryEntries).toMatchObject([{ id, duration_minutes: 60 }]);
    expect(state.planCompletions).toMatchObject([
      { diary_entry_id: id, actual_duration_minutes: 60 },
    ]);
  }
});

test.each(['coach', 'athlete'])(
  'a session that the %s ticked off and she skipped after all counts nowhere',
  async (who) => {
    await log(who === 'coach' ? coach : athlete, 'completed', '', 60);
    await exchange();
    await log(athlete, 'skipped', 'Ill');
    await exchange();
    for (const { state } of [coach, athlete]) {
      expect([state.diaryEntries, state.diaryActivities]).toEqual([[], []]);
      expect(state.planCompletions).toMatchObject([{ status: 'skipped', diary_entry_id: null }]);
    }
  },
);

test('what she has logged stays in her diary, though her coach calls the session skipped', async () => {
  const { createdDiaryEntryId: id } = await log(athlete, 'completed', 'Icy', 50);
  await exchange();
  await log(coach, 'skipped', 'Not seen');
  await exchange();
  for (const { state } of [coach, athlete]) {
    expect(state.diaryEntries).toMatchObject([{ id }]);
    expect(state.diaryActivities).toMatchObject([{ duration_minutes: 50, notes: 'Icy' }]);
  }
});

const answer = (id: string) => coach.apiClient.createDiaryEntryComment(id, 'Well done');

test.each([
  { what: 'was answered', change: answer, isHeard: true },
  { what: 'was answered meanwhile', change: answer, isHeard: false },
  {
    what: 'was written in meanwhile',
    change: (id: string) => write(coach, id, { content: 'Strong' }),
    isHeard: false,
  },
])('the entry of a session that was skipped after all stays if it $what', async (given) => {
  const { createdDiaryEntryId: id } = await log(athlete, 'completed', '', 60);
  await exchange();
  await given.change(id!);
  if (given.isHeard) await athlete.sync();
  await log(athlete, 'skipped', 'Ill');
  await exchange();
  for (const { state } of [coach, athlete]) {
    expect(state.diaryEntries).toMatchObject([{ id }]);
    expect(state.diaryActivities).toMatchObject([{ duration_minutes: 60 }]);
    expect(state.planCompletions).toMatchObject([{ status: 'skipped', diary_entry_id: id }]);
  }
});

test('of a training that coach and athlete have ticked off each keeps their own private entry', async () => {
  const made: (string | null)[] = [];
  for (const device of [coach, athlete]) {
    const { createdDiaryEntryId } = await log(device, 'completed', '');
    await device.storage.updateDiaryEntry(createdDiaryEntryId!, { visibility: 'private' });
    made.push(createdDiaryEntryId);
  }
  await exchange();
  expect([coach, athlete].map(({ state }) => state.diaryEntries.map(({ id }) => id))).toEqual(
    made.map((id) => [id]),
  );
});

test.each(['neither', 'the earlier one', 'the later one'])(
  'one that the athlete has logged on two devices counts once, if she wrote in %s',
  async (written) => {
    const laptop = openDevice(server);
    await laptop.signIn(athlete.state.user!.email);
    await laptop.sync();
    for (const [device, notes, place] of [
      [athlete, 'Tired', 'the earlier one'],
      [laptop, 'Cold', 'the later one'],
    ] as const) {
      device.faults.isOffline = true;
      const { createdDiaryEntryId } = await log(device, 'completed', notes);
      if (place === written) await write(device, createdDiaryEntryId, { content: 'Icy' });
      device.faults.isOffline = false;
    }
    await athlete.sync();
    await laptop.sync();
    await exchange();
    await laptop.sync();
    for (const { state } of [athlete, laptop, coach]) {
      expect(state.diaryActivities).toHaveLength(1);
      const [{ notes, diary_entry_id }] = state.planCompletions as [PlanCompletion];
      expect([notes?.includes('Tired'), notes?.includes('Cold')]).toEqual([true, true]);
      expect(state.diaryEntries).toMatchObject([
        { id: diary_entry_id, ...(written !== 'neither' && { content: 'Icy' }) },
      ]);
    }
  },
);

test.each([
  { case: 'the later log arrives last', isLaterFirst: false },
  { case: 'the later log arrives first', isLaterFirst: true },
])('plan and diary tell the same minutes of a training: $case', async (given) => {
  const laptop = openDevice(server);
  await laptop.signIn(athlete.state.user!.email);
  await laptop.sync();
  await log(athlete, 'completed', '', 60);
  moveClock(60_000);
  await log(laptop, 'completed', '', 75);
  const devices = given.isLaterFirst ? [laptop, athlete] : [athlete, laptop];
  for (const device of [...devices, ...devices]) await device.sync();
  await exchange();
  for (const { state } of [athlete, laptop, coach]) {
    expect(state.planCompletions).toMatchObject([{ actual_duration_minutes: 75 }]);
    expect(state.diaryEntries).toMatchObject([{ duration_minutes: 75 }]);
    expect(state.diaryActivities).toMatchObject([{ duration_minutes: 75 }]);
  }
});

test.each([
  { case: 'before the coach', isCoachFirst: false },
  { case: 'after the coach', isCoachFirst: true },
])('a training of which the athlete writes herself counts once: sent $case', async (given) => {
  const { athlete_id, weeks } = planOn(athlete);
  const id = randomUUID();
  const { title, entry_date, entry_type, visibility } = makeDiaryEntry();
  await athlete.saveEntry({
    id,
    userId: athlete.state.user!.id,
    changes: { athlete_id: athlete_id!, title, entry_date, entry_type, visibility },
    activities: [
      makeDiaryActivity({ ...newId(), diary_entry_id: id, duration_minutes: 55, distance_km: 9 }),
    ],
    planCheckIns: [{ plannedSessionId: weeks![0]!.plannedSessions![0]!.id, status: 'completed' }],
  });
  moveClock(60_000);
  await log(coach, 'completed', '', 90, 3);
  await (given.isCoachFirst ? coach : athlete).sync();
  await exchange();
  await coach.sync();
  for (const { state } of [athlete, coach]) {
    expect(state.diaryEntries).toMatchObject([{ id, title }]);
    expect(state.diaryActivities).toMatchObject([{ duration_minutes: 55, distance_km: 9 }]);
    expect(state.planCompletions).toMatchObject([
      { diary_entry_id: id, actual_duration_minutes: 55, actual_distance_km: 9 },
    ]);
  }
});

/** What was done in the entry that tells of the session, changed as by its form. */
function editActivities(device: Device, edit: (activities: DiaryActivity[]) => DiaryActivity[]) {
  const { diaryEntries, diaryActivities, user } = device.state;
  const [shown] = diaryEntries as [DiaryEntry];
  return device.saveEntry({
    id: shown.id,
    userId: user!.id,
    shown,
    changes: {},
    activities: edit(diaryActivities),
    activitiesBefore: diaryActivities,
  });
}

const lasting = (duration_minutes: number) => (activities: DiaryActivity[]) =>
  activities.map((activity) => ({
    ...activity,
    duration_minutes,
    intensity: duration_minutes / 10,
  }));

test.each([
  { case: 'the own version', keep: 'keep_local', minutes: 70 },
  { case: 'the other one', keep: 'keep_server', minutes: 80 },
] as const)(
  'the log of a session follows two people’s edits of its entry: $case',
  async (given) => {
    await log(athlete, 'completed', '', 60);
    await exchange();
    athlete.faults.isOffline = true;
    await editActivities(athlete, lasting(70));
    moveClock(60_000);
    await editActivities(coach, lasting(80));
    await coach.sync();
    athlete.faults.isOffline = false;
    const { conflicts } = await athlete.syncAndSettle();
    expect(conflicts.map(({ type }) => type)).toEqual(['diary_activity', 'diary_activity']);
    for (const conflict of conflicts) await athlete.answerQuestion(conflict, given.keep);
    await exchange();
    for (const { state } of [athlete, coach]) {
      const effort = given.minutes / 10;
      expect(state.diaryActivities).toMatchObject([
        { duration_minutes: given.minutes, intensity: effort },
      ]);
      expect(state.planCompletions).toMatchObject([
        { actual_duration_minutes: given.minutes, rpe: effort },
      ]);
    }
  },
);

test('the log of a session follows an activity, too, that was deleted here, changed there, and stays', async () => {
  await log(athlete, 'completed', '', 60);
  await editActivities(athlete, with30More);
  await exchange();
  athlete.faults.isOffline = true;
  await editActivities(athlete, ([first]) => [first!]);
  moveClock(60_000);
  await editActivities(coach, ([first, second]) => [first!, { ...second!, duration_minutes: 45 }]);
  await coach.sync();
  athlete.faults.isOffline = false;
  const { conflicts } = await athlete.syncAndSettle();
  expect(conflicts.map(({ type }) => type)).toEqual(['diary_activity']);
  for (const conflict of conflicts) await athlete.answerQuestion(conflict, 'keep_server');
  await exchange();
  for (const { state } of [athlete, coach]) {
    expect(state.diaryActivities).toHaveLength(2);
    expect(state.planCompletions).toMatchObject([{ actual_duration_minutes: 105 }]);
  }
});

test('a session that was taken out of the plan takes its log along, and the diary keeps the training', async () => {
  await coach.storage.updateTrainingPlan(planId, { weeks: [newWeek(1)] });
  await coach.sync();
  await log(athlete, 'completed', 'Cold hands');
  await athlete.sync();
  expect(await athlete.pending()).toEqual([]);
  await exchange();
  expect(athlete.state.planCompletions).toEqual([]);
  expect(athlete.state.pendingChangesDataLoss).toBe(0);
  for (const { state } of [coach, athlete]) expect(state.diaryEntries).toHaveLength(1);
});

test('status and delete go to the server first, and leave nothing waiting', async () => {
  await log(athlete, 'completed', '');
  await exchange();
  expect(await athlete.changePlanStatus(planId, 'completed')).toBe('server');
  expect(planOn(athlete)).toMatchObject({ status: 'completed', is_dirty: false });
  await expect(athlete.deletePlan(planId)).rejects.toMatchObject({ status: 403 });
  expect(planOn(athlete)).toBeTruthy();
  await exchange();
  expect(planOn(coach).status).toBe('completed');
  expect(await coach.deletePlan(planId)).toBe('server');
  await exchange();
  for (const { state } of [coach, athlete]) {
    expect([state.trainingPlans, state.planCompletions]).toEqual([[], []]);
    expect(state.diaryEntries).toHaveLength(1);
  }
});

test('nothing was missed after a plan had ended, whatever becomes of it later', async () => {
  const day = (days: number) => toDateString(addDays(new Date(), days));
  const dates = { start_date: day(-7), end_date: day(13) };
  const days = [day(-1), day(1), day(2)];
  await coach.storage.updateTrainingPlan(planId, { ...dates, weeks: [1, 2, 3].map(wholeWeek) });
  await exchange();
  expect(await coach.changePlanStatus(planId, 'paused')).toBe('server');
  await exchange();
  moveClock(3 * 86_400_000);
  athlete.appStore.setState({ isOnline: false });
  expect(await athlete.changePlanStatus(planId, 'completed')).toBe('device');
  await exchange();
  expect(await coach.changePlanStatus(planId, 'archived')).toBe('server');
  await exchange();
  for (const { state } of [coach, athlete]) {
    const plans = state.trainingPlans;
    const counts = (each: string) =>
      selectPlanOfDay(plans, plans[0]!.athlete_id!, each, day(0), () => null) !== null;
    expect(days.map(counts)).toEqual([true, false, false]);
  }
});
