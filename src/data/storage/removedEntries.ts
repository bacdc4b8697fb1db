import type { EventAthlete } from '@/features/events/model/eventAthlete';
import type { Draft } from './draft';
import { STORAGE_KEYS } from './keys';

/** More than anybody enters again. */
const MAX_REMOVED_ENTRIES = 300;

type Place = Pick<EventAthlete, 'event_id' | 'athlete_id'>;

const isAt =
  ({ event_id, athlete_id }: Place) =>
  (other: Place) =>
    other.event_id === event_id && other.athlete_id === athlete_id;

const readRemoved = (draft: Draft) =>
  draft.get<readonly EventAthlete[]>(STORAGE_KEYS.REMOVED_ENTRIES, []);

/** Whoever took these off the start list, here or elsewhere: it may have been a mistake. */
export async function noteRemovedEntries(
  draft: Draft,
  entries: readonly EventAthlete[],
): Promise<void> {
  if (entries.length === 0) return;
  const others = (await readRemoved(draft)).filter((known) => !entries.some(isAt(known)));
  draft.set(STORAGE_KEYS.REMOVED_ENTRIES, [...others, ...entries].slice(-MAX_REMOVED_ENTRIES));
}

export async function findRemovedEntry(
  draft: Draft,
  place: Place,
): Promise<EventAthlete | undefined> {
  return (await readRemoved(draft)).find(isAt(place));
}
