/*
 * Feeds the health charts with generated days to show how they look with usual, missing, single,
 * patchy, year-long and extreme data. The chosen amount goes through samples(), which builds
 * metrics, nights, readiness history, markers and cycle phases for the same calendar days. Day
 * numbers count backwards, with 0 as today. The amount is also the key of the chart container, so
 * switching it remounts the charts and drops any state they held.
 */
import { useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FitnessMetricChart } from '@/features/health/charts/FitnessMetricChart';
import { HRVTrendChart } from '@/features/health/charts/HRVTrendChart';
import { ReadinessHistoryChart } from '@/features/health/charts/ReadinessHistoryChart';
import { SleepChart } from '@/features/health/charts/SleepChart';
import { SleepImpactCard } from '@/features/health/charts/SleepImpactCard';
import { SleepRegularityCard } from '@/features/health/charts/SleepRegularityCard';
import { SleepStagesChart } from '@/features/health/charts/SleepStagesChart';
import { SleepStagesTrendChart } from '@/features/health/charts/SleepStagesTrendChart';
import {
  type CyclePhaseOverlay,
  generatePhaseOverlays,
} from '@/features/health/model/cyclePhaseOverlays';
import type { DailySleep } from '@/features/health/model/dailySleep';
import {
  ALL_METRIC_TYPES,
  type FitnessMetric,
  type MetricType,
} from '@/features/health/model/fitnessMetric';
import { METRIC_BOUNDS, METRIC_UNITS } from '@/features/health/model/metricTypes';
import { addDays, toDateString } from '@/shared/days';
import { Card } from '@/ui/components/Card';
import { StatsChip, StatsChips } from '@/ui/components/StatsChip';
import { spacing } from '@/ui/theme/tokens';

/** Which of the last days have values. */
const amounts = {
  Usual: (day: number) => day < 400,
  Nothing: () => false,
  'One value': (day: number) => day === 0,
  // Leaves out six of every 25 days: 3 to 5, 11, 12 and 20, then 28 to 30 and so on. That gives
  // holes of one, two and three days, while today keeps its value.
  Gaps: (day: number) => day < 400 && ![3, 4, 5, 11, 12, 20].includes(day % 25),
  'A year': (day: number) => day < 400,
  // Has the same days as "Usual"; samples() checks for this name and swaps the values instead.
  Extremes: (day: number) => day < 400,
};
type Amount = keyof typeof amounts;

/** The charts of an athlete's health, each on the same made-up days. */
export function HealthChartSamples() {
  const [amount, setAmount] = useState<Amount>('Usual');
  // Memoised because samples() creates new arrays on each call, up to 400 days for every metric
  // type. Without it, an unrelated render would rebuild them and hand the charts new props.
  const { metrics, sleeps, history, markers, phases } = useMemo(() => samples(amount), [amount]);
  // "A year" differs from "Usual" here and not in its data: both have 400 days, enough to fill the
  // 365 asked for. Otherwise no number is given, except to the sleep stages trend, which falls
  // back to 30.
  const days = amount === 'A year' ? 365 : undefined;
  return (
    <View style={styles.samples}>
      <StatsChips role="tablist">
        {(Object.keys(amounts) as Amount[]).map((name) => (
          <StatsChip
            key={name}
            isTab
            text={name}
            isOn={name === amount}
            onPress={() => setAmount(name)}
          />
        ))}
      </StatsChips>
      <View key={amount} style={styles.samples}>
        <ReadinessHistoryChart history={history} />
        <HRVTrendChart metrics={metrics} days={days} phaseOverlays={phases} />
        <SleepChart sleeps={sleeps} days={days} />
        <SleepStagesTrendChart sleeps={sleeps} days={days ?? 30} />
        <SleepRegularityCard sleeps={sleeps} />
        <SleepImpactCard impact={impacts[amount === 'Extremes' ? 1 : 0]} />
        {sleeps[0] && (
          <Card>
            <SleepStagesChart sleep={sleeps[0]} />
          </Card>
        )}
        {ALL_METRIC_TYPES.map((type) => (
          <FitnessMetricChart
            key={type}
            metrics={metrics}
            metricType={type}
            days={days}
            {...(type === 'weight' && { windows: [30, 90, 180], rollingWindow: 7, markers })}
          />
        ))}
      </View>
    </View>
  );
}

const side = { days: 14, meanHours: 7 };
/**
 * The two deltas are taken in opposite directions, so that positive favours the rested side.
 * Accuracy is rested minus short, 83 - 78 = 5; rpe is short minus rested, 6.5 - 6.1 = 0.4. The
 * second entry has both negative and is used for "Extremes".
 */
const impacts = [
  {
    splitHours: 7.25,
    short: { ...side, accuracy: 78, rpe: 6.5 },
    rested: { ...side, accuracy: 83, rpe: 6.1 },
    accuracyDelta: 5,
    rpeDelta: 0.4,
  },
  {
    splitHours: 8,
    short: { ...side, accuracy: 82, rpe: 5 },
    rested: { ...side, accuracy: 78, rpe: 5.1 },
    accuracyDelta: -4,
    rpeDelta: -0.1,
  },
];

