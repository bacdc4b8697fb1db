import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { Language } from '@/i18n/languages';
import { writeCsv, writeRows } from '../documents/writeCsv';
import { diaryTexts, nameOf } from './diaryTexts';

/** The beginning of the file. */
export function diaryHeadings(language: Language): string {
  const texts = diaryTexts[language];
  const headings = [
    texts.date,
    texts.time,
    texts.entryType,
    texts.titleField,
    texts.activity,
    texts.durationMinutes,
    texts.distanceKm,
    texts.elevation,
    texts.intensity,
    texts.heartRateAvg,
    texts.heartRateMax,
    texts.calories,
    texts.shotsCount,
    texts.activityNotes,
    texts.content,
    texts.goals,
    texts.wentWell,
    texts.toImprove,
    texts.mood,
    texts.energyLevel,
    texts.sleepQuality,
    texts.sleepHours,
    texts.muscleSoreness,
    texts.stressLevel,
    texts.weather,
    texts.temperature,
    texts.humidity,
    texts.windConditions,
  ];
  return writeCsv([headings], language);
}

/** A row for each activity, and one for an entry without any; the oldest day first. */
export function diaryRows(entries: readonly DiaryEntry[], language: Language): string {
  const rows = [...entries]
    .sort((one, other) => keyOf(one).localeCompare(keyOf(other)))
    .flatMap((entry) => rowsOf(entry, diaryTexts[language]));
  return writeRows(rows, language);
}

const keyOf = ({ entry_date, entry_time }: DiaryEntry) => `${entry_date} ${entry_time ?? ''}`;

function rowsOf(entry: DiaryEntry, texts: (typeof diaryTexts)[Language]): unknown[][] {
  const named = [
    entry.entry_date,
    entry.entry_time?.slice(0, 5),
    nameOf(texts.entryTypes, entry.entry_type),
    entry.title,
  ];
  const rest = [
    entry.content,
    entry.goals,
    entry.went_well,
    entry.to_improve,
    ...[entry.mood, entry.energy_level, entry.sleep_quality, entry.sleep_hours].map(toNumber),
    ...[entry.muscle_soreness, entry.stress_level].map(toNumber),
    nameOf(texts.weatherOptions, entry.weather),
    toNumber(entry.temperature),
    toNumber(entry.humidity),
    nameOf(texts.windOptions, entry.wind_conditions),
  ];
  const activities: Partial<DiaryActivity>[] = entry.activities?.length
    ? entry.activities
    : [{ ...summaryOf(entry) }];
  return activities.map((activity, index) => [
    ...named,
    activity.custom_activity_name || nameOf(texts.activityTypes, activity.activity_type),
    toNumber(activity.duration_minutes),
    toNumber(activity.distance_km),
    toNumber(activity.elevation_gain_m),
    toNumber(activity.intensity),
    toNumber(activity.heart_rate_avg),
    toNumber(activity.heart_rate_max),
    toNumber(activity.calories),
    toNumber(activity.shots_count),
    activity.notes,
    // Once an entry, so that a sleep of eight hours isn't added up to sixteen.
    ...(index === 0 ? rest : []),
  ]);
}

/** What an entry without activities says of itself. */
const summaryOf = (entry: DiaryEntry): Partial<DiaryActivity> => ({
  activity_type: entry.activity_type ?? undefined,
  duration_minutes: entry.duration_minutes,
  distance_km: entry.distance_km,
  heart_rate_avg: entry.heart_rate_avg,
  heart_rate_max: entry.heart_rate_max,
  calories: entry.calories,
});

/** Some rows hold their numbers as texts. */
function toNumber(value: unknown): unknown {
  const isText = typeof value === 'string' && value.trim() !== '';
  return isText && Number.isFinite(Number(value)) ? Number(value) : value;
}
