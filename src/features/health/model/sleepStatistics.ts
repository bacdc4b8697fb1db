import type { DailySleep } from '@/features/health/model/dailySleep';
import { lastNDayKeys } from '@/shared/days';
import { meanOf } from '@/shared/mean';
import { rounded } from '@/shared/rounded';
import type { SleepReading } from './sleepReadings';

export const SLEEP_TARGET_HOURS = 8;

/** In the order in which charts stack them. */
export const SLEEP_STAGE_KEYS = ['deep', 'rem', 'light', 'awake'] as const;
export type SleepStage = (typeof SLEEP_STAGE_KEYS)[number];

/** Awake has a colour of the theme. */
export const sleepStageColors = (awake: string): Record<SleepStage, string> => ({
  deep: '#5E35B1',
  rem: '#7C4DFF',
  light: '#B388FF',
  awake,
});

export interface NightStageMinutes {
  date: string;
  minutes: Record<SleepStage, number>;
  /** Above 0. */
  total: number;
}

/** Null for a night without measured stages: imports note such sleep as light. */
export function nightStages(sleep: SleepReading): NightStageMinutes | null {
  const minutes = {
    deep: sleep.deep_sleep_minutes ?? 0,
    rem: sleep.rem_sleep_minutes ?? 0,
    light: sleep.light_sleep_minutes ?? 0,
    awake: sleep.awake_minutes ?? 0,
  };
  const total = minutes.deep + minutes.rem + minutes.light + minutes.awake;
  return total > minutes.light ? { date: sleep.date, minutes, total } : null;
}

/** Of the last n days up to today. */
export function nightsInWindow(sleeps: readonly DailySleep[], days: number): DailySleep[] {
  const wanted = new Set(lastNDayKeys(days));
  return sleeps.filter(({ date }) => wanted.has(date));
}

/** Oldest first. */
export function stagesInWindow(sleeps: readonly DailySleep[], days: number): NightStageMinutes[] {
  return nightsInWindow(sleeps, days)
    .flatMap((sleep) => nightStages(sleep) ?? [])
    .sort((a, b) => (a.date < b.date ? -1 : 1));
}

/** Whole percent; all nights weigh the same. */
export function averageStageShares(
  nights: readonly NightStageMinutes[],
): Record<SleepStage, number> | null {
  if (nights.length === 0) return null;
  const share = (stage: SleepStage) =>
    rounded(meanOf(nights.map(({ minutes, total }) => (minutes[stage] / total) * 100))!);
  return { deep: share('deep'), rem: share('rem'), light: share('light'), awake: share('awake') };
}

export interface SleepDebtSummary {
  nights: number;
  /** To a quarter of an hour. */
  debtHours: number;
  averageHours: number | null;
  targetHours: number;
}

/** A long night doesn't make up for a short one, and a night that nobody recorded owes nothing. */
export function sleepDebt(
  sleeps: readonly DailySleep[],
  days = 7,
  targetHours = SLEEP_TARGET_HOURS,
): SleepDebtSummary {
  const hours = nightsInWindow(sleeps, days)
    .map(({ sleep_hours }) => sleep_hours)
    .filter(Number.isFinite);
  const debt = hours.reduce((sum, each) => sum + Math.max(0, targetHours - each), 0);
  const average = meanOf(hours);
  return {
    nights: hours.length,
    debtHours: rounded(debt, 4),
    averageHours: average === null ? null : rounded(average, 10),
    targetHours,
  };
}
