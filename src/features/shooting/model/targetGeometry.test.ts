import { makeShot } from '@/testing/factories';
import {
  calculateAccuracyStats,
  calculateHitPercentage,
  clockHour,
  countHits,
  isHit,
} from './targetGeometry';

test.each([
  { x: 50, y: 50, prone: true, standing: true },
  { x: 50, y: 66.5, prone: true, standing: true },
  { x: 50, y: 66.6, prone: false, standing: true },
  { x: 92.5, y: 50, prone: false, standing: true },
  { x: 50, y: 92.51, prone: false, standing: false },
  { x: 5, y: 5, prone: false, standing: false },
])('a shot at $x, $y', ({ x, y, prone, standing }) => {
  expect([isHit(x, y, 'prone'), isHit(x, y, 'standing')]).toEqual([prone, standing]);
});

test.each([
  { x: 50, y: 40, hour: 12 },
  { x: 60, y: 50, hour: 3 },
  { x: 50, y: 60, hour: 6 },
  { x: 40, y: 50, hour: 9 },
  { x: 49, y: 40, hour: 12 },
  { x: 45, y: 41, hour: 11 },
])('$x, $y is at $hour o’clock', ({ x, y, hour }) => expect(clockHour(x, y)).toBe(hour));

test("a shot's own stance wins over the session's, and prone is the rule", () => {
  const offCentre = { position_y: 80 };
  const withoutStance = makeShot({ ...offCentre, stance: null });
  expect(countHits([withoutStance])).toBe(0);
  expect(countHits([withoutStance], 'standing')).toBe(1);
  expect(countHits([makeShot({ ...offCentre, stance: 'prone' })], 'standing')).toBe(0);
});

test('the accuracy of both stances', () => {
  const shots = [50, 60, 80].map((position_y) => makeShot({ position_y }));
  shots.push(...[50, 90].map((position_y) => makeShot({ position_y, stance: 'standing' })));
  expect(calculateAccuracyStats(shots)).toEqual({
    total: 5,
    hits: 4,
    misses: 1,
    hitPercentage: 80,
    proneHits: 2,
    proneTotal: 3,
    pronePercentage: 200 / 3,
    standingHits: 2,
    standingTotal: 2,
    standingPercentage: 100,
  });
  expect(new Set(Object.values(calculateAccuracyStats([])))).toEqual(new Set([0]));
  expect(calculateHitPercentage([])).toBe(0);
});
