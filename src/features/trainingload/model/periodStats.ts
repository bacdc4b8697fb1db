import { resolveDailyWellnessValuesByDate } from '@/features/diary/model/dailyWellness';
import {
  type ActivityType,
  ALL_ACTIVITY_TYPES,
  type DiaryActivity,
} from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { isSession } from '@/features/diary/model/isSession';
import { readNumber, sumNumbers } from '@/features/diary/model/sumNumbers';
import type { DailySleep } from '@/features/health/model/dailySleep';
import type {
  FitnessAggregate,
  FitnessMetric,
  MetricType,
} from '@/features/health/model/fitnessMetric';
import { metricDay } from '@/features/health/model/metricDay';
import { meanOf } from '@/shared/mean';
import {
  addEfforts,
  addZones,
  byZone,
  type Effort,
  effortOf,
  noEffort,
  noZones,
  paceOf,
  type ZoneTotals,
} from './effort';
import { isZone, rpeToZone, type Zone } from './heartRateZones';
import { calculateActivityTss, isDryFiring } from './trainingStress';

/** Everything of one athlete; the activities are those of the entries. */
export interface StatsInput {
  entries: readonly DiaryEntry[];
  activities: readonly DiaryActivity[];
  dailySleeps?: readonly DailySleep[];
  /** Of a day's values the last one in the list stands. */
  fitnessMetrics?: readonly FitnessMetric[];
  fitnessAggregates?: readonly FitnessAggregate[];
  hrThresholdBpm?: number | null;
  /** Empty for all. It narrows the activities, not the entries. */
  activityTypeFilter?: readonly ActivityType[];
}

interface ActivityTotals {
  duration: number;
  distance: number;
  count: number;
  intensitySum: number;
  intensityCount: number;
}

interface TrainingDay {
  date: string;
  distance: number;
  duration: number;
  elevationGain: number;
  load: number;
  zones: ZoneTotals;
}

interface WellnessDay {
  date: string;
  mood: number | null;
  energy: number | null;
}

interface ConditionsDay {
  date: string;
  /** Degrees Celsius. */
  temperature: number | null;
  /** Percent. */
  humidity: number | null;
}

interface HealthDay {
  date: string;
  sleepHours: number | null;
  hrv: number | null;
  restingHR: number | null;
  vo2max: number | null;
  weight: number | null;
}

interface ZoneShares {
  byDistance: Record<Zone, number>;
  byDuration: Record<Zone, number>;
  percentagesByDistance: Record<Zone, number>;
  percentagesByDuration: Record<Zone, number>;
  /** Minutes for a kilometre. */
  paces: Record<Zone, number | null>;
  hasDistanceData: boolean;
  hasDurationData: boolean;
}

/** Kilometres, minutes and metres climbed; nothing is rounded, and all lists begin with the oldest. */
export interface PeriodStats {
  /** Those that all of this counts. */
  activities: readonly DiaryActivity[];
  totalDistance: number;
  totalDuration: number;
  totalElevationGain: number;
  /** Entries of trainings and races. */
  sessionCount: number;
  avgIntensity: number | null;
  /** Minutes for a kilometre. */
  avgPace: number | null;
  activityBreakdown: Record<ActivityType, ActivityTotals>;
  /** Days with an activity. */
  dailyData: TrainingDay[];
  wellnessData: WellnessDay[];
  conditionsData: ConditionsDay[];
  totalShots: number;
  liveShots: number;
  dryShots: number;
  dryFiringSessions: number;
  liveFiringSessions: number;
  /** One for each activity with shots. */
  shootingData: { date: string; shots: number; isDryFiring: boolean }[];
  healthData: HealthDay[];
  zoneDistribution: ZoneShares;
}

