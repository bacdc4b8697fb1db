import { rowsBy } from '@/data/rows';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useIsOnlooker } from './useIsOnlooker';

/** The text that tells why asking the athlete for health data is of no use; null where it is. */
export function useWhyNotAsked(athleteId: string) {
  const isOnlooker = useIsOnlooker(athleteId);
  const isUnconnected = useSeenState(
    (state) => rowsBy(state.athletes, 'id', athleteId)[0]?.has_account === false,
  );
  if (isOnlooker) return 'health.coach.viewedTeamDesc' as const;
  return isUnconnected ? ('connection.notConnected' as const) : null;
}
