import { contentOf } from '@/data/lostRecord';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { type EntryEdit, saveEntry } from '@/features/diary/saveEntry';
import {
  makeAthlete,
  makePlanCompletion,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
  makeUser,
} from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { queuedIn } from '@/testing/openTestStorage';
import type { PlanCompletionInput } from './model/planCompletion';
import { clearPlanCompletion, type PlanLog, recordPlanCompletion } from './recordPlanCompletion';

const athlete = makeAthlete();
const ski = makePlannedSession({ session_type: 'technical_ski', planned_time: '07:30' });
const rest = makePlannedSession({ id: 'rest', session_type: 'recovery_rest' });
const week = makeTrainingWeek({ plannedSessions: [ski, rest] });
const trained = {
  actual_duration_minutes: 50,
  rpe: 6,
  shots_hit: 17,
  shots_total: 20,
  penalties: 3,
};
const nothingTrained = {
  actual_duration_minutes: null,
  rpe: null,
  shots_hit: null,
  shots_total: null,
  penalties: null,
};

beforeEach(async () => {
  await startAnew();
  useStore.getState().setUser(makeUser());
  await storage.setAthletes([athlete]);
  await storage.setTrainingPlans([makeTrainingPlan({ weeks: [week] })]);
});

const log = (input: PlanCompletionInput, given: Partial<PlanLog> = {}) =>
  recordPlanCompletion({
    session: ski,
    athleteId: athlete.id,
    completedDate: '2026-01-10',
    shown: null,
    fallbackTitle: 'Ski technique',
    ...given,
    input,
  });

test('the first log of a training writes its diary entry, too', async () => {
  const input = { status: 'partial' as const, ...trained, notes: 'Icy' };
  const { completion, createdDiaryEntryId, weekProgress } = await log(input);
  expect(weekProgress).toEqual({ done: 1, total: 2 });
  expect(completion).toMatchObject({ ...input, diary_entry_id: createdDiaryEntryId });
  expect(await storage.getPlanCompletions()).toEqual([completion]);
  expect(await storage.getDiaryEntries()).toMatchObject([
    {
      id: createdDiaryEntryId,
      entry_date: '2026-01-10',
      entry_time: '07:30',
      entry_type: 'training',
      title: 'Ski technique',
    },
  ]);
  expect(await storage.getDiaryActivities()).toMatchObject([
    {
      diary_entry_id: createdDiaryEntryId,
      activity_type: 'skiing',
      duration_minutes: 50,
      intensity: 6,
      notes: 'Icy',
    },
  ]);
});

test('planned dry firing stays dry, and a ski a ski', async () => {
  const dry = makePlannedSession({ id: 'dry', session_type: 'shooting_dry' });
  const easy = makePlannedSession({ id: 'easy', title: 'Easy ski' });
  for (const session of [dry, easy]) await log({ status: 'completed' }, { session });
  expect(await storage.getDiaryActivities()).toMatchObject([
    { activity_type: 'shooting', is_dry_firing: true },
    { activity_type: 'skiing', is_dry_firing: null },
  ]);
});

test.each<{ why: string; input?: Partial<PlanCompletionInput>; given?: Partial<PlanLog> }>([
  { why: 'a skipped session', input: { status: 'skipped' } },
  { why: 'one that is linked to an entry', input: { diary_entry_id: 'mine' } },
  { why: 'one whose entry the user writes now', input: { suppress_auto_entry: true } },
  { why: 'a guest', given: { athleteId: 'guest' } },
  { why: 'the plan of nobody', given: { athleteId: '' } },
])('no diary entry is made for $why', async ({ input, given }) => {
  await storage.setAthletes([makeAthlete({ id: 'guest', is_guest: true })]);
  const { createdDiaryEntryId } = await log({ status: 'completed', ...input }, given);
  expect(createdDiaryEntryId).toBeNull();
  expect(await storage.getDiaryEntries()).toEqual([]);
});

test('what was not trained has no figures, but its notes', async () => {
  const { completion } = await log({ status: 'skipped', ...trained, notes: 'Ill' });
  expect(completion).toMatchObject({ ...nothingTrained, notes: 'Ill' });
});

test('a log takes the place of an earlier one, also where it says less', async () => {
  await log({ status: 'completed', ...trained, notes: 'Icy' });
  const { completion } = await log({ status: 'completed', notes: '' }, { shown: undefined });
  expect(completion).toMatchObject({ ...nothingTrained, notes: null });
});

test('one that was skipped by mistake gets its entry when it is corrected, once', async () => {
  const { completion: shown } = await log({ status: 'skipped' });
  const input = { status: 'completed' as const, actual_duration_minutes: 45 };
  const { completion } = await log(input, { shown });
  const { diary_entry_id } = completion;
  expect(await storage.getDiaryEntries()).toMatchObject([
    { id: diary_entry_id, duration_minutes: 45 },
  ]);
  await log({ ...input, diary_entry_id }, { shown: completion });
  expect(await storage.getDiaryEntries()).toHaveLength(1);
});