/** From the first day to the last one, both included. */
export function computePeriodStats(input: StatsInput, from: string, to: string): PeriodStats {
  const isInPeriod = (day: string) => from <= day && day <= to;
  const entries = input.entries.filter(({ entry_date }) => isInPeriod(entry_date));
  const days = new Map(entries.map(({ id, entry_date }) => [id, entry_date]));
  const types = input.activityTypeFilter ?? [];
  const activities = input.activities.flatMap((activity) => {
    const date = days.get(activity.diary_entry_id);
    const isWanted = types.length === 0 || types.includes(activity.activity_type);
    return date && isWanted ? { ...activity, date } : [];
  });
  const total = activities.map(effortOf).reduce(addEfforts, noEffort);
  return {
    activities,
    totalDistance: total.distance,
    totalDuration: total.duration,
    totalElevationGain: sumNumbers(activities.map((each) => each.elevation_gain_m)),
    sessionCount: entries.filter(isSession).length,
    avgIntensity: meanOf(activities.map(({ intensity }) => intensity)),
    avgPace: paceOf(total),
    activityBreakdown: breakdownOf(activities),
    dailyData: trainingDays(activities, input.hrThresholdBpm ?? null),
    wellnessData: wellnessDays(entries),
    conditionsData: conditionsDays(entries),
    ...shootingFigures(activities),
    healthData: healthDays(input, isInPeriod),
    zoneDistribution: zoneShares(activities),
  };
}

type DatedActivity = DiaryActivity & { date: string };

const byDate = (a: { date: string }, b: { date: string }) =>
  a.date < b.date ? -1 : Number(a.date > b.date);

function breakdownOf(activities: readonly DiaryActivity[]): PeriodStats['activityBreakdown'] {
  const totals = Object.fromEntries(
    ALL_ACTIVITY_TYPES.map((type) => [
      type,
      { duration: 0, distance: 0, count: 0, intensitySum: 0, intensityCount: 0 },
    ]),
  ) as PeriodStats['activityBreakdown'];
  for (const activity of activities) {
    const ofType = totals[activity.activity_type] ?? totals.other;
    ofType.duration += readNumber(activity.duration_minutes);
    ofType.distance += readNumber(activity.distance_km);
    ofType.count++;
    if (activity.intensity == null) continue;
    ofType.intensitySum += readNumber(activity.intensity);
    ofType.intensityCount++;
  }
  return totals;
}

/** The splits, else the whole activity in the zone of its effort. A zone may be one that nobody knows. */
function effortsInZones(activity: DiaryActivity): { zone: number; effort: Effort }[] {
  if (activity.zone_splits?.length) {
    return activity.zone_splits.map((split) => ({ zone: split.zone, effort: effortOf(split) }));
  }
  const rpe = readNumber(activity.intensity);
  return rpe >= 1 && rpe <= 10 ? [{ zone: rpeToZone(rpe), effort: effortOf(activity) }] : [];
}

function zonesOf(activities: readonly DiaryActivity[]): ZoneTotals {
  const totals = { ...noZones };
  for (const { zone, effort } of activities.flatMap(effortsInZones)) {
    if (isZone(zone)) totals[zone] = addEfforts(totals[zone], effort);
  }
  return totals;
}

function trainingDays(
  activities: readonly DatedActivity[],
  thresholdHr: number | null,
): TrainingDay[] {
  const days = new Map<string, TrainingDay>();
  for (const activity of activities) {
    const { date } = activity;
    const { distance, duration } = effortOf(activity);
    const day = days.get(date);
    days.set(date, {
      date,
      distance: (day?.distance ?? 0) + distance,
      duration: (day?.duration ?? 0) + duration,
      elevationGain: (day?.elevationGain ?? 0) + readNumber(activity.elevation_gain_m),
      load: (day?.load ?? 0) + calculateActivityTss(activity, thresholdHr),
      zones: addZones(day?.zones ?? noZones, zonesOf([activity])),
    });
  }
  return [...days.values()].sort(byDate);
}

function wellnessDays(entries: readonly DiaryEntry[]): WellnessDay[] {
  return [...resolveDailyWellnessValuesByDate(entries)]
    .map(([date, { mood, energy_level }]) => ({ date, mood, energy: energy_level }))
    .filter(({ mood, energy }) => mood !== null || energy !== null)
    .sort(byDate);
}

