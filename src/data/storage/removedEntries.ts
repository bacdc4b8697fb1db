import type { EventAthlete } from '@/features/events/model/eventAthlete';
import { rowsBy } from '../rows';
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

/**
 * Whoever took these off the start list, here or elsewhere: it may have been a mistake. Of an event that the user
 * doesn't see any more nothing is kept.
 */
export async function noteRemovedEntries(
  draft: Draft,
  entries: readonly EventAthlete[],
): Promise<void> {
  const known = await readRemoved(draft);
  if (known.length + entries.length === 0) return;
  const events = await draft.rows('events');
  const others = known.filter((entry) => !entries.some(isAt(entry)));
  const kept = [...others, ...entries].filter(
    ({ event_id }) => rowsBy(events, 'id', event_id).length > 0,
  );
  if (entries.length === 0 && kept.length === known.length) return;
  draft.set(STORAGE_KEYS.REMOVED_ENTRIES, kept.slice(-MAX_REMOVED_ENTRIES));
}

export async function findRemovedEntry(
  draft: Draft,
  place: Place,
): Promise<EventAthlete | undefined> {
  return (await readRemoved(draft)).find(isAt(place));
}
