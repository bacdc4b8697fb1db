import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { plannedSessionsOn, selectPlanOfDay } from '../model/activePlan';
import type { PlannedSession, TrainingPlan } from '../model/trainingPlan';
import { usePlanRights } from '../planRights';
import { useSessionDay } from '../useSessionDay';
import { PlannedSessionRow } from './PlannedSessionRow';

/** What an athlete's plan has for a day. */
interface PlannedDay {
  day: string;
  /** The one that holds the sessions; another day may have another one. */
  plan: TrainingPlan | null;
  sessions: readonly PlannedSession[];
}

export function usePlannedDays(athleteId: string, days: readonly string[]): PlannedDay[] {
  const plans = useSeenState((state) => rowsBy(state.trainingPlans, 'athlete_id', athleteId));
  const completions = useSeenState((state) => state.planCompletions);
  const today = useToday();
  return useMemo(
    () =>
      days.map((day) => {
        const plan = selectPlanOfDay(
          plans,
          athleteId,
          day,
          today,
          (id) => rowsBy(completions, 'planned_session_id', id)[0],
        );
        return { day, plan, sessions: plan ? plannedSessionsOn(plan, day) : [] };
      }),
    [plans, completions, athleteId, days, today],
  );
}

export interface SessionOfDay {
  session: PlannedSession;
  plan: TrainingPlan;
  day: string;
}

interface Props {
  planned: PlannedDay;
  onOpen: (session: SessionOfDay) => void;
  onMove: (session: SessionOfDay) => void;
}

export function PlannedSessionRows({ planned, onOpen, onMove }: Props) {
  const { day, plan, sessions } = planned;
  const completions = useSeenState((state) => state.planCompletions);
  const { canEdit } = usePlanRights(plan);
  const sessionsDay = useSessionDay(plan, day);
  if (!plan) return null;
  return sessions.map((session) => (
    <PlannedSessionRow
      key={session.id}
      session={session}
      completion={rowsBy(completions, 'planned_session_id', session.id)[0]}
      day={sessionsDay}
      onOpen={() => onOpen({ session, plan, day })}
      onMove={
        canEdit && plan.status === 'active' ? () => onMove({ session, plan, day }) : undefined
      }
    />
  ));
}
