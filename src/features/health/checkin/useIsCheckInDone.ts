import { useRecordsOf } from '@/data/useRecordsOf';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { checkInOf } from './checkIn';

/** Whether the athlete has said today how they feel; null as long as nobody can tell. */
export function useIsCheckInDone(athleteId: string): boolean | null {
  const today = useToday();
  const isKnown = useRecordsOf(athleteId, 'recent');
  const isDone = useSeenState((state) => Boolean(checkInOf(state.diaryEntries, athleteId, today)));
  return isKnown ? isDone : null;
}
