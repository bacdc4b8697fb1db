import { makeShootingSession, makeShot } from '@/testing/factories';
import { countAttachableShots } from './sessionShots';

const shotAt = (distance: number, target_number: number) =>
  makeShot({ position_x: 50 + distance, position_y: 50, target_number, stance: null });

test.each([
  { distance: 16.6, stance: 'prone', hits: 1 },
  { distance: 16.7, stance: 'prone', hits: 0 },
  { distance: 16.6, stance: null, hits: 1 },
  { distance: 42.5, stance: 'standing', hits: 1 },
] as const)('$stance, $distance from the centre: $hits hits', ({ distance, stance, hits }) => {
  const shots = [shotAt(distance, 1)];
  expect(countAttachableShots(makeShootingSession({ stance }), shots)).toEqual({ hits, total: 1 });
});

test('a used board stands for the shots of its target', () => {
  const session = makeShootingSession({
    stance: 'prone',
    dry_fire_results: [{ target_number: 2, hits: [true, true, true, false, false] }],
  });
  const shots = [shotAt(0, 1), shotAt(30, 1), shotAt(0, 2)];
  expect(countAttachableShots(session, shots)).toEqual({ hits: 4, total: 7 });
});
