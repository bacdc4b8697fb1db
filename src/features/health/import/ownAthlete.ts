import { useStore } from '@/data/store/useStore';
import { athletePermissionsIn } from '@/features/athletes/athletePermissions';
import { ownConnection } from '@/features/athletes/ownConnection';

/**
 * Whose health data this phone holds: the profile that the home screen shows. Null for somebody who is no
 * athlete here, as most coaches.
 */
export function ownHealthAthleteId(): string | null {
  const state = useStore.getState();
  const id =
    ownConnection(state)?.athlete_id ??
    state.user?.my_athlete_id ??
    state.athletes.find((athlete) => athlete.is_me)?.id;
  return id && athletePermissionsIn(state, id).hasFullAccess ? id : null;
}
