/*
 * Counts the sessions that recordedSessions keeps out of those whose given field holds the id; the
 * work is repeated only when the sessions or the shots change.
 */
import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { recordedSessions } from './liveShots';

/** How many shootings an athlete or an event has. */
export function useShootingCount(field: 'athlete_id' | 'event_id', id: string): number {
  const sessions = useSeenState((state) => rowsBy(state.shootingSessions, field, id));
  const shots = useSeenState((state) => state.shots);
  return useMemo(() => recordedSessions(sessions, shots).length, [sessions, shots]);
}
