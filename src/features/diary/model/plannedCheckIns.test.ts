import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import { makePlanCompletion, makePlannedSession, makeTrainingPlan } from '@/testing/factories';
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
