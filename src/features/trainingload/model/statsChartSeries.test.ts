/*
 * Builds whole chart series from diary data and checks their points, labels, bounds and flags. The
 * helper seriesOf takes the same path for each test: a period and a day give the range, the stats
 * of both halves are computed from one set of data, and buildStatsChartSeries turns them into
 * points. A test therefore also fails when the range or the stats change.
 */
import { addDays, parseDate, toDateString } from '@/shared/days';
import { makeDailySleep, makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { inTimeZones } from '@/testing/inTimeZones';
import { computePeriodStats, type StatsInput } from './periodStats';
import { buildStatsChartSeries, type StatsChartMode } from './statsChartSeries';
import { getPeriodDateRange, type StatsPeriod } from './statsPeriod';

/**
 * What is left out falls back: the day and the phone layout in seriesOf, the consent to true in
 * the series itself.
 */
interface Given {
  period: StatsPeriod;
  chartMode: StatsChartMode;
  today?: string;
  isTablet?: boolean;
  hasHealthConsent?: boolean;
}

/** The series of a screen that is opened on this day. */
function seriesOf(input: Partial<StatsInput>, given: Given) {
  const { period, today = '2026-03-31', isTablet = false, ...rest } = given;
  const range = getPeriodDateRange(period, today);
  // Both periods read the same input, so a run lands in the current or the previous half by its
  // date alone.
  const all = { entries: [], activities: [], ...input };
  return buildStatsChartSeries({
    currentStats: computePeriodStats(all, range.start, range.end),
    previousStats: computePeriodStats(all, range.prevStart, range.prevEnd),
    range,
    isTablet,
    ...rest,
  });
}

/** Ten kilometres on each of these days. */
function runsOn(...days: string[]): Partial<StatsInput> {
  // Ten kilometres in 50 minutes. The day serves as the entry's id too, which ties each run to its
  // entry.
  const run = { activity_type: 'running', distance_km: 10, duration_minutes: 50 } as const;
  return {
    entries: days.map((day) => makeDiaryEntry({ id: day, entry_date: day, mood: 3 })),
    activities: days.map((day) => makeDiaryActivity({ ...run, diary_entry_id: day })),
  };
}

inTimeZones(() => {
  // These days come soon after clocks change in Europe or North America, where counting days by
  // hours would go wrong. On a phone 30 days make 15 buckets of two, so the last begins on the
  // 29th; a tablet shows all 30 days.
  test.each<Given & { today: string; points: number; last: string }>([
    { period: 'last7days', chartMode: 'daily', today: '2026-03-30', points: 7, last: '30' },
    { period: 'last30days', chartMode: 'cumulative', today: '2026-03-30', points: 15, last: '29' },
    { period: 'last30days', chartMode: 'cumulative', today: '2026-11-02', points: 15, last: '1' },
    {
      period: 'last30days',
      chartMode: 'daily',
      today: '2026-10-26',
      isTablet: true,
      points: 30,
      last: '26',
    },
    { period: 'year', chartMode: 'cumulative', today: '2026-03-10', points: 15, last: '9' },
  ])('$period on $today has $points points, the last from day $last', (given) => {
    const { current, previous, labels } = seriesOf({}, given);
    expect([current.length, previous.length]).toEqual([given.points, given.points]);
    expect(labels.at(-1)).toBe(given.last);
    expect(current.at(-1)!.dateTo).toBe(given.today);
  });
});

test('today gets a point of its own when the last bucket holds more than today', () => {
  const runs = runsOn('2026-03-30', '2026-03-31');
  const { current, labels } = seriesOf(runs, { period: 'last30days', chartMode: 'daily' });
  expect(current).toHaveLength(16);
  // The bucket of two days adds up to 20 km and today alone has 10, so today follows as a
  // sixteenth point.
  expect(current.slice(-2)).toMatchObject([
    { distance: 20, sessions: 2, mood: 3, dateFrom: '2026-03-30', dateTo: '2026-03-31' },
    { distance: 10, sessions: 1, dateFrom: '2026-03-31', dateTo: '2026-03-31' },
  ]);
  expect(labels.slice(-2)).toEqual(['30', '31']);
});

test('totals run on over days of rest, and over days that the shorter month lacks', () => {
  const runs = runsOn('2026-02-01', '2026-02-28', '2026-03-01', '2026-03-02', '2026-03-10');
  const { current, previous } = seriesOf(runs, { period: 'month', chartMode: 'cumulative' });
  expect(current.at(-1)).toMatchObject({ distance: 30, sessions: 3, mood: 3 });
  expect(current.at(-1)!.zones[3]).toMatchObject({ distance: 30, duration: 150 });
  // March has 31 days, so February's line runs on to 3 March. The runs of 1 and 2 March must not
  // count there: 20 km, not 40.
  expect(previous.at(-1)).toMatchObject({ distance: 20, sessions: 2 });
});

test.each<StatsChartMode>(['cumulative', 'daily'])(
  'in a year each weekly value reaches the %s line',
  (chartMode) => {
    const today = parseDate('2026-03-31');
    // The nights lie 3, 10, 17 days back and so on. The last bucket, 30 and 31 March, holds none
    // of them and has to take over the value of 28 March.
    const nights = Array.from({ length: 52 }, (_, week) =>
      makeDailySleep({ date: toDateString(addDays(today, -3 - 7 * week)), sleep_hours: 7 }),
    );
    const given = { period: 'year', chartMode, hasHealthConsent: false } as const;
    const { current, hasSleepData } = seriesOf({ dailySleeps: nights }, given);
    expect(current.every(({ sleepHours }) => sleepHours === 7)).toBe(true);
    // Refused consent clears the flag, while the points keep their values.
    expect(hasSleepData).toBe(false);
  },
);

test('without data every scale has its bounds', () => {
  const series = seriesOf({}, { period: 'month', chartMode: 'daily' });
  expect(series).toMatchObject({
    ...{ maxDistance: 1, maxSleepHours: 12, maxHRV: 100, minTemperature: 0, maxTemperature: 30 },
    ...{ minRestingHR: 40, maxVO2max: 60, minWeight: 50, minZonePace: 3, maxZonePace: 10 },
  });
  // Picked by name, so a flag that is added later is checked as well.
  const flags = Object.entries(series).filter(([name]) => name.startsWith('has'));
  expect(flags.filter(([, isSet]) => isSet)).toEqual([]);
});
