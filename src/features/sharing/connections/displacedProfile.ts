import { rowsBy } from '@/data/rows';
import { recordCollections } from '@/data/storage/collections';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import { ownConnection } from '@/features/athletes/ownConnection';

interface OfAthlete {
  id: string;
  athlete_id?: string;
}

/**
 * The name of the user's own profile, if a first connection will take its place on the home screen. Nobody misses the
 * one from the set-up while it is empty.
 */
export function displacedProfile(): string | undefined {
  const state = useStore.getState();
  const [athlete] = rowsBy(state.athletes, 'id', state.user?.my_athlete_id);
  if (!athlete || ownConnection(state)) return undefined;
  const lists = state as unknown as Record<string, readonly OfAthlete[] | undefined>;
  const isUsed = recordCollections.some(
    (name) => rowsBy(lists[name] ?? [], 'athlete_id', athlete.id).length > 0,
  );
  return isUsed ? athleteName(athlete) : undefined;
}
