import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { makeShootingSession, makeShot } from '@/testing/factories';
import { computePeriodStats } from './computePeriodStats';

const miss = { position_x: 95 };
/** A hit only in the standing stance. */
const wide = { position_x: 80 };

const shotIn = (session: Partial<ShootingSession>, ...shots: Partial<Shot>[]) => ({
  session: makeShootingSession(session),
  shots: shots.map((shot, index) => makeShot({ shot_number: index + 1, ...shot })),
});

test('a board takes the place of its target, and has no positions', () => {
  const board = [{ target_number: 2, hits: [true, true, true, true, false] }];
  const session = shotIn(
    { type: 'race', stance: 'standing', dry_fire_results: board },
    { target_number: 2, stance: 'standing', ...miss },
    { target_number: 1, stance: 'prone', ...wide },
  );
  expect(computePeriodStats([session], 'month')).toMatchObject({
    totalSessions: 1,
    totalShots: 6,
    totalHits: 4,
    avgAccuracy: 67,
    avgMissesPerSession: 2,
    proneAccuracy: 0,
    standingAccuracy: 80,
    raceAccuracy: 67,
    trainingAccuracy: null,
    shotPositionStats: [1, 2, 3, 4, 5].map((position) => ({
      position,
      total: position === 1 ? 1 : 0,
      hits: 0,
      accuracy: 0,
    })),
  });
});

test('positions go by the order on each target; what follows the fifth shot has none', () => {
  const numbered = [7, 6, 5, 4, 3, 2, 9].map((shot_number) => ({ shot_number }));
  const session = shotIn({}, { ...numbered[0], ...miss }, ...numbered.slice(1), {
    target_number: 2,
    shot_number: 3,
    ...miss,
  });
  const { totalShots, shotPositionStats } = computePeriodStats([session], 'month');
  expect(totalShots).toBe(8);
  expect(shotPositionStats.map(({ hits, total }) => `${hits}/${total}`)).toEqual([
    '1/2',
    '1/1',
    '1/1',
    '1/1',
    '1/1',
  ]);
});

test.each([
  { bucket: 'week', dates: ['2026-01-05', '2026-01-12'] },
  { bucket: 'month', dates: ['2026-01'] },
] as const)('the trend has a point for each $bucket', ({ bucket, dates }) => {
  const sunday = shotIn({ session_date: '2026-01-11' }, {}, miss);
  const monday = shotIn({ session_date: '2026-01-12' }, {}, {});
  const { trendData } = computePeriodStats([sunday, monday], bucket);
  expect(trendData.map(({ date }) => date)).toEqual(dates);
  expect(trendData[0]).toMatchObject(
    bucket === 'week' ? { accuracy: 50, sessions: 1 } : { accuracy: 75, sessions: 2 },
  );
});

test('misses for each session are rounded once: 23 in 20 are 1.2', () => {
  const sessions = Array.from({ length: 20 }, (_, index) =>
    shotIn({}, ...Array(index < 3 ? 2 : 1).fill(miss)),
  );
  expect(computePeriodStats(sessions, 'month').avgMissesPerSession).toBe(1.2);
});

test('without sessions all is 0 or missing', () => {
  expect(computePeriodStats([], 'month')).toMatchObject({
    avgAccuracy: 0,
    avgMissesPerSession: 0,
    proneAccuracy: null,
    trendData: [],
  });
});
