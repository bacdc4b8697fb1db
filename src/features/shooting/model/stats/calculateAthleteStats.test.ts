import { makeShootingSession, makeShot } from '@/testing/factories';
import { calculateAthleteStats } from './calculateAthleteStats';

/** A hit only in the standing stance. */
const wide = { position_x: 80 };

test('each shot counts for its own stance, a board for that of its session', () => {
  const session = makeShootingSession({
    type: 'race',
    stance: null,
    dry_fire_results: [{ target_number: 2, hits: [true, true, false, false, false] }],
  });
  const shots = [
    makeShot({ stance: 'standing', ...wide }),
    makeShot({ stance: 'prone', ...wide }),
    makeShot({ target_number: 2 }),
  ];
  const empty = { session: makeShootingSession({ type: 'zeroing' }), shots: [] };
  expect(calculateAthleteStats([{ session, shots }, empty])).toMatchObject({
    totalSessions: 2,
    totalShots: 7,
    totalHits: 3,
    proneAccuracy: 0,
    standingAccuracy: 50,
    raceAccuracy: (3 / 7) * 100,
    zeroingAccuracy: null,
    trainingAccuracy: null,
  });
});

test('prone and standing targets of one session count apart', () => {
  const shots = [
    makeShot(),
    makeShot({ target_number: 2, stance: 'standing' }),
    makeShot({ target_number: 2, stance: 'standing', shot_number: 2, position_x: 0 }),
  ];
  const session = makeShootingSession({ stance: 'prone' });
  expect(calculateAthleteStats([{ session, shots }])).toMatchObject({
    proneAccuracy: 100,
    standingAccuracy: 50,
  });
});

test('the trend has the latest ten sessions with shots, oldest first', () => {
  const sessions = Array.from({ length: 13 }, (_, index) => ({
    session: makeShootingSession({ session_date: `2026-01-${10 + index}` }),
    shots: index === 5 ? [] : [makeShot({ position_x: index === 2 || index === 12 ? 50 : 0 })],
  }));
  expect(calculateAthleteStats(sessions).recentTrend).toEqual([100, 0, 0, 0, 0, 0, 0, 0, 0, 100]);
});
