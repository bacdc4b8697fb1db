import { useStore } from '@/data/store/useStore';
import { isTrainedStatus } from './model/planCompletion';

export interface WeekProgress {
  done: number;
  /** With the days of rest. */
  total: number;
}

/** Of the week that holds the session; null when no plan here does. */
export function weekProgressFor(sessionId: string): WeekProgress | null {
  const { trainingPlans, getCompletionForSession } = useStore.getState();
  for (const { weeks = [] } of trainingPlans) {
    for (const { plannedSessions = [] } of weeks) {
      if (!plannedSessions.some(({ id }) => id === sessionId)) continue;
      const done = plannedSessions.filter(({ id }) =>
        isTrainedStatus(getCompletionForSession(id)?.status),
      );
      return { done: done.length, total: plannedSessions.length };
    }
  }
  return null;
}
