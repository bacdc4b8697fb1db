import { makeEquipment, makeShootingSession } from '@/testing/factories';
import { buildCorrectionHistory, formatClicks } from './correctionHistory';

test('zeroings and turned sights are listed, oldest first', () => {
  const day = '2026-01-10';
  const sessions = [
    makeShootingSession({ id: 'noon', session_time: '12:00', correction_vertical: -2.7 }),
    makeShootingSession({ id: 'untimed', session_time: null, type: 'zeroing', stance: null }),
    makeShootingSession({ id: 'earlier', session_date: '2026-01-09', correction_horizontal: 2.7 }),
    makeShootingSession({ id: 'untouched' }),
    makeShootingSession({ id: 'deleted', type: 'zeroing', deleted_at: day }),
  ];
  const bare = { weather_conditions: null, equipment_id: 'sold', wind: undefined };
  const rifle = makeEquipment();
  const history = buildCorrectionHistory(
    sessions.map((session) =>
      session.id === 'noon'
        ? { ...session, equipment_id: rifle.id, wind: 0 }
        : { ...session, ...bare },
    ),
    [rifle],
  );
  const common = { type: 'training', stance: 'prone', wind: null, weather: null, rifle: null };
  expect(history).toEqual([
    { ...common, sessionId: 'earlier', date: '2026-01-09', time: '10:15', h: 2, v: 0 },
    {
      ...common,
      sessionId: 'untimed',
      date: day,
      time: null,
      type: 'zeroing',
      stance: null,
      h: 0,
      v: 0,
    },
    {
      ...common,
      sessionId: 'noon',
      date: day,
      time: '12:00',
      h: 0,
      v: -2,
      wind: 0,
      weather: '{"temperature":-6,"conditions":"snow"}',
      rifle: rifle.name,
    },
  ]);
});

test.each([
  [3, '+3'],
  [0, '0'],
  [-3, '-3'],
])('%d clicks are written %s', (clicks, text) => {
  expect(formatClicks(clicks)).toBe(text);
});
