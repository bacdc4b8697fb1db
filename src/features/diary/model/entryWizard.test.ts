import { emptyActivity } from './enteredActivity';
import {
  activitiesIn,
  currentStep,
  type DiaryWizardAction,
  enteredIn,
  entryWizard,
  startWizard,
  toldIn,
  type WizardSettings,
  wizardProgress,
} from './entryWizard';

const settings: WizardSettings = { asksForConditions: false, asksForKilometres: false };
const started = startWizard(settings, new Date(2026, 0, 5, 7, 5));

const run = { type: 'pickType', activityType: 'running' } as const;
const shoot = { type: 'pickType', activityType: 'shooting' } as const;
const rest = { type: 'pickType', activityType: 'rest' } as const;
const next = { type: 'next' } as const;
const back = { type: 'back' } as const;
const addAnother = { type: 'addAnother' } as const;
const importWorkout = {
  type: 'prefill',
  activity: { ...emptyActivity(), activityType: 'running', healthSourceId: 'w' },
  startedAt: new Date(2026, 0, 5, 6, 30),
} as const;
const enter = (changes: Extract<DiaryWizardAction, { type: 'enter' }>['changes']) =>
  ({ type: 'enter', changes }) as const;

const after = (actions: DiaryWizardAction[], asked: Partial<WizardSettings> = {}) =>
  actions.reduce(entryWizard, { ...started, settings: { ...settings, ...asked } });

const conditions = { asksForConditions: true };
const kilometres = { asksForKilometres: true };

test.each<[string, DiaryWizardAction[], Partial<WizardSettings>, string, string[]]>([
  ['a run', [run, next], {}, 'feelings', ['running']],
  ['a day of rest', [rest], {}, 'feelings', ['rest']],
  [
    'rest after two',
    [run, addAnother, shoot, addAnother, rest],
    {},
    'feelings',
    ['running', 'shooting', 'rest'],
  ],
  [
    'nothing after two',
    [run, addAnother, shoot, addAnother, next],
    {},
    'feelings',
    ['running', 'shooting'],
  ],
  ['a run, seen again', [run, next, back], {}, 'metrics', ['running']],
  ['a run, gone on with', [run, next, back, next], {}, 'feelings', ['running']],
  ['a run, taken back', [run, next, back, back], {}, 'activity', []],
  ['a second one, taken back', [run, addAnother, shoot, back], {}, 'activity', ['running']],
  ['back from the first step', [back], {}, 'activity', []],
  ['a run with conditions', [run, next], conditions, 'weather', ['running']],
  ['back over the conditions', [run, next, next, back, back], conditions, 'metrics', ['running']],
  ['rest, taken back', [rest, back], conditions, 'activity', []],
  [
    'conditions asked for',
    [run, next, { type: 'openConditions' }, next],
    {},
    'feelings',
    ['running'],
  ],
  ['conditions left', [run, next, { type: 'openConditions' }, back], {}, 'feelings', ['running']],
  ['the plan', [run, next, next], {}, 'plan', ['running']],
  ['no kilometres', [run, next], kilometres, 'feelings', ['running']],
  ['kilometres', [run, enter({ distanceKm: 2 }), next], kilometres, 'segments', ['running']],
  [
    'after them',
    [run, enter({ distanceKm: 2 }), next, next, back],
    kilometres,
    'segments',
    ['running'],
  ],
])('%s', (_, actions, asked, step, types) => {
  const state = after(actions, asked);
  expect(currentStep(state)).toBe(step);
  expect(activitiesIn(state).map(({ activityType }) => activityType)).toEqual(types);
});

test('going back to the types loses nothing until another one is picked', () => {
  const entered = [run, enter({ distanceKm: 2 }), back];
  expect(after([...entered, run]).activity).toMatchObject({ distanceKm: 2 });
  expect(after([...entered, shoot]).activity).toMatchObject({ distanceKm: null });
  expect(after([...entered, shoot, back, run]).activity).toMatchObject({ distanceKm: null });
  expect(enteredIn(after(entered))).not.toEqual(enteredIn(started));
});

test.each([
  { told: ['running'], actions: [run, back] },
  { told: ['running'], actions: [run, addAnother, shoot, back] },
  {
    told: ['running', 'shooting'],
    actions: [run, addAnother, shoot, enter({ shotsCount: 20 }), back],
  },
])('the full form goes on with $told', ({ told, actions }) => {
  expect(toldIn(after(actions)).map(({ activityType }) => activityType)).toEqual(told);
});

