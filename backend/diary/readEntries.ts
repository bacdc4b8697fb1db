import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { Sight } from '../sync/readAsUser';
import { pagesOfRecords, readRecords } from '../sync/readRecords';

type Reader = Pick<Sight, 'transaction' | 'access'>;

interface Wanted {
  athleteIds?: string[];
  /** The first and the last day. */
  from?: string;
  to?: string;
}

/** Each with its activities, in order. */
export async function readEntries(reader: Reader, wanted: Wanted): Promise<DiaryEntry[]> {
  const entries = await readRecords<DiaryEntry>(reader, { type: 'diary_entry', ...wanted });
  return withActivities(
    entries,
    await readRecords<DiaryActivity>(reader, { type: 'diary_activity', ...wanted }),
  );
}

/** In the order of the ids. */
export async function readEntriesById(
  reader: Reader,
  ids: readonly string[],
): Promise<DiaryEntry[]> {
  const found = await readRecords<DiaryEntry>(reader, { type: 'diary_entry', ids });
  const known = new Map(found.map((entry) => [entry.id, entry]));
  const entries = ids.flatMap((id) => known.get(id) ?? []);
  const parentIds = entries.map(({ id }) => id);
  return withActivities(
    entries,
    await readRecords<DiaryActivity>(reader, { type: 'diary_activity', parentIds }),
  );
}

/** Null when the user doesn't see it. */
export async function readEntry(reader: Reader, id: string): Promise<DiaryEntry | null> {
  return (await readEntriesById(reader, [id]))[0] ?? null;
}

/**
 * The ids of the entries in pages for `readEntriesById`. With a cursor, those that a synchronisation would bring:
 * entries that changed, themselves or by one of their activities, and those that came into the user's sight.
 */
export async function pagesOfEntries(
  sight: Sight,
  { athleteIds, from, to }: Wanted,
  cursor?: string,
): Promise<string[][]> {
  const { transaction, access, views, clock } = sight;
  const type = 'diary_entry';
  // A later one comes from a database that was lost, and nobody knows what the device missed.
  if (!cursor || cursor > clock.time) return pagesOfRecords(sight, { type, athleteIds, from, to });
  let rows = transaction
    .selectFrom('records')
    .innerJoin('views', 'views.scope', 'records.scope')
    .select(['records.type', 'records.id', 'records.parent_id'])
    .where('views.user_id', '=', access.userId)
    .where('views.gone_at', 'is', null)
    .where('records.type', 'in', ['diary_entry', 'diary_activity']);
  if (athleteIds) rows = rows.where('records.athlete_id', 'in', athleteIds);
  // One query for both would read everything in sight.
  const changed = await rows.where('records.changed_at', '>', cursor).execute();
  if (views.some(({ since }) => since > cursor)) {
    changed.push(...(await rows.where('views.since', '>', cursor).execute()));
  }
  const ids = new Set(changed.map((row) => (row.type === type ? row.id : row.parent_id!)));
  return pagesOfRecords(sight, { type, ids, from, to });
}

function withActivities(
  entries: readonly DiaryEntry[],
  activities: readonly DiaryActivity[],
): DiaryEntry[] {
  const byEntry = Map.groupBy(activities, (activity) => activity.diary_entry_id);
  const inOrder = (a: DiaryActivity, b: DiaryActivity) => (a.sort_order ?? 0) - (b.sort_order ?? 0);
  return entries.map((entry) => ({
    ...entry,
    activities: (byEntry.get(entry.id) ?? []).sort(inOrder),
  }));
}
