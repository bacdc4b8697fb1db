import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useWithheld } from '@/features/athletes/useWithheld';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { type SessionDay, sessionDay } from './model/compliance';
import { excusedDays } from './model/planProgress';
import type { TrainingPlan } from './model/trainingPlan';

/** What a day of the plan says about its sessions. */
export function useSessionDay(
  plan: TrainingPlan | null,
  day: string | null | undefined,
): SessionDay {
  const today = useToday();
  const availabilities = useSeenState((state) =>
    rowsBy(state.athleteAvailabilities, 'athlete_id', plan?.athlete_id),
  );
  const isExcusedDay = useMemo(
    () => excusedDays(plan ?? {}, availabilities),
    [plan, availabilities],
  );
  // Whatever has no log would read as missed.
  return sessionDay(useWithheld(plan?.athlete_id) ? null : day, today, isExcusedDay);
}
