import { rowsBy } from '@/data/rows';
import { athletePermissionsIn } from '@/features/athletes/athletePermissions';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useIsOnlooker } from './useIsOnlooker';

/** The text that tells why asking the athlete for health data is of no use; null where it is. */
export function useWhyNotAsked(athleteId: string) {
  const isOnlooker = useIsOnlooker(athleteId);
  // Only the profile's owner is told who is connected with it.
  const isUnconnected = useSeenState(
    (state) =>
      rowsBy(state.athletes, 'id', athleteId)[0]?.has_account === false &&
      athletePermissionsIn(state, athleteId).isOwner,
  );
  if (isOnlooker) return 'health.coach.viewedTeamDesc' as const;
  return isUnconnected ? ('connection.notConnected' as const) : null;
}
