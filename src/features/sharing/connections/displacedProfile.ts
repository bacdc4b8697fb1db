import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import { ownConnection } from '@/features/athletes/ownConnection';

/** The name of the user's own profile, if a first connection will take its place on the home screen. */
export function displacedProfile(): string | undefined {
  const state = useStore.getState();
  const [athlete] = rowsBy(state.athletes, 'id', state.user?.my_athlete_id);
  return athlete && !ownConnection(state) ? athleteName(athlete) : undefined;
}