/**
 * Values swing around the middle by at most the reach, so hrv runs between 56 and 80. The Record
 * type demands an entry for every metric type.
 */
const usual: Record<MetricType, [middle: number, reach: number]> = {
  weight: [64, 1.2],
  vo2max: [61, 1.5],
  resting_hr: [47, 4],
  hrv: [68, 12],
  spo2: [97, 1.4],
  respiratory_rate: [14, 1],
  body_fat: [13, 0.8],
  steps: [11_000, 6000],
  active_energy: [1100, 500],
};

const synced = { created_at: '', updated_at: '', synced_at: null, is_dirty: false };
const owner = { athlete_id: 'sample', user_id: 'sample', source: 'health_connect' as const };

function samples(amount: Amount) {
  const dayBefore = (days: number) => toDateString(addDays(new Date(), -days));
  // The weights 0.75 and 0.25 add up to 1, so the result stays between -1 and 1. The slow part
  // repeats after about 57 days and the fast one after about 4, giving a trend with daily jitter.
  // It is the same on each run, and shift moves the curve so that series do not run in step.
  const wave = (day: number, shift = 0) =>
    Math.sin(day / 9 + shift) * 0.75 + Math.sin(day * 1.7 + shift) * 0.25;
  const isExtreme = amount === 'Extremes';
  const days = Array.from({ length: 400 }, (_, day) => day).filter(amounts[amount]);
  // The position of the metric type serves as its shift. In "Extremes", even days take the upper
  // bound and odd days the lower, so the line jumps across the whole allowed range. The time is
  // noon without a zone, which is read as local time before the conversion to UTC.
  const metrics = ALL_METRIC_TYPES.flatMap((metric_type, shift) =>
    days.map((day): FitnessMetric => {
      const { min, max } = METRIC_BOUNDS[metric_type];
      const [middle, reach] = usual[metric_type];
      return {
        ...synced,
        ...owner,
        id: `${metric_type} ${day}`,
        metric_type,
        unit: METRIC_UNITS[metric_type],
        value: isExtreme ? (day % 2 ? min : max) : middle + reach * wave(day, shift),
        measured_at: new Date(`${dayBefore(day)}T12:00:00`).toISOString(),
      };
    }),
  );
  const sleeps = days.map((day): DailySleep => {
    // Usual nights lie between 6.3 and 8.9 hours. Extreme ones cycle through 24, 0, 12 and 3,
    // which covers a full day and no sleep at all.
    const hours = isExtreme ? [24, 0, 12, 3][day % 4]! : 7.6 + 1.3 * wave(day, 2);
    // The stage minutes per hour, 10 + 13 + 33 + 4, make 60, so the parts fill the night whatever
    // its length. Two days in seven have late times, and one in seven has no quality rating.
    return {
      ...synced,
      ...owner,
      id: `night ${day}`,
      date: dayBefore(day),
      sleep_hours: hours,
      sleep_quality: [4, 3, 5, 2, null, 4, 1][day % 7],
      bedtime: day % 7 > 4 ? '23:55' : '22:20',
      wake_time: day % 7 > 4 ? '08:10' : '06:25',
      deep_sleep_minutes: hours * 10,
      rem_sleep_minutes: hours * 13,
      light_sleep_minutes: hours * 33,
      awake_minutes: hours * 4,
    };
  });
  // Runs from 29 down to 0, so the oldest day comes first, unlike metrics and sleeps, which start
  // with today. Days without data stay in the list with null: "Nothing" still gives 30 entries.
  const history = Array.from({ length: 30 }, (_, index) => 29 - index).map((day) => ({
    date: dayBefore(day),
    score: days.includes(day)
      ? Math.round(isExtreme ? (day % 2) * 100 : 62 + 28 * wave(day))
      : null,
    tsb: days.includes(day) ? (isExtreme ? day * 4 - 60 : 12 * wave(day, 4)) : null,
  }));
  const markers = [75, 61, 58, 33, 9, 2].map((day, index) => ({
    date: dayBefore(day),
    label: ['Arber', 'Biathlon-Sommercup', 'Sprint', 'Deutsche Meisterschaft', 'Ruhpolding', 'Cup'][
      index
    ]!,
  }));
  // The sample cycle starts 40 days ago, inside the range of 120 days up to today that overlays
  // are requested for. Markers and phases do not depend on the amount, so they are passed on even
  // when there are no values.
  const phases: CyclePhaseOverlay[] = generatePhaseOverlays(
    [
      {
        ...synced,
        id: 'cycle',
        athlete_id: 'sample',
        user_id: null,
        start_date: dayBefore(40),
        period_end_date: null,
        end_date: null,
        cycle_length: 28,
        period_length: 5,
        ovulation_date: null,
        ovulation_confirmed: false,
      },
    ],
    dayBefore(120),
    dayBefore(0),
  );
  return { metrics, sleeps, history, markers, phases };
}

const styles = StyleSheet.create({ samples: { gap: spacing.md } });
