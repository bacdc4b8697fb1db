import { diaryLapStats, normalizeDiaryLaps } from './diaryLap';

const lap = (lap_number: unknown, lap_time_ms: unknown, total_time_ms: unknown = 0) => ({
  lap_number,
  lap_time_ms,
  total_time_ms,
});

test.each([undefined, null, 'laps', {}, [], [null, 3, 'lap', {}, { lap_time_ms: 'fast' }]])(
  '%j holds no laps',
  (raw) => expect(diaryLapStats(raw)).toBeNull(),
);

test('damaged laps are read as far as they go, in order', () => {
  const laps = normalizeDiaryLaps([
    { ...lap(4, '61000', 61_000.5), note: '  headwind ' },
    { total_time_ms: 9000, note: ' ' },
    lap(2.5, -20, Number.POSITIVE_INFINITY),
    lap('x', 5, null),
    lap(4, 7, 7),
  ]);
  expect(laps).toEqual([
    lap(2, 0, 9000),
    lap(3, 0, 0),
    { ...lap(4, 61_000, 61_001), note: 'headwind' },
    lap(4, 5, 0),
    lap(4, 7, 7),
  ]);
});

test('the lowest 200 of more laps count', () => {
  const raw = Array.from({ length: 250 }, (_, index) => lap(250 - index, 1000));
  const stats = diaryLapStats(raw)!;
  expect(stats.count).toBe(200);
  expect(stats.laps.at(-1)!.lap_number).toBe(200);
});

test('the first of equal laps is the best, and the longer total counts', () => {
  const laps = [lap(1, 62_000, 62_000), lap(2, 60_001, 0), lap(3, 60_001), lap(4, 62_000)];
  const times = { bestMs: 60_001, bestLapNumber: 2, worstMs: 62_000, worstLapNumber: 1 };
  expect(diaryLapStats(laps)).toMatchObject({ ...times, totalMs: 244_002, averageMs: 61_001 });
  expect(diaryLapStats([...laps, lap(5, 0, 300_000)])!.totalMs).toBe(300_000);
});
