import { makeShootingSession, makeShot } from '@/testing/factories';
import { eventSessions, sumFigures } from './eventSessions';

const shot = (id: string, changes: Parameters<typeof makeShot>[0]) =>
  makeShot({
    id,
    shooting_session_id: 'shots',
    target_number: 1,
    position_x: 50,
    position_y: 50,
    ...changes,
  });

test('sessions stand with the latest first, and count boards, hits and no deleted shots', () => {
  const at = (id: string, session_time: string | null, changes = {}) =>
    makeShootingSession({
      id,
      event_id: 'race',
      session_date: '2026-03-01',
      session_time,
      dry_fire_results: null,
      ...changes,
    });
  const shootingSessions = [
    at('untimed', null),
    at('shots', '09:30'),
    at('board', '10:00', {
      type: 'race',
      dry_fire_results: [{ target_number: 3, hits: [true, true, true, true, false] }],
    }),
    at('deleted', '11:00', { deleted_at: '2026-03-02' }),
    at('elsewhere', '12:00', { event_id: 'other' }),
  ];
  const shots = [
    shot('hit', {}),
    shot('miss', { position_x: 90, position_y: 90, target_number: 2 }),
    shot('taken back', { deleted_at: '2026-03-02' }),
  ];
  const sessions = eventSessions({ shootingSessions, shots }, 'race');
  expect(sessions.map(({ session }) => session.id)).toEqual(['board', 'shots', 'untimed']);
  expect(sumFigures(sessions)).toEqual({ sessions: 3, targets: 3, shots: 7, hits: 5 });
  expect(sumFigures(sessions, 'race')).toEqual({ sessions: 1, targets: 1, shots: 5, hits: 4 });
});
