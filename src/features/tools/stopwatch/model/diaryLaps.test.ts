import { formatLapSummary, msToDurationMinutes, toDiaryLaps } from './diaryLaps';
import type { StopwatchLap } from './stopwatchState';

const labels = {
  total: 'Total',
  laps: 'Laps',
  lap: 'Lap',
  best: 'Best',
  worst: 'Worst',
  average: 'Avg',
};
const labelled = (label: string, value: string | number) => `${label}: ${value}`;

function lapsOf(...times: number[]): StopwatchLap[] {
  let total_time_ms = 0;
  return times.map((lap_time_ms, index) => {
    total_time_ms += lap_time_ms;
    return { lap_number: index + 1, lap_time_ms, total_time_ms, created_at: 0 };
  });
}

test('an entry tells the laps in words', () => {
  const laps = lapsOf(43_000, 40_100, 42_300);
  laps[1]!.note = ' uphill ';
  expect(formatLapSummary({ laps, elapsedMs: 130_000 }, labels, labelled).split('\n')).toEqual([
    'Total: 2:10.0 · Laps: 3',
    'Best: 0:40.1 (Lap 2)',
    'Worst: 0:43.0 (Lap 1)',
    'Avg: 0:41.8',
    '',
    'Lap 1: 0:43.0 (0:43.0)',
    'Lap 2: 0:40.1 (1:23.1) – uphill',
    'Lap 3: 0:42.3 (2:05.4)',
  ]);
  const one = formatLapSummary({ laps: lapsOf(9000), elapsedMs: 9000 }, labels, labelled);
  expect(one).toBe('Total: 0:09.0 · Laps: 1\n\nLap 1: 0:09.0 (0:09.0)');
});

test('an activity carries 200 laps of a day at most, with notes that it can keep', () => {
  const laps = lapsOf(...Array(249).fill(1000), 90_000_000);
  laps[0]!.note = '  ';
  laps[1]!.note = 'x'.repeat(600);
  const kept = toDiaryLaps(laps);
  expect(kept.length).toBe(200);
  expect(kept[0]).toEqual({ lap_number: 1, lap_time_ms: 1000, total_time_ms: 1000 });
  expect(kept[1]!.note).toHaveLength(500);
  expect(toDiaryLaps(laps.slice(-1))[0]).toMatchObject({
    lap_number: 1,
    lap_time_ms: 86_400_000,
  });
});

test.each([
  [130_000, 2.17],
  [-5, 0],
  [25 * 3_600_000, 1440],
])('%d ms are %d minutes', (ms, minutes) => {
  expect(msToDurationMinutes(ms)).toBe(minutes);
});
