import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from './athletePermissions';

/** Whether the signed-in user is this athlete: by a coach's invitation, or marked as "me". */
export function useIsOwnProfile(athleteId: string): boolean {
  const { isConnectedAthlete } = useAthletePermissions(athleteId);
  const isMarked = useStore((state) => state.user?.my_athlete_id === athleteId);
  return isConnectedAthlete || isMarked;
}
