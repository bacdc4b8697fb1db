import { athletePermissionsIn } from '@/features/athletes/athletePermissions';
import { teamSharingInfo } from '@/features/athletes/teamSharing';
import { useSeenState } from '@/ui/hooks/useSeenState';

/** Who only looks at a team is no coach, and sees nothing of its athletes' health and diary, whatever they share. */
export const useIsOnlooker = (athleteId: string): boolean =>
  useSeenState(
    (state) =>
      teamSharingInfo(state, athleteId)?.permission === 'view' &&
      // One of them, to whom the team is shown as well.
      !athletePermissionsIn(state, athleteId).isConnectedAthlete,
  );
