import { useStore } from '@/data/store/useStore';
import { athletePermissionsIn } from '@/features/athletes/athletePermissions';

/** Whose health data this phone holds; null for somebody who is no athlete here, as most coaches. */
export function ownHealthAthleteId(): string | null {
  const state = useStore.getState();
  const id = state.user?.my_athlete_id ?? state.athletes.find((athlete) => athlete.is_me)?.id;
  return id && athletePermissionsIn(state, id).hasFullAccess ? id : null;
}