function conditionsDays(entries: readonly DiaryEntry[]): ConditionsDay[] {
  const days = new Map<string, DiaryEntry[]>();
  for (const entry of entries) {
    days.set(entry.entry_date, [...(days.get(entry.entry_date) ?? []), entry]);
  }
  return [...days]
    .map(([date, ofDay]) => ({
      date,
      temperature: meanOf(ofDay.map(({ temperature }) => temperature)),
      humidity: meanOf(ofDay.map(({ humidity }) => humidity)),
    }))
    .filter(({ temperature, humidity }) => temperature !== null || humidity !== null)
    .sort(byDate);
}

function shootingFigures(activities: readonly DatedActivity[]) {
  const shootings = activities
    .filter(({ activity_type }) => activity_type === 'shooting')
    .map((activity) => ({
      date: activity.date,
      shots: readNumber(activity.shots_count),
      isDryFiring: isDryFiring(activity),
    }));
  const dry = shootings.filter((shooting) => shooting.isDryFiring);
  const live = shootings.filter((shooting) => !shooting.isDryFiring);
  const shotsOf = (list: typeof shootings) => sumNumbers(list.map(({ shots }) => shots));
  return {
    totalShots: shotsOf(shootings),
    liveShots: shotsOf(live),
    dryShots: shotsOf(dry),
    dryFiringSessions: dry.length,
    liveFiringSessions: live.length,
    shootingData: shootings.filter(({ shots }) => shots > 0).sort(byDate),
  };
}

const healthFields: { [type in MetricType]?: 'hrv' | 'restingHR' | 'vo2max' | 'weight' } = {
  hrv: 'hrv',
  resting_hr: 'restingHR',
  vo2max: 'vo2max',
  weight: 'weight',
};

function healthDays(
  { dailySleeps = [], fitnessMetrics = [], fitnessAggregates = [] }: StatsInput,
  isInPeriod: (day: string) => boolean,
): HealthDay[] {
  const days = new Map<string, HealthDay>();
  const set = (date: string | null, values: Partial<HealthDay>) => {
    if (!date || !isInPeriod(date)) return;
    const none = { sleepHours: null, hrv: null, restingHR: null, vo2max: null, weight: null };
    days.set(date, { date, ...none, ...days.get(date), ...values });
  };
  const setMetric = (date: string | null, type: MetricType, value: number) => {
    const field = healthFields[type];
    set(date, field ? { [field]: value } : {});
  };
  for (const { date, sleep_hours } of dailySleeps) set(date, { sleepHours: sleep_hours });
  // Dated as the server dates its means, which replace the single values of their day.
  for (const metric of fitnessMetrics) {
    setMetric(metricDay(metric), metric.metric_type, metric.value);
  }
  for (const { date, metric_type, avg_value } of fitnessAggregates) {
    setMetric(date, metric_type, avg_value);
  }
  return [...days.values()].sort(byDate);
}

function zoneShares(activities: readonly DiaryActivity[]): ZoneShares {
  const zones = zonesOf(activities);
  // Time in a zone that nobody knows is a part of the whole, too.
  const whole = activities
    .flatMap(effortsInZones)
    .reduce((sum, { effort }) => addEfforts(sum, effort), noEffort);
  const share = (field: 'distance' | 'duration') =>
    byZone((zone) => (whole[field] > 0 ? (zones[zone][field] / whole[field]) * 100 : 0));
  return {
    byDistance: byZone((zone) => zones[zone].distance),
    byDuration: byZone((zone) => zones[zone].duration),
    percentagesByDistance: share('distance'),
    percentagesByDuration: share('duration'),
    paces: byZone((zone) => paceOf(zones[zone])),
    hasDistanceData: whole.distance > 0,
    hasDurationData: whole.duration > 0,
  };
}
