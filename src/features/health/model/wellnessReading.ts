import {
  resolveDailyWellnessValuesByDate,
  type WellnessValues,
} from '@/features/diary/model/dailyWellness';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { addDays, parseDate, toDateString } from '@/shared/days';
import { meanOf } from '@/shared/mean';

export const READINESS_WELLNESS_FIELDS = [
  'mood',
  'energy_level',
  'muscle_soreness',
  'stress_level',
] as const;
export const WELLNESS_BASELINE_DAYS = 28;
/** An older rating says nothing about today. */
export const WELLNESS_FRESH_DAYS = 3;
export const WELLNESS_MIN_BASELINE_DAYS = 3;

/** How the athlete feels against the weeks before; ratings from 1 to 5, of which 5 is best. */
export interface WellnessReading {
  /** 0 without a day. */
  current: number;
  baseline: number | null;
  /** Also when they are too few for a baseline. */
  baselineDays: number;
  day: string | null;
}

/** The mean of an athlete's ratings; sleep counts for itself. */
export function wellnessComposite(values: Partial<WellnessValues>): number | null {
  return meanOf(
    READINESS_WELLNESS_FIELDS.map((field) => {
      const value = values[field];
      const isBad = field === 'muscle_soreness' || field === 'stress_level';
      return value != null && isBad ? 6 - value : value;
    }),
  );
}

const shiftDay = (day: string, days: number) => toDateString(addDays(parseDate(day), days));

/** The composites lie by their days. */
export function wellnessReadingFromComposites(
  composites: ReadonlyMap<string, number>,
  today: string,
): WellnessReading {
  const isFresh = (day: string) => day <= today && day >= shiftDay(today, 1 - WELLNESS_FRESH_DAYS);
  const day = [...composites.keys()].filter(isFresh).sort().at(-1);
  if (!day) return { current: 0, baseline: null, baselineDays: 0, day: null };
  const firstDay = shiftDay(day, -WELLNESS_BASELINE_DAYS);
  const before = [...composites].flatMap(([each, composite]) =>
    each >= firstDay && each < day ? composite : [],
  );
  return {
    current: composites.get(day)!,
    baseline: before.length >= WELLNESS_MIN_BASELINE_DAYS ? meanOf(before) : null,
    baselineDays: before.length,
    day,
  };
}

export function buildWellnessReading(
  entries: readonly DiaryEntry[],
  day = toDateString(new Date()),
): WellnessReading {
  const composites = new Map<string, number>();
  for (const [date, values] of resolveDailyWellnessValuesByDate(entries)) {
    const composite = wellnessComposite(values);
    if (composite !== null) composites.set(date, composite);
  }
  return wellnessReadingFromComposites(composites, day);
}
