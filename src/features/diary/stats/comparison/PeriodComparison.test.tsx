/*
 * Checks that the printed period total does not depend on the chosen mode, and that series built
 * on health data vanish without consent. The first test renders the whole component and switches
 * its mode, while the second needs only the chart data and `drawnSeries`.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { computePeriodStats } from '@/features/trainingload/model/periodStats';
import { buildStatsChartSeries } from '@/features/trainingload/model/statsChartSeries';
import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { PeriodComparison } from './PeriodComparison';
import { drawnSeries } from './statsSeries';
import { useComparisonChoices } from './useComparisonChoices';

const range = {
  start: '2026-01-05',
  end: '2026-01-11',
  prevStart: '2025-12-29',
  prevEnd: '2026-01-04',
};
/**
 * The only entry lies on the second day of the period, so the period ends on days of rest. A total
 * read from the last daily point would miss the 42 km.
 */
const input = {
  entries: [makeDiaryEntry({ entry_date: '2026-01-06' })],
  activities: [makeDiaryActivity({ distance_km: 42, duration_minutes: 150 })],
  dailySleeps: [],
  fitnessMetrics: [],
};
const periods = {
  currentStats: computePeriodStats(input, range.start, range.end),
  previousStats: computePeriodStats(input, range.prevStart, range.prevEnd),
};

/**
 * The choices come from a hook, which has to be called inside a component.
 */
function Comparison() {
  return (
    <PeriodComparison {...periods} range={range} phases={[]} choices={useComparisonChoices()} />
  );
}

test('the total of the period stays the same after a day of rest, day by day too', async () => {
  await renderInApp(<Comparison />);
  screen.getByText('42.0 km');
  await act(async () => void fireEvent.click(screen.getByRole('button', { name: 'Daily' })));
  screen.getByText('42.0 km');
  screen.getByText('2h 30m');
});

test('a chosen health line is gone with the consent', () => {
  const measured = { date: '2026-01-06', sleepHours: 8, hrv: null, restingHR: 48 };
  const currentStats = {
    ...periods.currentStats,
    healthData: [{ ...measured, vo2max: null, weight: null }],
  };
  const drawn = (hasHealthConsent: boolean) => {
    const options = { ...periods, currentStats, range, isTablet: false, hasHealthConsent };
    const chart = buildStatsChartSeries({ ...options, chartMode: 'daily' });
    return drawnSeries(['restingHR', 'sleep', 'load', 'hrv'], chart);
  };
  // The keys come back in the order of the legend, not of the choice, and `hrv` is left out
  // because its only measurement is null.
  expect(drawn(true)).toEqual(['load', 'sleep', 'restingHR']);
  expect(drawn(false)).toEqual(['load']);
});
