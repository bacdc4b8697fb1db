/*
 * Turns the stats of two periods into points that a chart can draw side by side. Each period
 * becomes one point a day, with running totals in cumulative mode; the days are then gathered into
 * buckets, and today may follow as a point of its own. Gaps in health values are filled before the
 * bucketing in cumulative mode and after it in daily mode. Bounds and flags come last, as they are
 * read from the finished points.
 */
import { addDays, daysBetween, lastNDayKeys, parseDate } from '@/shared/days';
import { meanOf } from '@/shared/mean';
import { addZones, noZones, paceOf, type ZoneTotals } from './effort';
import { ZONES } from './heartRateZones';
import type { PeriodStats } from './periodStats';
import type { StatsDateRange } from './statsPeriod';

// Two periods along one axis: the first day of each at the same place.

/** "cumulative" adds up from the first day of the period. */
export type StatsChartMode = 'cumulative' | 'daily';

/**
 * These three lists decide how a field is treated: summed fields are added up, by day or by
 * bucket.
 */
const summedFields = ['distance', 'duration', 'elevationGain', 'sessions', 'load'] as const;
/**
 * Rated fields are averaged over the days that have a value, and in daily mode a gap between
 * points stays a gap.
 */
const ratedFields = ['mood', 'energy', 'temperature', 'humidity'] as const;
/**
 * Health fields are averaged within a daily bucket, but a gap takes the latest earlier value. In
 * cumulative mode they are carried along, with no mean.
 */
const healthFields = ['sleepHours', 'hrv', 'restingHR', 'vo2max', 'weight'] as const;

type SummedField = (typeof summedFields)[number];
type MeasuredField = (typeof ratedFields)[number] | (typeof healthFields)[number];

/** A day, or a bucket of days. `sessions` counts the days with an activity. */
export type StatsPoint = Record<SummedField, number> &
  Record<MeasuredField, number | null> & {
    zones: ZoneTotals;
    /**
     * In a bucket this is the first day in daily mode and the last in cumulative mode; dateFrom
     * and dateTo mean the same in both.
     */
    date: string;
    dateFrom: string;
    dateTo: string;
  };

export interface StatsChartSeries {
  current: StatsPoint[];
  /** As many points as the current one has. */
  previous: StatsPoint[];
  /** The day of the month on which the point begins. */
  labels: string[];

  maxDistance: number;
  maxDuration: number;
  maxLoad: number;
  maxElevationGain: number;
  /**
   * Mood, energy and humidity have fixed tops of 5, 5 and 100, whatever the data.
   */
  maxMood: number;
  maxEnergy: number;
  minTemperature: number;
  maxTemperature: number;
  maxHumidity: number;
  maxSleepHours: number;
  maxHRV: number;
  minRestingHR: number;
  maxRestingHR: number;
  minVO2max: number;
  maxVO2max: number;
  minWeight: number;
  maxWeight: number;

  /** Zones are drawn for the current period only; paces are minutes for a kilometre. */
  maxZoneDuration: number;
  maxZoneDistance: number;
  minZonePace: number;
  maxZonePace: number;

  /**
   * A value in either period is enough, except for the two zone flags, which look at the current
   * period alone.
   */
  hasLoadData: boolean;
  hasElevationGainData: boolean;
  hasMoodData: boolean;
  hasEnergyData: boolean;
  hasTemperatureData: boolean;
  hasHumidityData: boolean;
  hasSleepData: boolean;
  hasHRVData: boolean;
  hasRestingHRData: boolean;
  hasVO2maxData: boolean;
  hasWeightData: boolean;
  hasZoneData: boolean;
  hasZonePaceData: boolean;
}

interface Options {
  currentStats: PeriodStats;
  previousStats: PeriodStats;
  range: StatsDateRange;
  chartMode: StatsChartMode;
  isTablet: boolean;
  /** Without it, no health line is offered. */
  hasHealthConsent?: boolean;
}

/**
 * Aims rather than limits: the bucket size is rounded down, so on a phone up to 27 days still get
 * a point each.
 */
const POINTS = { phone: 14, tablet: 20 };

