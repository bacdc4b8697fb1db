import type { Draft } from '@/data/storage/draft';
import { appendRecord, now, patchRecord } from '@/data/storage/recordChanges';
import { RecordGone } from '@/data/storage/recordEdit';
import { findRemovedEntry } from '@/data/storage/removedEntries';
import { storage } from '@/data/storage/storage';
import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';
import { generateId } from '@/shared/ids';
import { orTell } from '@/ui/orTell';
import type { Event } from './model/event';
import type { EventAthlete } from './model/eventAthlete';

/** What is noted of an athlete at an event. */
export type EntryDetails = Partial<
  Pick<
    EventAthlete,
    'bib_number' | 'start_time' | 'finish_time_ms' | 'rank' | 'is_finished' | 'notes'
  >
>;

/** With its entries; of a shared event only the share ends. */
export async function askToDeleteEvent({ id, name, is_shared }: Event): Promise<void> {
  const { t } = i18n;
  const isSure = await confirm({
    about: name,
    ...(is_shared
      ? {
          title: t('share.removeFromAccount'),
          message: t('share.detachConfirm', { type: t('share.event') }),
          confirmText: t('common.remove'),
        }
      : {
          title: t('events.deleteEvent'),
          message: t('events.deleteConfirm'),
          confirmText: t('common.delete'),
        }),
    isDestructive: true,
  });
  if (!isSure) return;
  await orTell('[CalendarScreen] Delete error:', 'common.deleteFailed', () =>
    storage.deleteEvent(id),
  );
}

/** Enters the athlete; one who is there already keeps the entry, which takes the details. */
export async function enterAthlete(
  draft: Draft,
  { event_id, athlete_id }: Pick<EventAthlete, 'event_id' | 'athlete_id'>,
  details: EntryDetails = {},
): Promise<void> {
  const entry = await findEntry(draft, { event_id, athlete_id });
  if (entry) return patchEntry(draft, entry, details);
  const created_at = now();
  await appendRecord(draft, 'eventAthletes', {
    bib_number: null,
    notes: null,
    ...(await detailsBefore(draft, { event_id, athlete_id })),
    ...details,
    id: generateId(),
    event_id,
    athlete_id,
    // Another device may import a newer list: the server tells them apart by this.
    created_at,
    updated_at: created_at,
    is_dirty: true,
    synced_at: null,
  });
}

/** What was noted of an athlete who was taken off the list and comes back, unless somebody else starts as that by now. */
async function detailsBefore(
  draft: Draft,
  place: Pick<EventAthlete, 'event_id' | 'athlete_id'>,
): Promise<EntryDetails> {
  const removed = await findRemovedEntry(draft, place);
  if (!removed) return {};
  const { bib_number, start_time, finish_time_ms, rank, is_finished, notes } = removed;
  const isTaken =
    Boolean(bib_number) &&
    (await draft.rows('eventAthletes')).some(
      (other) => other.event_id === place.event_id && other.bib_number === bib_number,
    );
  const start = isTaken ? {} : { bib_number, start_time };
  return { ...start, finish_time_ms, rank, is_finished, notes };
}

/**
 * Changes an entry that the user saw like this. Two devices may have entered the athlete, and the
 * server keeps one of the two: the other one takes the edit. Throws `RecordGone` without any.
 */
export function changeEntry(shown: EventAthlete, changes: EntryDetails): Promise<void> {
  return storage.change((draft) => changeEntryIn(draft, shown, changes));
}

/** The same as part of a larger step. */
export async function changeEntryIn(
  draft: Draft,
  shown: EventAthlete,
  changes: EntryDetails,
): Promise<void> {
  const entry = await findEntry(draft, shown);
  if (!entry) throw new RecordGone();
  const details = { ...finishBy(changes, entry), ...changes };
  await patchEntry(draft, entry, details, entry.id === shown.id ? shown : undefined);
}

/** Whoever gets a time has finished. One that was noted for somebody else, and is cleared, takes that back. */
function finishBy({ finish_time_ms }: EntryDetails, before: EventAthlete): EntryDetails {
  if (finish_time_ms != null) return before.is_finished ? {} : { is_finished: true };
  const isCleared = finish_time_ms === null && before.finish_time_ms != null;
  return isCleared && before.is_finished ? { is_finished: false } : {};
}

async function findEntry(
  draft: Draft,
  { id, event_id, athlete_id }: Pick<EventAthlete, 'event_id' | 'athlete_id'> & { id?: string },
): Promise<EventAthlete | undefined> {
  const entries = (await draft.rows('eventAthletes')).filter(
    (entry) => entry.event_id === event_id && entry.athlete_id === athlete_id,
  );
  return entries.find((entry) => entry.id === id) ?? entries[0];
}

async function patchEntry(
  draft: Draft,
  entry: EventAthlete,
  details: EntryDetails,
  shown?: EventAthlete,
): Promise<void> {
  if (Object.keys(details).length === 0) return;
  await patchRecord(draft, 'eventAthletes', entry.id, details, { shown, updatedAt: now });
}
