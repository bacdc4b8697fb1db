import { rowsBy } from '@/data/rows';
import { useSeenState } from '@/ui/hooks/useSeenState';
import type { TrainingPlan } from './model/trainingPlan';

/** Whether the plan's athlete keeps logs from the user: what has none may be done all the same. */
export const useWithheldLogs = (plan: Pick<TrainingPlan, 'athlete_id'> | null): boolean =>
  useSeenState((state) => rowsBy(state.athletes, 'id', plan?.athlete_id)[0]?.is_withheld === true);
