import type { DiaryEntry } from './diaryEntry';

/**
 * How an athlete felt on a day. The day's check-in counts most, an older form of it next, then any other
 * entry. All lists here are of one athlete.
 */

export const WELLNESS_FIELDS = [
  'mood',
  'energy_level',
  'sleep_quality',
  'sleep_hours',
  'muscle_soreness',
  'stress_level',
] as const;

export type WellnessField = (typeof WELLNESS_FIELDS)[number];
export type WellnessValues = Record<WellnessField, number | null>;

type Entries = readonly DiaryEntry[];

export function emptyWellnessValues(): WellnessValues {
  return pickValues(() => null);
}

function pickValues(pick: (field: WellnessField) => number | null): WellnessValues {
  return Object.fromEntries(WELLNESS_FIELDS.map((field) => [field, pick(field)])) as WellnessValues;
}

export function hasWellnessData(entry: DiaryEntry): boolean {
  return WELLNESS_FIELDS.some((field) => entry[field] != null);
}

export function isDedicatedCheckIn(entry: DiaryEntry): boolean {
  return entry.entry_type === 'daily_check_in';
}

/** Check-ins were days of rest without activities once. */
export function isLegacyCheckIn(entry: DiaryEntry): boolean {
  return entry.entry_type === 'rest_day' && !entry.activities?.length;
}

/** 1 counts most; null for an entry that says nothing about how the athlete felt. */
export function wellnessTier(entry: DiaryEntry): 1 | 2 | 3 | null {
  if (!hasWellnessData(entry)) return null;
  if (isDedicatedCheckIn(entry)) return 1;
  return isLegacyCheckIn(entry) ? 2 : 3;
}

const timeOf = (entry: DiaryEntry) => entry.entry_time?.slice(0, 5) ?? '';
const createdAt = (entry: DiaryEntry) => Date.parse(entry.created_at ?? '') || 0;
const compareTexts = (a: string, b: string) => (a < b ? -1 : Number(a > b));

/** The later one first, and always the same of two. */
function compare(a: DiaryEntry, b: DiaryEntry): number {
  return (
    (wellnessTier(a) ?? 99) - (wellnessTier(b) ?? 99) ||
    compareTexts(timeOf(b), timeOf(a)) ||
    createdAt(b) - createdAt(a) ||
    compareTexts(a.id, b.id)
  );
}

/** The entries that tell how the athlete felt, the one that counts most first. */
export function rankDailyWellnessCandidates(ofDay: Entries): DiaryEntry[] {
  return ofDay.filter(hasWellnessData).sort(compare);
}

export function resolveDailyWellnessEntry(ofDay: Entries): DiaryEntry | undefined {
  return rankDailyWellnessCandidates(ofDay)[0];
}

/** The entry from which the day's value of the field comes. */
export function resolveDailyWellnessSource(
  ofDay: Entries,
  field: WellnessField,
): DiaryEntry | undefined {
  return rankDailyWellnessCandidates(ofDay).find((entry) => entry[field] != null);
}

/** Each field by itself: the mood may come from the check-in, the sleep from a training. */
export function resolveDailyWellnessValues(ofDay: Entries): WellnessValues {
  const candidates = rankDailyWellnessCandidates(ofDay);
  return pickValues((field) => candidates.find((entry) => entry[field] != null)?.[field] ?? null);
}

/** The entry that a new check-in of the day is written into; even an empty check-in is one. */
export function findDailyWellnessEntry(ofDay: Entries): DiaryEntry | undefined {
  const [checkIn] = ofDay.filter(isDedicatedCheckIn).sort(compare);
  return checkIn ?? rankDailyWellnessCandidates(ofDay).find(isLegacyCheckIn);
}

function byDate<Result>(entries: Entries, resolve: (ofDay: Entries) => Result | undefined) {
  const days = new Map<string, DiaryEntry[]>();
  for (const entry of entries) {
    const ofDay = days.get(entry.entry_date);
    if (ofDay) ofDay.push(entry);
    else days.set(entry.entry_date, [entry]);
  }
  const results = new Map<string, Result>();
  for (const [day, ofDay] of days) {
    const result = resolve(ofDay);
    if (result !== undefined) results.set(day, result);
  }
  return results;
}

// The same for many days: a day that tells nothing is left out.

export const resolveDailyWellnessByDate = (entries: Entries) =>
  byDate(entries, resolveDailyWellnessEntry);

export const resolveDailyWellnessValuesByDate = (entries: Entries) =>
  byDate(entries.filter(hasWellnessData), resolveDailyWellnessValues);

export const resolveDailyWellnessSourceByDate = (entries: Entries, field: WellnessField) =>
  byDate(entries, (ofDay) => resolveDailyWellnessSource(ofDay, field));
