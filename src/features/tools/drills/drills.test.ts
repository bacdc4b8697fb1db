import { FALLBACK_POINTS_PER_MM, wholePlateDistance } from './plate';
import { calculatePosition, patterns, placeIn, trajectoryOf } from './trackingPatterns';

test.each([
  { width: 411.4, pointsPerMM: FALLBACK_POINTS_PER_MM, metres: 2.5 },
  { width: 800, pointsPerMM: FALLBACK_POINTS_PER_MM, metres: 5 },
  { width: 411.4, pointsPerMM: 17, metres: 1 },
  { width: 411.4, pointsPerMM: Number.NaN, metres: 1 },
])('$width points at $pointsPerMM a millimetre show the whole plate from $metres m', (sample) => {
  expect(wholePlateDistance(sample.width, sample.pointsPerMM)).toBe(sample.metres);
});

test.each(patterns)('$key stays in the field with the largest target', ({ key }) => {
  const [width, height, radius] = [640, 200, 50];
  const { cx, cy, ax, ay } = placeIn({ width, height }, { x: 100, y: 100 }, radius);
  for (let phase = 0; phase < 7; phase += 0.1) {
    const { x, y } = calculatePosition(key, phase, cx, cy, ax, ay);
    expect(Math.abs(x - width / 2)).toBeLessThanOrEqual(width / 2 - radius);
    expect(Math.abs(y - height / 2)).toBeLessThanOrEqual(height / 2 - radius);
  }
});

test('only what ends where it began is drawn closed', () => {
  const place = { cx: 50, cy: 50, ax: 40, ay: 40 };
  const closed = patterns.filter(({ key }) => trajectoryOf(key, place).endsWith(' Z'));
  expect(closed.map(({ key }) => key)).toEqual(['circle', 'figure8']);
});