test('a workout that was taken over is offered again after going back', () => {
  expect(after([importWorkout]).hidesWorkouts).toBe(true);
  expect(after([importWorkout, back]).hidesWorkouts).toBe(false);
  expect(after([{ type: 'hideWorkouts' }, run, back]).hidesWorkouts).toBe(true);
});

test('it begins now, by the clock of the device, and another day has no time but the one picked', () => {
  expect(started.answers).toMatchObject({ entryDate: '2026-01-05', entryTime: '07:05' });
  const dayBefore = { type: 'pickDay', entryDate: '2026-01-04' } as const;
  const nine = { type: 'pickTime', entryTime: '09:00' } as const;
  expect(after([dayBefore]).answers).toMatchObject({ entryDate: '2026-01-04', entryTime: '' });
  expect(after([nine, dayBefore]).answers.entryTime).toBe('09:00');
  // What the watch recorded began when it says, unless somebody knows better.
  expect(after([importWorkout]).answers.entryTime).toBe('06:30');
  expect(after([dayBefore, importWorkout]).answers.entryTime).toBe('06:30');
  expect(after([nine, importWorkout]).answers.entryTime).toBe('09:00');
});

test('each kilometre keeps its time when the distance changes, and the next activity has none', () => {
  const measured = after([run, enter({ distanceKm: 10.5 }), next], kilometres);
  const segments = measured.activity.kmSegments!;
  expect(segments).toHaveLength(11);
  expect(segments.at(-1)).toMatchObject({ distance_km: 0.5 });
  const timed = enter({ kmSegments: segments.map((each) => ({ ...each, duration_seconds: 275 })) });
  const shorter = [timed, back, enter({ distanceKm: 1.2 }), addAnother, run].reduce(
    entryWizard,
    measured,
  );
  expect(shorter.added[0]!.kmSegments).toMatchObject([
    { distance_km: 1, duration_seconds: 275 },
    { distance_km: 0.2, duration_seconds: 275 },
  ]);
  expect(activitiesIn(shorter)[1]).toMatchObject({ distanceKm: null, kmSegments: null });
});

test.each([
  {
    zones: 'minutes',
    split: { zone: 4, duration_minutes: 70 },
    totals: { distanceKm: 12, durationMinutes: 70 },
    mode: 'duration',
  },
  {
    zones: 'kilometres',
    split: { zone: 4, distance_km: 12.4 },
    totals: { distanceKm: 12.4, durationMinutes: 60 },
    mode: 'distance',
  },
])('the effort follows from the $zones in the zones', ({ split, totals, mode }) => {
  const entered = [run, enter({ distanceKm: 12, durationMinutes: 60, intensity: 2 })];
  const [activity] = activitiesIn(after([...entered, { type: 'enterZones', splits: [split] }]));
  expect(activity).toMatchObject({ ...totals, intensity: 8, zoneSplitMode: mode });
});

test('what a choice has ruled out is not kept', () => {
  const state = after([
    shoot,
    enter({ shootingSessionIds: ['session'], isDryFiring: true, shotsCount: 20, zoneSplits: [] }),
  ]);
  expect(activitiesIn(state)).toMatchObject([
    { isDryFiring: true, shotsCount: 20, shootingSessionIds: null, zoneSplits: null },
  ]);
});

test('closing loses what was entered, not the type that was looked at', () => {
  const lost = (...actions: DiaryWizardAction[]) => JSON.stringify(enteredIn(after(actions)));
  expect(lost(run)).toBe(lost());
  expect(lost(run, enter({ distanceKm: 5 }))).not.toBe(lost());
  expect(lost(run, addAnother)).not.toBe(lost());
});

test.each<[DiaryWizardAction[], boolean, number, number]>([
  [[], true, 4, 0],
  [[run], true, 4, 1],
  [[run, next], true, 4, 2],
  [[run, next, next], true, 4, 3],
  [[rest], false, 2, 1],
])('after %j the dots tell how far it is', (actions, hasPlan, count, current) => {
  expect(wizardProgress(after(actions), hasPlan)).toEqual({ count, current });
});