test.each([
  { why: 'goes when nobody trained after all', isGone: true },
  { why: 'stays where somebody has written in it', isGone: false },
])('the entry that a log has made $why', async ({ isGone }) => {
  const trainedLog = { status: 'completed' as const, ...trained, notes: 'Icy' };
  const { completion: shown } = await log(trainedLog);
  const { diary_entry_id } = shown;
  if (!isGone) {
    const [entry] = await storage.getDiaryEntries();
    const changes = { went_well: 'Skied instead' };
    await saveEntry({ id: entry!.id, userId: entry!.user_id, shown: entry!, changes });
  }
  const { completion } = await log({ status: 'skipped', diary_entry_id }, { shown });
  expect(await storage.getDiaryEntries()).toHaveLength(isGone ? 0 : 1);
  expect(await storage.getDiaryActivities()).toHaveLength(isGone ? 0 : 1);
  expect(completion.diary_entry_id).toBe(isGone ? null : diary_entry_id);
});

test('what somebody wrote in an entry that was deleted meanwhile stays when its session was skipped', async () => {
  useStore.getState().setIsOnline(false);
  const { completion: shown } = await log({ status: 'completed', ...trained });
  const [entry] = await storage.getDiaryEntries();
  const { id: continues_id, user_id: userId } = entry!;
  const changes = { ...contentOf(entry!), went_well: 'Skied instead', continues_id };
  await storage.deleteDiaryEntry(continues_id);
  await saveEntry({ id: 'anew', userId, changes } as EntryEdit);
  await log({ status: 'skipped' }, { shown });
  expect(await storage.getDiaryEntries()).toMatchObject([{ id: 'anew' }]);
});

test.each([
  { why: 'follows a corrected log', edited: {}, told: 50 },
  { why: 'keeps what was corrected in it', edited: { duration_minutes: 45 }, told: 45 },
  { why: 'keeps what a watch measured', edited: { health_source_id: 'watch' }, told: 500 },
  {
    why: 'keeps minutes that were told by zone',
    edited: { zone_splits: [{ zone: 2, duration_minutes: 500, sort_order: 0 }] },
    told: 500,
  },
])('the diary entry $why', async ({ edited, told }) => {
  const { completion } = await log({ status: 'completed', actual_duration_minutes: 500, rpe: 6 });
  const { diary_entry_id } = completion;
  const [activity] = await storage.getDiaryActivities();
  await storage.updateDiaryActivity(activity!.id, edited);
  const correction = { actual_duration_minutes: 50, rpe: 6, diary_entry_id };
  await log({ status: 'partial', ...correction }, { shown: completion });
  expect(await storage.getDiaryActivities()).toMatchObject([
    { duration_minutes: told, intensity: 6 },
  ]);
});

test('a second press makes no second log and no second entry', async () => {
  await Promise.all([log({ status: 'completed' }), log({ status: 'completed' })]);
  expect(await storage.getPlanCompletions()).toHaveLength(1);
  expect(await storage.getDiaryEntries()).toHaveLength(1);
});

const stored = makePlanCompletion({
  ...trained,
  planned_session_id: ski.id,
  completed_date: '2026-01-09',
  actual_distance_km: 12,
  shooting_session_id: 'range',
  notes: 'Windy',
});

test('an edited log keeps its day and what the form has no field for', async () => {
  await storage.setPlanCompletions([stored]);
  const { completion } = await log({ status: 'partial', rpe: 8 }, { shown: stored });
  expect(completion).toMatchObject({
    ...nothingTrained,
    id: stored.id,
    created_at: stored.created_at,
    status: 'partial',
    completed_date: '2026-01-09',
    rpe: 8,
    notes: null,
    actual_distance_km: 12,
    shooting_session_id: 'range',
  });
  expect(await storage.getDiaryEntries()).toEqual([]);
  expect(await queuedIn(storage)).toEqual([`update plan_completion ${stored.id}`]);
});

test("an edit leaves alone what another device's edit changed meanwhile", async () => {
  await storage.setPlanCompletions([{ ...stored, notes: 'Windy, then calm', revision: 9 }]);
  const { completion } = await log(
    { ...trained, status: 'completed', notes: 'Windy', rpe: 8 },
    { shown: stored },
  );
  expect(completion).toMatchObject({ notes: 'Windy, then calm', rpe: 8, revision: 9 });
});

test('a log that arrived while the first one was written keeps what that says nothing of', async () => {
  await storage.setPlanCompletions([stored]);
  const { completion } = await log({ status: 'completed', rpe: 8 });
  expect(completion).toMatchObject({ ...trained, id: stored.id, rpe: 8, notes: 'Windy' });
});

test('taken back, a session is not logged, and its entry stays', async () => {
  await log({ status: 'completed' });
  expect(await clearPlanCompletion(ski.id)).toBe(true);
  expect(await clearPlanCompletion(ski.id)).toBe(false);
  expect(useStore.getState().getCompletionForSession(ski.id)).toBeNull();
  expect(await storage.getDiaryEntries()).toHaveLength(1);
});
