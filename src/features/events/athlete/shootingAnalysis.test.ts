import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { makeShootingSession, makeShot } from '@/testing/factories';
import { athleteShooting, emptySession, sumOf } from './athleteShooting';
import { analyseShooting, percentOf } from './shootingAnalysis';

const athleteId = makeShootingSession().athlete_id;
const at = (id: string, details: Partial<ShootingSession> = {}) =>
  makeShootingSession({ id, event_id: 'race', stance: 'prone', ...details });
const shotsOf = (shooting_session_id: string, ...shots: Partial<Shot>[]) =>
  shots.map((shot, index) =>
    makeShot({
      id: `${shooting_session_id} ${index}`,
      shooting_session_id,
      target_number: 1,
      shot_number: index + 1,
      position_x: 50,
      position_y: 50,
      stance: null,
      ...shot,
    }),
  );
const miss = { position_x: 100 };
const read = (shootingSessions: ShootingSession[], shots: Shot[]) =>
  athleteShooting({ shootingSessions, shots }, { eventId: 'race', athleteId });

test('a board counts in place of the shots on its target', () => {
  const board = [{ target_number: 1, hits: [true, true, true, false, false] }];
  const sessions = read(
    [at('s', { dry_fire_results: board })],
    shotsOf('s', miss, miss, { target_number: 2, shot_number: 6 }, { target_number: 2 }),
  );
  expect(sumOf(sessions)).toEqual({ hits: 5, shots: 7 });
  const { prone, positions } = analyseShooting(sessions);
  expect(prone).toEqual({ hits: 5, shots: 7 });
  expect(positions.map(({ shots }) => shots)).toEqual([0, 0, 0, 1, 0]);
  expect(sessions[0]!.shots).toHaveLength(4);
});

test('the trend of a race day runs from morning to evening', () => {
  const hours = Array.from({ length: 12 }, (_, hour) => String(hour + 8).padStart(2, '0'));
  const sessions = read(
    [...hours.map((hour) => at(hour, { session_time: `${hour}:00` })), at('empty')],
    hours.flatMap((hour) => shotsOf(hour, {}, hour > '15' ? miss : {})),
  );
  const { trend, best, worst } = analyseShooting(sessions);
  expect(trend.map(({ session }) => session.id)).toEqual(hours.slice(2));
  expect([best, worst].map((each) => [each?.session.id, each?.accuracy])).toEqual([
    ['15', 100],
    ['16', 50],
  ]);
});

test('a shot without a stance has that of its session, and other events do not count', () => {
  const far = { position_x: 80 };
  const sessions = read(
    [at('s', { stance: 'standing' }), at('other', { event_id: null })],
    [...shotsOf('s', far, { ...far, stance: 'prone' }), ...shotsOf('other', {})],
  );
  const { prone, standing, positions } = analyseShooting(sessions);
  expect([prone, standing].map(percentOf)).toEqual([0, 100]);
  expect(percentOf(positions[4]!)).toBeNull();
});

test("only the user's own empty shooting of today is continued", () => {
  const own = { type: 'race' as const, session_date: '2026-03-01', user_id: 'jana' };
  const board = [{ target_number: 1, hits: [false, false, false, false, false] }];
  const sessions = [
    at('shot', own),
    at('board', { ...own, dry_fire_results: board }),
    at('of petr', { ...own, user_id: 'petr' }),
    at('training', { ...own, type: 'training' }),
    at('yesterday', { ...own, session_date: '2026-02-28' }),
  ];
  const wanted = { userId: 'jana', today: '2026-03-01', type: 'race' } as const;
  const shots = shotsOf('shot', {});
  expect(emptySession(read(sessions, shots), wanted)).toBeUndefined();
  expect(emptySession(read([...sessions, at('empty', own)], shots), wanted)?.id).toBe('empty');
});
