import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import { makePlanCompletion, makeTrainingPlan } from '@/testing/factories';
import type { EntryType } from './diaryEntry';
import { checkInsOf, presetCheckIn, recordedStatuses, sessionsToCheckIn } from './plannedCheckIns';
import type { PlanCheckIn } from './wizardResult';

interface Given {
  type?: EntryType;
  recorded?: Partial<PlanCompletion>;
  picked?: PlanCheckIn['status'];
  saved: PlanCheckIn['status'] | null;
}

test.each<Given>([
  { saved: 'completed' },
  { picked: 'skipped', saved: 'skipped' },
  { type: 'rest_day', saved: null },
  { type: 'note', picked: 'partial', saved: 'partial' },
  { recorded: { status: 'skipped' }, saved: 'skipped' },
  { recorded: { status: 'partial' }, saved: 'partial' },
  { recorded: { status: 'pending' }, saved: 'completed' },
  {
    recorded: { status: 'skipped', diary_entry_id: 'other' },
    picked: 'completed',
    saved: 'completed',
  },
  { recorded: { status: 'partial', diary_entry_id: 'other' }, saved: null },
])('%j', ({ type = 'training', recorded, picked, saved }) => {
  const plan = makeTrainingPlan();
  const records = {
    trainingPlans: [plan],
    getCompletionForSession: () => (recorded ? makePlanCompletion(recorded) : null),
  };
  const sessions = sessionsToCheckIn(records, plan.athlete_id!, '2026-01-10');
  const picks = Object.fromEntries(sessions.map(({ id }) => [id, picked]));
  const known = recordedStatuses(records, sessions);
  const checkIns = checkInsOf(sessions, picks, known, presetCheckIn(type));
  expect(checkIns.map(({ status }) => status)).toEqual(saved ? [saved] : []);
});
