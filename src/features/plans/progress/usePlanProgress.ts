import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useWithheld } from '@/features/athletes/useWithheld';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { computePlanProgress, type PlanProgress } from '../model/planProgress';
import type { TrainingPlan } from '../model/trainingPlan';

/**
 * How far the athlete is with the plan; follows what is logged anywhere in the app. Null while nobody can tell, since
 * the athlete keeps the logs from the user.
 */
export function usePlanProgress(plan: TrainingPlan): PlanProgress | null {
  const today = useToday();
  const completions = useSeenState((state) => state.planCompletions);
  const availabilities = useSeenState((state) =>
    rowsBy(state.athleteAvailabilities, 'athlete_id', plan.athlete_id),
  );
  const isWithheld = useWithheld(plan.athlete_id);
  return useMemo(
    () =>
      isWithheld
        ? null
        : computePlanProgress(
            plan,
            (sessionId) => rowsBy(completions, 'planned_session_id', sessionId)[0],
            availabilities,
            today,
          ),
    [plan, completions, availabilities, today, isWithheld],
  );
}
