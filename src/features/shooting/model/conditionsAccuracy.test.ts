import { makeShootingSession, makeShot } from '@/testing/factories';
import { computeConditionsAccuracy } from './conditionsAccuracy';

const shotsOf = (shooting_session_id: string, count: number, target_number = 1, misses = 0) =>
  Array.from({ length: count }, (_, index) =>
    makeShot({ shooting_session_id, target_number, position_x: index < misses ? 0 : 50 }),
  );

test('ten shots show a bucket, nine are too few', () => {
  const sessions = [
    makeShootingSession({ id: 'calm', wind: null }),
    makeShootingSession({ id: 'windy', wind: -8, weather_conditions: 'fog' }),
    makeShootingSession({ id: 'empty', wind: 4 }),
  ];
  const shots = [
    ...shotsOf('calm', 12, 1, 4),
    ...shotsOf('windy', 9),
    ...shotsOf('another', 5),
    makeShot({ shooting_session_id: 'empty', deleted_at: '2026-01-10' }),
  ];
  expect(computeConditionsAccuracy(sessions, shots)).toEqual({
    wind: {
      visible: [{ key: 'calm', shots: 12, hits: 8, accuracy: 66.7 }],
      hidden: [{ key: 'strong', shots: 9, hits: 9, accuracy: 100 }],
    },
    weather: {
      visible: [{ key: 'snow', shots: 12, hits: 8, accuracy: 66.7 }],
      hidden: [{ key: 'other', shots: 9, hits: 9, accuracy: 100 }],
    },
    totalShots: 21,
  });
});

test('a board stands for the shots of its target', () => {
  const hits = [true, true, false, true, true];
  const session = makeShootingSession({ dry_fire_results: [{ target_number: 1, hits }] });
  const shots = [...shotsOf(session.id, 5), ...shotsOf(session.id, 5, 2)];
  const { wind } = computeConditionsAccuracy([session], shots);
  expect(wind.visible).toEqual([{ key: 'calm', shots: 10, hits: 9, accuracy: 90 }]);
});
