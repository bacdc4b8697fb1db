import { findDailyWellnessEntry } from '@/features/diary/model/dailyWellness';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { DailySleep } from '@/features/health/model/dailySleep';
import { rounded } from '@/shared/rounded';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { readEntriesById } from './readEntries';

/**
 * One athlete's entries. The check-ins, which don't repeat what was measured, also tell of the nights that
 * the reader may see.
 */
export async function readWithNights(
  reader: Pick<Sight, 'transaction' | 'access'>,
  ids: readonly string[],
): Promise<DiaryEntry[]> {
  const entries = await readEntriesById(reader, ids);
  const days = Map.groupBy(entries, ({ entry_date }) => entry_date);
  const checkIns = new Set([...days.values()].map(findDailyWellnessEntry));
  const inOrder = [...days.keys()].sort();
  const nights = await readRecords<DailySleep>(reader, {
    type: 'daily_sleep',
    athleteIds: new Set(entries.map(({ athlete_id }) => athlete_id)),
    from: inOrder[0],
    to: inOrder.at(-1),
  });
  const nightOf = new Map(nights.map((night) => [night.date, night]));
  return entries.map((entry) => {
    const night = checkIns.has(entry) && nightOf.get(entry.entry_date);
    if (!night) return entry;
    return {
      ...entry,
      sleep_hours: entry.sleep_hours ?? rounded(night.sleep_hours, 10),
      sleep_quality: entry.sleep_quality ?? night.sleep_quality,
    };
  });
}
