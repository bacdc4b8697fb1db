import { makeShootingSession, makeShot } from '@/testing/factories';
import { listedSessions } from './listedSessions';

const athlete = makeShootingSession().athlete_id;
const session = (id: string, fields = {}) => makeShootingSession({ id, ...fields });
const all = { type: null, stance: null };
const list = (shootingSessions: ReturnType<typeof session>[], filter = {}, shots = [makeShot()]) =>
  listedSessions({ shootingSessions, shots }, athlete, { ...all, ...filter });

test('the newest comes first', () => {
  const sessions = [
    session('early', { session_time: '08:00' }),
    session('late', { session_time: '18:00' }),
    session('newer', { session_date: '2026-01-11' }),
    session('gone', { deleted_at: '2026-01-12' }),
    session('other', { athlete_id: 'other' }),
  ];
  expect(list(sessions).map(({ id }) => id)).toEqual(['newer', 'late', 'early']);
});

test('a session without a stance is listed under that of its first shot', () => {
  const sessions = [session('a', { stance: null }), session('b', { stance: null })];
  const shots = [makeShot({ shooting_session_id: 'a', stance: 'standing' })];
  expect(list(sessions, { stance: 'standing' }, shots).map(({ id }) => id)).toEqual(['a']);
  expect(list(sessions, { stance: 'prone' }, shots).map(({ id }) => id)).toEqual(['b']);
});

test.each([
  { synced: ['2026-01-01', '2026-01-02'], kept: 'second' },
  { synced: ['2026-01-01', null], kept: 'first' },
  { synced: ['2026-01-01', '2026-01-01'], kept: 'first' },
  { synced: [null, '2026-01-01'], kept: 'second' },
])('of two copies taken at $synced the $kept stays', ({ synced, kept }) => {
  const copies = synced.map((synced_at, index) =>
    session('a', { synced_at, notes: index === 0 ? 'first' : 'second' }),
  );
  expect(list(copies).map(({ notes }) => notes)).toEqual([kept]);
});
