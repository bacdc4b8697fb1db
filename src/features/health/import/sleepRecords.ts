import { generateId } from '@/shared/ids';
import { rounded } from '@/shared/rounded';
import type { DailySleep } from '../model/dailySleep';
import type { SleepAnalysis } from '../store/healthStoreTypes';

/** Minutes by which a stored night must differ to be read anew. */
export const SLEEP_HOURS_CHANGE_THRESHOLD_MIN = 6;
export const SLEEP_STAGE_CHANGE_THRESHOLD_MIN = 5;

const baseQuality = (hours: number) => {
  if (hours < 6) return 2;
  return hours >= 7 && hours <= 9 ? 4 : 3.5;
};

/** 1..5, by length, deep sleep and time awake. */
export function calculateSleepQuality(
  night: Pick<SleepAnalysis, 'totalSleepHours' | 'deepSleepMinutes' | 'awakeMinutes'> | null,
): number {
  const hours = night?.totalSleepHours ?? 0;
  if (!night || hours <= 0) return 3;
  let score = baseQuality(hours);
  if (night.deepSleepMinutes) {
    const share = (night.deepSleepMinutes / (hours * 60)) * 100;
    if (share >= 15 && share <= 25) score += 0.5;
    else if (share < 10) score -= 0.5;
  }
  if (night.awakeMinutes !== null) {
    if (night.awakeMinutes <= 15) score += 0.5;
    else if (night.awakeMinutes > 30) score -= 0.5;
  }
  return Math.min(5, Math.max(1, Math.round(score)));
}

const notNegative = (minutes: number | null) => minutes && Math.max(0, minutes);

/** What the health store tells of a night, in the record's fields. */
const sleepFields = (night: SleepAnalysis) => ({
  sleep_hours: rounded(Math.min(24, Math.max(0, night.totalSleepHours)), 100),
  sleep_quality: calculateSleepQuality(night),
  bedtime: night.bedtime,
  wake_time: night.wakeTime,
  deep_sleep_minutes: notNegative(night.deepSleepMinutes),
  rem_sleep_minutes: notNegative(night.remSleepMinutes),
  light_sleep_minutes: notNegative(night.lightSleepMinutes),
  awake_minutes: notNegative(night.awakeMinutes),
});

export function createSleepRecord(
  night: SleepAnalysis,
  athleteId: string,
  userId: string,
): DailySleep {
  if (!night.date || !athleteId || !userId) {
    throw new Error('Missing required fields for sleep record');
  }
  const now = new Date();
  return {
    id: generateId(),
    athlete_id: athleteId,
    user_id: userId,
    date: night.date,
    ...sleepFields(night),
    source: 'health_connect',
    health_source_id: night.sourceId ? `${night.sourceId}::${night.date}` : null,
    timezone: Intl.DateTimeFormat().resolvedOptions().timeZone,
    timezone_offset_minutes: 0 - now.getTimezoneOffset(),
    notes: null,
    synced_at: null,
    is_dirty: true,
    created_at: now.toISOString(),
    updated_at: now.toISOString(),
  };
}

const differs = (a: number | null | undefined, b: number | null | undefined, minutes: number) =>
  a != null && b != null && Math.abs(a - b) > minutes;

export function hasSleepChangedSignificantly(stored: DailySleep, read: DailySleep): boolean {
  const stage = SLEEP_STAGE_CHANGE_THRESHOLD_MIN;
  return (
    differs(stored.sleep_hours * 60, read.sleep_hours * 60, SLEEP_HOURS_CHANGE_THRESHOLD_MIN) ||
    differs(stored.deep_sleep_minutes, read.deep_sleep_minutes, stage) ||
    differs(stored.rem_sleep_minutes, read.rem_sleep_minutes, stage) ||
    differs(stored.awake_minutes, read.awake_minutes, stage)
  );
}
