import { addDays, parseDate, toDateString } from '@/shared/days';
import { generateId } from '@/shared/ids';
import { isDedicatedCheckIn } from './dailyWellness';
import type { DiaryActivity } from './diaryActivity';
import type { DiaryEntry } from './diaryEntry';

// What a new entry can be copied from. Check-ins are left out: their feelings belong to their day.

function entryOn(athleteId: string, entries: readonly DiaryEntry[], day: string) {
  const isMeant = (entry: DiaryEntry) =>
    entry.athlete_id === athleteId && entry.entry_date === day && !isDedicatedCheckIn(entry);
  return entries.find(isMeant) ?? null;
}

/** Of the day before today, whatever day the form shows. */
export function getYesterdayEntry(
  athleteId: string,
  entries: readonly DiaryEntry[],
  now: Date = new Date(),
): DiaryEntry | null {
  return entryOn(athleteId, entries, toDateString(addDays(now, -1)));
}

/** Of the same weekday one week before. */
export function getLastSameDayEntry(
  athleteId: string,
  entries: readonly DiaryEntry[],
  day: string,
): DiaryEntry | null {
  return entryOn(athleteId, entries, toDateString(addDays(parseDate(day), -7)));
}

const copiedFields = [
  'entry_time',
  'title',
  'content',
  'visibility',
  'mood',
  'energy_level',
  'sleep_quality',
  'sleep_hours',
  'muscle_soreness',
  'stress_level',
  'temperature',
  'humidity',
  'weather',
  'wind_conditions',
  'goals',
] as const satisfies (keyof DiaryEntry)[];

export type EntryCopy = Pick<
  DiaryEntry,
  (typeof copiedFields)[number] | 'entry_type' | 'entry_date' | 'went_well' | 'to_improve'
> & { shooting_session_ids: string[]; activities: DiaryActivity[] };

/** A new entry's first values. What was learnt and what was shot that day stays with it. */
export function copyEntryData(source: DiaryEntry, day: string): EntryCopy {
  const copied = Object.fromEntries(copiedFields.map((field) => [field, source[field]]));
  return {
    ...(copied as Pick<DiaryEntry, (typeof copiedFields)[number]>),
    entry_type: isDedicatedCheckIn(source) ? 'training' : source.entry_type,
    entry_date: day,
    went_well: null,
    to_improve: null,
    shooting_session_ids: [],
    activities: (source.activities ?? []).map(copyActivity),
  };
}

function copyActivity(activity: DiaryActivity, sort_order: number): DiaryActivity {
  const { revision, created_at, updated_at, ...done } = activity;
  return {
    ...done,
    id: generateId(),
    diary_entry_id: '',
    // Two activities of one workout would count as the same.
    health_source_id: null,
    shooting_session_ids: null,
    sort_order,
    synced_at: null,
    is_dirty: true,
  };
}
