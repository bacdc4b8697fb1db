import { useStore } from '@/data/store/useStore';
import { ownHealthAthleteId } from './ownAthlete';
import { type HealthSyncResult, runHealthSync } from './runHealthSync';

/** Null for somebody who is no athlete here. */
export async function syncOwnHealthData(force = false): Promise<HealthSyncResult | null> {
  const { user } = useStore.getState();
  const athleteId = ownHealthAthleteId();
  if (!user || !athleteId) return null;
  return runHealthSync(athleteId, String(user.id), force, user.created_at);
}