export function buildStatsChartSeries(options: Options): StatsChartSeries {
  const { currentStats, previousStats, range, chartMode, isTablet } = options;
  // Counts both ends. The previous period is read for just as many days, which keeps its points
  // level with the current ones.
  const dayCount = daysBetween(range.start, range.end, true);
  // On a phone 30 days give 30 / 14, rounded down to 2, and 366 days give 26. A week would give 0,
  // and with that step the loop in inBuckets would never end.
  const bucketSize = Math.max(1, Math.floor(dayCount / (isTablet ? POINTS.tablet : POINTS.phone)));
  const currentDays = dayPoints(currentStats, range.start, dayCount, chartMode);
  const previousDays = dayPoints(previousStats, range.prevStart, dayCount, chartMode);
  let current = inBuckets(currentDays, bucketSize, chartMode);
  let previous = inBuckets(previousDays, bucketSize, chartMode);

  // The last point is today, unless the last bucket says the same.
  const [today, sameDayBefore] = [currentDays.at(-1), previousDays.at(-1)];
  // In cumulative mode the last bucket already carries today's totals, so nothing is added. In
  // daily mode a bucket with 10 km on each of two days has 20 against today's 10. Both lists grow
  // together to stay equally long.
  if (today && sameDayBefore && current.at(-1)?.distance !== today.distance) {
    current.push(today);
    previous.push(sameDayBefore);
  }
  // The trip through Number drops the leading zero: "2026-03-09" becomes "9".
  const labels = current.map(({ dateFrom }) => String(Number(dateFrom.slice(-2))));
  // Filled only now, so that a bucket's mean rests on real measurements. Weights of 70, none and
  // 72 give 71; filled beforehand they would be 70, 70 and 72, with a mean of 70.67.
  if (chartMode === 'daily') {
    current = forwardFillHealthData(current);
    previous = forwardFillHealthData(previous);
  }
  return { current, previous, labels, ...scalesOf(current, previous, options) };
}

/**
 * Zero stands for nothing done, null for nothing measured. It is also the start of the running
 * totals and of the filling, so it must be copied before a field is written.
 */
const emptyPoint: StatsPoint = {
  distance: 0,
  duration: 0,
  elevationGain: 0,
  sessions: 0,
  load: 0,
  mood: null,
  energy: null,
  temperature: null,
  humidity: null,
  sleepHours: null,
  hrv: null,
  restingHR: null,
  vo2max: null,
  weight: null,
  zones: noZones,
  date: '',
  dateFrom: '',
  dateTo: '',
};

/** Days beyond the end of a shorter period find no data. */
function dayPoints(
  stats: PeriodStats,
  firstDay: string,
  count: number,
  mode: StatsChartMode,
): StatsPoint[] {
  // Of two rows with the same date the later one stays.
  const byDay = <Day extends { date: string }>(days: readonly Day[]) =>
    new Map(days.map((day) => [day.date, day]));
  const training = byDay(stats.dailyData);
  const others = [stats.wellnessData, stats.conditionsData, stats.healthData].map((days) =>
    byDay<{ date: string }>(days),
  );
  // The keys end count - 1 days after the first day, so they begin on it. Later spreads win: the
  // empty point supplies what a day lacks, a day with training counts as one session whatever its
  // row says, and the dates are set last.
  const points = lastNDayKeys(count, addDays(parseDate(firstDay), count - 1)).map((date) => ({
    ...emptyPoint,
    ...training.get(date),
    sessions: training.has(date) ? 1 : 0,
    ...Object.assign({}, ...others.map((days) => days.get(date))),
    date,
    dateFrom: date,
    dateTo: date,
  }));
  // What was measured on any day of a bucket has to reach its last one.
  return mode === 'daily' ? points : forwardFillHealthData(addedUp(points));
}

/** Totals since the first day, and the means of what was rated or measured since then. */
function addedUp(days: readonly StatsPoint[]): StatsPoint[] {
  let before = emptyPoint;
  const counts = { mood: 0, energy: 0, temperature: 0, humidity: 0 };
  return days.map((day) => {
    // A copy, since the loops below write to it. Health fields are left as they are for
    // forwardFillHealthData.
    const point = { ...day, zones: addZones(before.zones, day.zones) };
    for (const field of summedFields) point[field] += before[field];
    for (const field of ratedFields) {
      const [mean, value] = [before[field] ?? 0, day[field]];
      if (value !== null) counts[field]++;
      // A running mean without a list of values: moods of 3 and 5 give 0 + 3 / 1 = 3, then 3 + 2 /
      // 2 = 4. A day without a mood keeps the 4 and isn't counted, and before the first mood the
      // result stays null.
      point[field] = value === null ? before[field] : mean + (value - mean) / counts[field];
    }
    before = point;
    return point;
  });
}

function inBuckets(days: readonly StatsPoint[], size: number, mode: StatsChartMode): StatsPoint[] {
  const buckets: StatsPoint[] = [];
  // The last bucket takes what is left: 366 days in buckets of 26 make 14 full ones and one of 2
  // days. No bucket is empty, which the assertions below rely on.
  for (let start = 0; start < days.length; start += size) {
    const bucket = days.slice(start, start + size);
    const [first, last] = [bucket[0]!, bucket.at(-1)!];
    buckets.push({ ...aggregateRange(bucket, mode), dateFrom: first.date, dateTo: last.date });
  }
  return buckets;
}

