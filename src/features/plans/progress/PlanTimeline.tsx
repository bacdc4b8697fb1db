import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import type { TrainingPlan } from '../model/trainingPlan';
import { dayStatus } from './dayStatus';
import { planPosition } from './planPosition';
import { WeekTimeline } from './WeekTimeline';
import { convertToWeekData } from './weekData';

/** The plan's timeline; follows what is logged anywhere in the app. */
export function PlanTimeline({ plan, onPress }: { plan: TrainingPlan; onPress: () => void }) {
  const today = useToday();
  const completions = useSeenState((state) => state.planCompletions);
  const weeks = useMemo(
    () =>
      (plan.weeks ?? []).map((week) =>
        convertToWeekData(week, plan.start_date ?? '', (day, sessions) =>
          dayStatus(day, sessions, (id) => rowsBy(completions, 'planned_session_id', id)[0], today),
        ),
      ),
    [plan, completions, today],
  );
  return (
    <WeekTimeline
      weeks={weeks}
      currentWeekNumber={planPosition(plan, today).week}
      onWeekPress={onPress}
    />
  );
}
