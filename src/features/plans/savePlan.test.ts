import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import {
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
  makeUser,
} from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { type PlanFields, planFieldsOf, planValuesOf } from './editor/planFields';
import { createEmptySession, createEmptyWeek, type PlanWeekForm } from './editor/planForms';
import type { TrainingPlan, TrainingWeek } from './model/trainingPlan';
import { savePlan } from './savePlan';

const session = (id: string, changes = {}) => makePlannedSession({ id, sort_order: 0, ...changes });
const week = (id: string, week_number: number, plannedSessions = [session(`${id} run`)]) =>
  makeTrainingWeek({
    id,
    week_number,
    plannedSessions: plannedSessions.map((each, sort_order) => ({
      ...each,
      training_week_id: id,
      sort_order,
    })),
  });
const plan = makeTrainingPlan({ revision: 4, weeks: [week('base', 1), week('build', 2)] });

beforeEach(async () => {
  await startAnew();
  appStore.setState({ user: makeUser() });
});

const put = (stored: TrainingPlan) => storage.setTrainingPlans([stored]);
const [planNow, changeSent] = [
  async (id = plan.id) => (await storage.getTrainingPlans()).find((each) => each.id === id)!,
  async () => (await storage.getPendingChanges()).at(-1)!.data as unknown as TrainingPlan,
];

/** As `useRecordForm` hands it over. */
async function save(shown: TrainingPlan, change: (fields: PlanFields) => Partial<PlanFields>) {
  const before = planFieldsOf(shown);
  const fields = { ...before, ...change(before) };
  const values = planValuesOf(fields);
  const changes = Object.fromEntries(
    Object.entries(values).filter(
      ([name, value]) => planValuesOf(before)[name as keyof typeof values] !== value,
    ),
  );
  return savePlan({ id: shown.id, userId: 'jana', shown, changes }, fields);
}

const edit =
  (id: string, changes: Partial<PlanWeekForm>) =>
  ({ weeks }: PlanFields) => ({
    weeks: weeks.map((each) => (each.id === id ? { ...each, ...changes } : each)),
  });

const outline = (weeks: readonly TrainingWeek[] = []) =>
  weeks.map(({ name, week_number, plannedSessions = [] }) => [
    week_number,
    name,
    ...plannedSessions.map(({ id }) => id),
  ]);

test('a new plan is a template with its name trimmed and its weeks numbered', async () => {
  const fields = { ...planFieldsOf(undefined), name: ' Winter ', athlete_id: null };
  const sessions = [
    createEmptySession('run'),
    { ...createEmptySession('ski'), duration_minutes: 0 },
  ];
  const weeks = [{ ...createEmptyWeek(), sessions }, createEmptyWeek()];
  const edit = { id: 'winter', userId: 'jana', changes: planValuesOf(fields) };
  expect(await savePlan(edit, { ...fields, weeks })).toBe('winter');
  const stored = await planNow('winter');
  expect(stored).toMatchObject({
    user_id: 'jana',
    name: 'Winter',
    status: 'draft',
    is_template: true,
    athlete_id: null,
    start_date: null,
    end_date: null,
    is_dirty: true,
  });
  expect(outline(stored.weeks)).toEqual([
    [1, null, 'run', 'ski'],
    [2, null],
  ]);
  expect(stored.weeks![0]!.plannedSessions![1]).toMatchObject({
    training_week_id: weeks[0]!.id,
    sort_order: 1,
    duration_minutes: 0,
    completions: [],
  });
});

test('what was edited elsewhere stays where the user left it as shown', async () => {
  const [base, build] = plan.weeks!;
  await put({
    ...plan,
    revision: 9,
    weeks: [
      { ...base!, notes: 'From the tablet' },
      { ...build!, plannedSessions: [...build!.plannedSessions!, session('tempo')] },
      week('taper', 3),
    ],
  });
  await save(plan, edit('base', { name: 'Base' }));
  const { weeks } = await planNow();
  expect(outline(weeks)).toEqual([
    [1, 'Base', 'base run'],
    [2, undefined, 'build run', 'tempo'],
    [3, undefined, 'taper run'],
  ]);
  expect(weeks![0]!.notes).toBe('From the tablet');
  // No conflict: the server is told that the edit knows of the others.
  expect((await changeSent()).revision).toBe(9);
});