/** Running totals say it all on the last day. */
function aggregateRange(days: readonly StatsPoint[], mode: StatsChartMode): StatsPoint {
  if (mode === 'cumulative') return days.at(-1)!;
  // Starts from the first day for the shape and its date; the sums and means below replace every
  // number.
  const point = { ...days[0]!, zones: days.map(({ zones }) => zones).reduce(addZones, noZones) };
  for (const field of summedFields) point[field] = days.reduce((sum, day) => sum + day[field], 0);
  for (const field of [...ratedFields, ...healthFields]) {
    point[field] = meanOf(days.map((day) => day[field]));
  }
  return point;
}

/** A weight holds until the next one. */
export function forwardFillHealthData(points: readonly StatsPoint[]): StatsPoint[] {
  let before = emptyPoint;
  return points.map((point) => {
    const filled = { ...point };
    // Looks back at the filled point, so a value crosses gaps of any length: 70, null, null, 72
    // becomes 70, 70, 70, 72. Gaps before the first value stay null, and a 0 is kept.
    for (const field of healthFields) filled[field] ??= before[field];
    before = filled;
    return filled;
  });
}

/** The scale of a line that doesn't begin at 0. */
function span(
  values: readonly number[],
  widen: (least: number, most: number) => [number, number],
  fallback: [number, number],
): [number, number] {
  // Without values Math.min gives Infinity, hence the fallback.
  return values.length > 0 ? widen(Math.min(...values), Math.max(...values)) : fallback;
}

function scalesOf(
  current: readonly StatsPoint[],
  previous: readonly StatsPoint[],
  { hasHealthConsent = true }: Options,
): Omit<StatsChartSeries, 'current' | 'previous' | 'labels'> {
  // Both lines share one scale, so their heights can be compared.
  const points = [...current, ...previous];
  // Drops null but keeps 0, which is a real temperature.
  const valuesOf = (field: SummedField | MeasuredField) =>
    points.flatMap((point) => point[field] ?? []);
  const most = (field: SummedField | MeasuredField, atLeast: number) =>
    Math.max(atLeast, ...valuesOf(field));
  const has = (field: MeasuredField) => valuesOf(field).length > 0;
  // Consent decides the flags only; points and bounds are worked out either way.
  const hasHealth = (field: MeasuredField) => hasHealthConsent && has(field);

  // Widened by a fixed degree, because a share fails below zero: 0.9 times -10 is -9, which would
  // cut off the lowest value.
  const [minTemperature, maxTemperature] = span(
    valuesOf('temperature'),
    (least, most) => [least - 1, most + 1],
    [0, 30],
  );
  // From 50 and 60 the scale runs from 45 to 66.
  const [minRestingHR, maxRestingHR] = span(
    valuesOf('restingHR'),
    (least, most) => [least * 0.9, most * 1.1],
    [40, 80],
  );
  const aTwentieth = (least: number, most: number): [number, number] => [least * 0.95, most * 1.05];
  const [minVO2max, maxVO2max] = span(valuesOf('vo2max'), aTwentieth, [30, 60]);
  const [minWeight, maxWeight] = span(valuesOf('weight'), aTwentieth, [50, 100]);

  const inZones = current.flatMap(({ zones }) => ZONES.map((zone) => zones[zone]));
  // Zones without a pace are left out, so they can't pull the scale.
  const paces = inZones.flatMap((effort) => paceOf(effort) ?? []);
  const [minZonePace, maxZonePace] = span(paces, (...ends) => ends, [3, 10]);

  return {
    maxDistance: most('distance', 1),
    maxDuration: most('duration', 1),
    maxLoad: most('load', 1),
    maxElevationGain: most('elevationGain', 1),
    maxMood: 5,
    maxEnergy: 5,
    minTemperature,
    maxTemperature,
    maxHumidity: 100,
    maxSleepHours: most('sleepHours', 12),
    maxHRV: most('hrv', 100),
    minRestingHR,
    maxRestingHR,
    minVO2max,
    maxVO2max,
    minWeight,
    maxWeight,
    maxZoneDuration: Math.max(1, ...inZones.map(({ duration }) => duration)),
    maxZoneDistance: Math.max(1, ...inZones.map(({ distance }) => distance)),
    minZonePace,
    maxZonePace,
    hasLoadData: most('load', 0) > 0,
    hasElevationGainData: most('elevationGain', 0) > 0,
    hasMoodData: has('mood'),
    hasEnergyData: has('energy'),
    hasTemperatureData: has('temperature'),
    hasHumidityData: has('humidity'),
    hasSleepData: hasHealth('sleepHours'),
    hasHRVData: hasHealth('hrv'),
    hasRestingHRData: hasHealth('restingHR'),
    hasVO2maxData: hasHealth('vo2max'),
    hasWeightData: hasHealth('weight'),
    hasZoneData: inZones.some(({ duration, distance }) => duration > 0 || distance > 0),
    hasZonePaceData: paces.length > 0,
  };
}
