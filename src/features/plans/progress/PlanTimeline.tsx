import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useWithheld } from '@/features/athletes/useWithheld';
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
  const isWithheld = useWithheld(plan.athlete_id);
  const weeks = useMemo(
    () =>
      (plan.weeks ?? []).map((week) =>
        convertToWeekData(week, plan.start_date ?? '', (day, sessions) => {
          const completionFor = (id: string) => rowsBy(completions, 'planned_session_id', id)[0];
          const status = dayStatus(day, sessions, completionFor, today);
          return isWithheld && status === 'past' ? 'withheld' : status;
        }),
      ),
    [plan, completions, today, isWithheld],
  );
  return (
    <WeekTimeline
      weeks={weeks}
      currentWeekNumber={planPosition(plan, today).week}
      onWeekPress={onPress}
    />
  );
}
