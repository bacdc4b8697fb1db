import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';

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
  return withActivities(reader, entries, wanted);
}

/** Null when the user doesn't see it. */
export async function readEntry(reader: Reader, id: string): Promise<DiaryEntry | null> {
  const entries = await readRecords<DiaryEntry>(reader, { type: 'diary_entry', ids: [id] });
  const [entry] = entries;
  if (!entry) return null;
  const { athlete_id, entry_date: day } = entry;
  const ofDay = { athleteIds: [athlete_id], from: day, to: day };
  return (await withActivities(reader, entries, ofDay))[0]!;
}

async function withActivities(
  reader: Reader,
  entries: readonly DiaryEntry[],
  wanted: Wanted,
): Promise<DiaryEntry[]> {
  const activities = Map.groupBy(
    await readRecords<DiaryActivity>(reader, { type: 'diary_activity', ...wanted }),
    (activity) => activity.diary_entry_id,
  );
  const inOrder = (a: DiaryActivity, b: DiaryActivity) => (a.sort_order ?? 0) - (b.sort_order ?? 0);
  return entries.map((entry) => ({
    ...entry,
    activities: (activities.get(entry.id) ?? []).sort(inOrder),
  }));
}
