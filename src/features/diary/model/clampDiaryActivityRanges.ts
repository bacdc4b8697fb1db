import type { DiaryActivity, ZoneSplit } from './diaryActivity';

const MAX_KILOMETRES = 1000;
const MAX_MINUTES = 1440;
/** The most that forms take. */
export const MAX_ELEVATION_GAIN_M = 9999;

/** The nearest value that can be; null for what is no number. Some servers send numbers as texts. */
const between = (min: number, max: number) => (value: unknown) => {
  const number = Number.parseFloat(String(value));
  return Number.isNaN(number) ? null : Math.min(max, Math.max(min, number));
};

const whole = (max: number) => {
  const within = between(0, max);
  return (value: unknown) => {
    const number = within(value);
    return number === null ? null : Math.round(number);
  };
};

const ranges = {
  intensity: between(1, 10),
  distance_km: between(0, MAX_KILOMETRES),
  duration_minutes: between(0, MAX_MINUTES),
  heart_rate_avg: whole(250),
  heart_rate_max: whole(250),
  calories: whole(100_000),
  shots_count: whole(100_000),
};

/** The activity with its numbers brought into the ranges in which they can be. */
export function clampDiaryActivityRanges(activity: DiaryActivity): DiaryActivity {
  const clamped = { ...activity };
  for (const field of Object.keys(ranges) as (keyof typeof ranges)[]) {
    if (field === 'shots_count' && activity[field] == null) continue;
    clamped[field] = ranges[field](activity[field]);
  }
  if (activity.zone_splits) clamped.zone_splits = activity.zone_splits.map(clampSplit);
  return clamped;
}

function clampSplit(split: ZoneSplit): ZoneSplit {
  const clamped = { ...split };
  for (const field of ['duration_minutes', 'distance_km'] as const) {
    if (split[field] == null) continue;
    const value = ranges[field](split[field]);
    if (value === null) delete clamped[field];
    else clamped[field] = value;
  }
  return clamped;
}
