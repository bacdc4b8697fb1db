import { rowsBy } from '@/data/rows';
import { changedFields } from '@/data/storage/recordEdit';
import type { AppState } from '@/data/store/useStore';
import { usualVisibility } from '@/features/account/model/user';
import {
  emptyWellnessValues,
  findDailyWellnessEntry,
  WELLNESS_FIELDS,
  type WellnessField,
  type WellnessValues,
} from '@/features/diary/model/dailyWellness';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { rounded } from '@/shared/rounded';
import type { DailySleep } from '../model/dailySleep';
import { normalizeHealthSharingSettings, sharesKind } from '../model/healthSharing';

/** Others may read the check-in, today or one day, but not the nights: nothing that was measured may stand in it. */
export function keepsNightsFromReaders(
  { athletes, user }: Pick<AppState, 'athletes' | 'user'>,
  athleteId: string,
  checkIn: DiaryEntry | undefined,
): boolean {
  const athlete = rowsBy(athletes, 'id', athleteId)[0];
  const visibility = checkIn ? checkIn.visibility : usualVisibility(user);
  const flags = normalizeHealthSharingSettings(athlete?.health_sharing_settings);
  return visibility !== 'private' && !sharesKind(flags, 'sleep');
}

/** The entry that holds the athlete's check-in of the day. */
export const checkInOf = (
  entries: readonly DiaryEntry[],
  athleteId: string,
  day: string,
): DiaryEntry | undefined =>
  findDailyWellnessEntry(
    rowsBy(entries, 'athlete_id', athleteId).filter(({ entry_date }) => entry_date === day),
  );

const MOST_HOURS = 24;

/** To half hours, within a day. */
export const toSleepHours = (hours: number) => Math.min(MOST_HOURS, Math.max(0, rounded(hours, 2)));

/** What the check-in says, and for the night what was measured. */
export function shownWellness(
  checkIn: DiaryEntry | undefined,
  night: DailySleep | undefined,
): WellnessValues {
  const values = emptyWellnessValues();
  for (const field of WELLNESS_FIELDS) values[field] = checkIn?.[field] ?? null;
  values.sleep_quality ??= night?.sleep_quality ?? null;
  if (night) values.sleep_hours ??= toSleepHours(night.sleep_hours);
  return values;
}

/** Without what the night alone says: nobody has changed it since the form was filled in. */
export function withoutMeasured(
  values: WellnessValues,
  preset: WellnessValues,
  checkIn: DiaryEntry | undefined,
  night: DailySleep | undefined,
): WellnessValues {
  if (night?.source === 'manual') return values;
  const measured = shownWellness(undefined, night);
  const isMeasured = (field: WellnessField) =>
    checkIn?.[field] == null &&
    values[field] === preset[field] &&
    values[field] === measured[field];
  const told = { ...values };
  for (const field of WELLNESS_FIELDS) if (isMeasured(field)) told[field] = null;
  return told;
}

/** Everything else in the entry stays. */
export const changesOf = (values: Partial<WellnessValues>, entry: DiaryEntry) =>
  changedFields<Partial<DiaryEntry>>({ entry_type: 'daily_check_in', ...values }, entry);

/** For a check-in that came from elsewhere meanwhile: only what the user chose, and what it lacks. */
export function ownAnswers(
  values: WellnessValues,
  preset: WellnessValues,
  other: DiaryEntry,
): Partial<WellnessValues> {
  const own = WELLNESS_FIELDS.filter(
    (field) => values[field] !== null && (values[field] !== preset[field] || other[field] == null),
  );
  return Object.fromEntries(own.map((field) => [field, values[field]]));
}
