import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { computePlanProgress, type PlanProgress } from '../model/planProgress';
import type { TrainingPlan } from '../model/trainingPlan';

/** How far the athlete is with the plan; follows what is logged anywhere in the app. */
export function usePlanProgress(plan: TrainingPlan): PlanProgress {
  const today = useToday();
  const completions = useSeenState((state) => state.planCompletions);
  const availabilities = useSeenState((state) =>
    plan.athlete_id ? rowsBy(state.athleteAvailabilities, 'athlete_id', plan.athlete_id) : none,
  );
  return useMemo(
    () =>
      computePlanProgress(
        plan,
        (sessionId) => rowsBy(completions, 'planned_session_id', sessionId)[0],
        availabilities,
        today,
      ),
    [plan, completions, availabilities, today],
  );
}

const none: readonly never[] = [];
