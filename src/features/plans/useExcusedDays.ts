import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { type DayTest, excusedDays } from './model/planProgress';
import type { TrainingPlan } from './model/trainingPlan';

/** `excusedDays` of the plan's athlete. */
export function useExcusedDays(plan: TrainingPlan | null): DayTest {
  const athleteId = plan?.athlete_id;
  const availabilities = useSeenState((state) =>
    athleteId ? rowsBy(state.athleteAvailabilities, 'athlete_id', athleteId) : none,
  );
  return useMemo(() => excusedDays(plan ?? {}, availabilities), [plan, availabilities]);
}

const none: readonly never[] = [];
