import type { DailySleep } from '@/features/health/model/dailySleep';
import { resolveSleepReadings } from '@/features/health/model/sleepReadings';
import { parseDate } from '@/shared/days';
import { meanOf } from '@/shared/mean';
import {
  getDayIndexInWeek,
  getWeekBoundariesByOffset,
  getWeekNumber,
  isDateInWeek,
  type Week,
} from '@/shared/weeks';
import { type ActivityType, ALL_ACTIVITY_TYPES, type DiaryActivity } from '../model/diaryActivity';
import type { DiaryEntry } from '../model/diaryEntry';
import { isSession } from '../model/isSession';
import { readNumber } from '../model/sumNumbers';

export interface WeekSummary {
  totalDistance: number;
  /** Minutes, like all durations here. */
  totalDuration: number;
  /** Trainings and races. */
  sessionCount: number;
  avgIntensity: number | null;
  /** Minutes, each as often as the effort in them. */
  totalLoad: number;
  avgMood: number | null;
  avgEnergy: number | null;
  avgSleep: number | null;
  avgStress: number | null;
  activityDurations: Record<ActivityType, number>;
  activityDistances: Record<ActivityType, number>;
  /** From the first day of the week to its last. */
  dailyDurations: number[];
}

/** What an activity without an effort counts as. */
const USUAL_EFFORT = 5;

export interface DiaryRecords {
  entries: readonly DiaryEntry[];
  activities: readonly DiaryActivity[];
  /** A check-in doesn't repeat what was measured. */
  nights?: readonly DailySleep[];
}

/** The week so many weeks from this one, with what happened in it; null for an empty one of the past. */
export function weekOfDiary(
  { entries, activities, nights = [] }: DiaryRecords,
  offset: number,
  weekStart: string | undefined,
  now = new Date(),
): Week & { weekNumber: number; summary: WeekSummary | null } {
  const week = getWeekBoundariesByOffset(offset, weekStart, now);
  const isInWeek = (day: string) => isDateInWeek(day, week.startDate, week.endDate);
  const own = {
    entries: entries.filter(({ entry_date }) => isInWeek(entry_date)),
    nights: nights.filter(({ date }) => isInWeek(date)),
    activities,
  };
  const summary = own.entries.length > 0 || offset === 0 ? summarise(own, weekStart) : null;
  return { ...week, weekNumber: getWeekNumber(week.startDate), summary };
}

function summarise(
  { entries, activities: records, nights }: Required<DiaryRecords>,
  weekStart: string | undefined,
): WeekSummary {
  const days = new Map(
    entries.map(({ id, entry_date }) => [id, getDayIndexInWeek(parseDate(entry_date), weekStart)]),
  );
  const activities = new Map<string, { activity: DiaryActivity; day: number }>();
  // An activity's own record says more than the copy in its entry.
  const copies = entries.flatMap(({ id, activities: inside = [] }) =>
    inside.map((activity) => ({ ...activity, diary_entry_id: id })),
  );
  for (const activity of [...records, ...copies]) {
    const day = days.get(activity.diary_entry_id);
    if (day !== undefined && !activities.has(activity.id)) {
      activities.set(activity.id, { activity, day });
    }
  }

  const summary: WeekSummary = {
    totalDistance: 0,
    totalDuration: 0,
    sessionCount: entries.filter(isSession).length,
    avgIntensity: null,
    totalLoad: 0,
    avgMood: average(entries.map(({ mood }) => mood)),
    avgEnergy: average(entries.map(({ energy_level }) => energy_level)),
    avgSleep: average(resolveSleepReadings(nights, entries).map(({ sleep_hours }) => sleep_hours)),
    avgStress: average(entries.map(({ stress_level }) => stress_level)),
    activityDurations: noneOfAll(),
    activityDistances: noneOfAll(),
    dailyDurations: Array.from({ length: 7 }, () => 0),
  };
  const intensities: (number | null | undefined)[] = [];
  for (const { activity, day } of activities.values()) {
    const { activity_type, intensity } = activity;
    const minutes = readNumber(activity.duration_minutes);
    const km = readNumber(activity.distance_km);
    summary.totalDuration += minutes;
    summary.totalDistance += km;
    summary.totalLoad += (intensity || USUAL_EFFORT) * minutes;
    summary.dailyDurations[day]! += minutes;
    intensities.push(intensity);
    // A newer app may know types that this one does not.
    if (activity_type in summary.activityDurations) {
      summary.activityDurations[activity_type] += minutes;
      summary.activityDistances[activity_type] += km;
    }
  }
  return { ...summary, avgIntensity: average(intensities) };
}

const noneOfAll = () =>
  Object.fromEntries(ALL_ACTIVITY_TYPES.map((type) => [type, 0])) as Record<ActivityType, number>;

/** Of those that there are; 0 stands for none. */
function average(values: readonly (number | null | undefined)[]): number | null {
  return meanOf(values.filter(Boolean));
}

export interface ActivityShare {
  type: ActivityType;
  duration: number;
  distance: number;
  /** Percent of the week's. */
  durationShare: number;
  distanceShare: number;
}

const MOST_SHARES = 5;

/** What the week was made of, the longest first. */
export function activityMix(summary: WeekSummary | null): ActivityShare[] {
  if (!summary) return [];
  const { totalDuration, totalDistance, activityDurations, activityDistances } = summary;
  const share = (part: number, whole: number) => (whole > 0 ? (part / whole) * 100 : 0);
  return ALL_ACTIVITY_TYPES.map((type) => ({
    type,
    duration: activityDurations[type],
    distance: activityDistances[type],
    durationShare: share(activityDurations[type], totalDuration),
    distanceShare: share(activityDistances[type], totalDistance),
  }))
    .filter(({ duration, distance }) => duration > 0 || distance > 0)
    .sort((one, other) => other.duration - one.duration)
    .slice(0, MOST_SHARES);
}
