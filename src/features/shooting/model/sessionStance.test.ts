import { makeShootingSession, makeShot } from '@/testing/factories';
import { type StanceFilter, shotsInStance, stanceSessionTotals } from './sessionStance';

test('a target belongs to the stance of its lowest-numbered shot', () => {
  const [second, first] = [
    makeShot({ id: 'second', shot_number: 2, stance: 'prone' }),
    makeShot({ id: 'first', shot_number: 1, stance: 'standing' }),
  ];
  const bare = makeShot({ id: 'bare', target_number: 2, stance: null });
  const shots = [second, first, bare];
  expect(shotsInStance(shots, 'both')).toBe(shots);
  expect(shotsInStance(shots, 'standing')).toEqual([second, first]);
  expect(shotsInStance(shots, 'standing', 'standing')).toEqual(shots);
  expect(shotsInStance(shots, 'prone', 'standing')).toEqual([]);
});

const board = [{ target_number: 1, hits: [true, true, true, false, false] }];
/** 30 beside the centre: a hit only in the standing stance. */
const wide = { position_x: 80, stance: null };

test.each<{ filter: StanceFilter; hits: number; shots: number }>([
  { filter: 'prone', hits: 0, shots: 0 },
  { filter: 'standing', hits: 5, shots: 7 },
  { filter: 'both', hits: 5, shots: 7 },
])('a standing session with a board has $hits hits of $shots for "$filter"', (expected) => {
  const session = makeShootingSession({ stance: 'standing', dry_fire_results: board });
  const shots = [
    makeShot({ ...wide, target_number: 1 }),
    makeShot({ ...wide, target_number: 2 }),
    makeShot({ ...wide, target_number: 2, shot_number: 2 }),
  ];
  const { filter, hits, shots: count } = expected;
  expect(stanceSessionTotals(session, shots, filter)).toEqual({
    hits,
    shots: count,
    misses: count - hits,
  });
});

test('without a stance of its own, a session takes that of its first shot for its boards', () => {
  const session = makeShootingSession({ stance: null, dry_fire_results: board });
  const shots = [
    makeShot({ target_number: 1, stance: 'standing' }),
    makeShot({ target_number: 2 }),
  ];
  expect(stanceSessionTotals(session, shots, 'standing')).toEqual({ hits: 3, shots: 5, misses: 2 });
  expect(stanceSessionTotals(session, shots, 'prone')).toEqual({ hits: 1, shots: 1, misses: 0 });
});
