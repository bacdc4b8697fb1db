import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import type { ReactElement } from 'react';
import { makeDailySleep, makeFitnessMetric } from '@/testing/factories';
import { layOut } from '@/testing/layOut';
import { renderInApp } from '@/testing/render';
import type { MetricType } from '../model/fitnessMetric';
import { FitnessMetricChart } from './FitnessMetricChart';
import { HRVTrendChart } from './HRVTrendChart';
import { ReadinessHistoryChart } from './ReadinessHistoryChart';
import { SleepChart } from './SleepChart';
import { SleepStagesTrendChart } from './SleepStagesTrendChart';

beforeAll(() => {
  jest.useFakeTimers({ now: new Date(2026, 2, 5, 7), advanceTimers: true });
  layOut(308);
});
afterAll(() => jest.useRealTimers());

const measured = (metric_type: MetricType, day: number, value: number) =>
  // As imports stamp them: today's is still to come at seven o'clock.
  makeFitnessMetric({ metric_type, value, measured_at: new Date(2026, 2, day, 12).toISOString() });

const night = { deep_sleep_minutes: 80, light_sleep_minutes: 340 };
const nights = [
  makeDailySleep({ ...night, date: '2026-03-05', sleep_hours: 12.5, bedtime: '19:30' }),
  makeDailySleep({ ...night, date: '2026-03-03', sleep_hours: 7, sleep_quality: null }),
];

const charts: { chart: ReactElement; heard: string[] }[] = [
  {
    chart: <SleepChart sleeps={nights} />,
    heard: [
      'Mar 5: 12.5 h, 07:30 PM → 06:40 AM, Quality: 4/5',
      'Mar 4: No sleep data',
      'Mar 3: 7.0 h, 10:10 PM → 06:40 AM',
    ],
  },
  {
    chart: <SleepStagesTrendChart sleeps={nights} days={30} />,
    heard: ['Mar 5: Deep: 1h 20m, Light: 5h 40m', 'Mar 3: Deep: 1h 20m, Light: 5h 40m'],
  },
  {
    chart: <HRVTrendChart metrics={[measured('hrv', 5, 45), measured('hrv', 2, 55)]} />,
    heard: ['Mar 5: 45 ms, Baseline: 50 ms (-10%)', 'Mar 2: 55 ms, Baseline: 50 ms (+10%)'],
  },
  {
    chart: (
      <FitnessMetricChart
        metrics={[measured('weight', 5, 64), measured('weight', 2, 64.5)]}
        metricType="weight"
        markers={[{ date: '2026-03-04', label: 'Ruhpolding' }]}
      />
    ),
    heard: ['Mar 5: 64.0 kg, -0.5 vs previous', 'Mar 4: Ruhpolding', 'Mar 2: 64.5 kg'],
  },
  {
    chart: (
      <ReadinessHistoryChart
        history={[70, 60, 40, 80, null, 65].map((score, index) => ({
          date: `2026-02-0${index + 1}`,
          score,
          tsb: index === 4 ? -2.5 : 0.3,
        }))}
      />
    ),
    heard: ['Feb 6: Readiness: 65, Form (TSB): +0', 'Feb 5: Readiness: —, Form (TSB): -2'],
  },
];

test('all charts tell their values to keys and screen readers, beginning with the latest', async () => {
  for (const { chart, heard } of charts) {
    await renderInApp(chart);
    const area = await screen.findByRole('slider');
    for (const text of heard) {
      await act(async () => void fireEvent.keyDown(area, { key: 'ArrowLeft' }));
      expect(area.getAttribute('aria-valuetext')?.replaceAll('\u00a0', ' ')).toBe(text);
    }
    cleanup();
  }
});
