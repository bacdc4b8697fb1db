import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import {
  makePlanCompletion,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import type { ActivityType } from './diaryActivity';
import { checkInsOf, presetCheckIns, recordedStatuses, sessionsToCheckIn } from './plannedCheckIns';
import type { PlanCheckIn } from './wizardResult';

interface Given {
  type?: ActivityType;
  recorded?: Partial<PlanCompletion>;
  picked?: PlanCheckIn['status'];
  saved: PlanCheckIn['status'] | null;
}

test.each<Given>([
  { saved: 'completed' },
  { picked: 'skipped', saved: 'skipped' },
  { type: 'rest', saved: null },
  { type: 'strength', saved: null },
  { type: 'strength', picked: 'partial', saved: 'partial' },
  { recorded: { status: 'skipped' }, saved: 'skipped' },
  { recorded: { status: 'partial' }, saved: 'partial' },
  { recorded: { status: 'pending' }, saved: 'completed' },
  {
    recorded: { status: 'skipped', diary_entry_id: 'other' },
    picked: 'completed',
    saved: 'completed',
  },
  { recorded: { status: 'partial', diary_entry_id: 'other' }, saved: null },
])('%j', ({ type = 'running', recorded, picked, saved }) => {
  const plan = makeTrainingPlan();
  const records = {
    trainingPlans: [plan],
    getCompletionForSession: () => (recorded ? makePlanCompletion(recorded) : null),
  };
  const sessions = sessionsToCheckIn(records, plan.athlete_id!, '2026-01-10');
  const picks = Object.fromEntries(sessions.map(({ id }) => [id, picked]));
  const known = recordedStatuses(records, sessions);
  const checkIns = checkInsOf(sessions, picks, known, presetCheckIns(sessions, [type]));
  expect(checkIns.map(({ status }) => status)).toEqual(saved ? [saved] : []);
});

test('an entry of a day before the plan was changed is asked about the plan of that day', () => {
  const thursday = '2026-01-08T12:00:00Z';
  const planOf = (id: string, changes: Partial<TrainingPlan>) => {
    const plannedSessions = [3, 4].map((day_of_week) =>
      makePlannedSession({ id: `${id} ${day_of_week}`, day_of_week }),
    );
    const weeks = [makeTrainingWeek({ plannedSessions })];
    return makeTrainingPlan({ id, start_date: '2026-01-05', weeks, ...changes });
  };
  const trainingPlans = [
    planOf('new', { created_at: thursday }),
    planOf('old', { status: 'archived', updated_at: thursday }),
  ];
  const records = { trainingPlans, getCompletionForSession: () => null };
  const askedOn = (day: string) =>
    sessionsToCheckIn(records, trainingPlans[0]!.athlete_id!, day).map(({ id }) => id);
  expect(askedOn('2026-01-07')).toEqual(['old 3']);
  expect(askedOn('2026-01-08')).toEqual(['new 4']);
});

test.each<[done: ActivityType[], counted: string[]]>([
  [['running'], ['morning run']],
  [
    ['running', 'shooting'],
    ['morning run', 'dry firing'],
  ],
  [
    ['running', 'running'],
    ['morning run', 'evening run'],
  ],
  [['strength'], []],
])('who did %j has done %j of the plan', (done, counted) => {
  const sessions = [
    makePlannedSession({ id: 'morning run', session_type: 'endurance_lsd' }),
    makePlannedSession({ id: 'dry firing', session_type: 'shooting_dry' }),
    makePlannedSession({ id: 'evening run', session_type: 'endurance_tempo' }),
  ];
  expect(Object.keys(presetCheckIns(sessions, done)).sort()).toEqual([...counted].sort());
});