test('the server hears of a value that was changed on both sides', async () => {
  const [base, build] = plan.weeks!;
  await put({ ...plan, revision: 9, weeks: [{ ...base!, name: 'Volume' }, build!] });
  await save(plan, edit('base', { name: 'Base' }));
  expect(await changeSent()).toMatchObject({ revision: 4, weeks: [{ name: 'Base' }, {}] });
});

test('a session that was moved elsewhere stands once, in its new week, with the edits of both', async () => {
  const [base, build] = plan.weeks!;
  const moved = { ...base!.plannedSessions![0]!, training_week_id: 'build', day_of_week: 2 };
  await put({
    ...plan,
    weeks: [
      { ...base!, plannedSessions: [] },
      { ...build!, plannedSessions: [...build!.plannedSessions!, moved] },
    ],
  });
  await save(plan, (fields) => {
    const [run] = fields.weeks[0]!.sessions;
    return edit('base', { sessions: [{ ...run!, title: 'Easy' }] })(fields);
  });
  const { weeks } = await planNow();
  expect(outline(weeks)).toEqual([
    [1, undefined],
    [2, undefined, 'build run', 'base run'],
  ]);
  expect(weeks![1]!.plannedSessions![1]).toMatchObject({ title: 'Easy', day_of_week: 2 });
});

test('what was removed on either side stays away, but not what the other has worked on', async () => {
  const three = { ...plan, weeks: [...plan.weeks!, week('taper', 3), week('race', 4)] };
  await put({ ...three, weeks: three.weeks.filter(({ id }) => id !== 'build' && id !== 'taper') });
  await save(three, (fields) => ({
    weeks: edit('taper', { name: 'Mine' })(fields).weeks.filter(({ id }) => id !== 'base'),
  }));
  const { weeks } = await planNow();
  expect(weeks!.map(({ name, week_number }) => [week_number, name])).toEqual([
    [1, 'Mine'],
    [2, undefined],
  ]);
  // The server refuses the id of a deleted one.
  expect(weeks![0]!.id).not.toBe('taper');
});

test('an order that was changed elsewhere stays, with a new week behind the one before it', async () => {
  const [base, build] = plan.weeks!;
  await put({
    ...plan,
    weeks: [
      { ...build!, week_number: 1 },
      { ...base!, week_number: 2 },
    ],
  });
  await save(plan, ({ weeks }) => ({
    weeks: [weeks[0]!, { ...createEmptyWeek(), name: 'New' }, weeks[1]!],
  }));
  expect((await planNow()).weeks!.map(({ id, name }) => name ?? id)).toEqual([
    'build',
    'base',
    'New',
  ]);
});

test('the plan begins with a week of the user who saves it, and ends with its last one', async () => {
  await put(plan);
  await save(plan, ({ weeks }) => ({
    start_date: '2026-01-14',
    weeks: [...weeks, createEmptyWeek()],
  }));
  expect(await planNow()).toMatchObject({ start_date: '2026-01-12', end_date: '2026-02-01' });
});

test('a plan stays on its days when only its name is edited after the week start has changed', async () => {
  appStore.setState({ user: makeUser({ week_start_day: 'sunday' }) });
  await put(plan);
  await save(plan, () => ({ name: 'Winter' }));
  expect(await planNow()).toMatchObject({ name: 'Winter', start_date: plan.start_date });
});

test('another athlete gets a copy, and the logs stay with the archived plan', async () => {
  const running = { ...plan, id: 'running', athlete_id: 'ida' };
  await storage.setTrainingPlans([plan, running]);
  const id = await save(plan, () => ({ athlete_id: 'ida', name: 'For Ida' }));
  // An athlete has one active plan.
  expect((await planNow('running')).status).toBe('archived');
  expect(id).not.toBe(plan.id);
  const [copy, old] = [await planNow(id), await planNow()];
  expect(old).toMatchObject({ name: plan.name, athlete_id: plan.athlete_id, status: 'archived' });
  expect(copy).toMatchObject({ name: 'For Ida', athlete_id: 'ida', status: 'active' });
  expect(copy.revision).toBeUndefined();
  const ids = ({ weeks = [] }: TrainingPlan) =>
    weeks.flatMap((each) => [each.id, ...each.plannedSessions!.map((row) => row.id)]);
  expect(ids(copy)).toHaveLength(4);
  expect(ids(copy).filter((each) => ids(old).includes(each))).toEqual([]);
});
