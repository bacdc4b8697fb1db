import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { canAccessCycleData } from './model/canAccessCycleData';

/** Whether the signed-in user sees and writes the athlete's cycle, and else what is missing. */
export function useCycleAccess(athleteId: string): 'granted' | 'noConsent' | 'noAccess' {
  const { isOwner, isConnectedAthlete, hasFullAccess } = useAthletePermissions(athleteId);
  const hasCycleConsent = useStore((state) => state.hasCycleConsent());
  // While somebody else is the athlete, or has left and withholds data, the owner is a coach like any other.
  const user = { isOwner: isOwner && hasFullAccess, isConnectedAthlete };
  if (canAccessCycleData({ ...user, hasCycleConsent })) return 'granted';
  return canAccessCycleData({ ...user, hasCycleConsent: true }) ? 'noConsent' : 'noAccess';
}
