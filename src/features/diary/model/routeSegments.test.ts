import { buildKmSegmentsFromRoute, distanceBetween, type RoutePoint } from './routeSegments';

const METRES_A_DEGREE = distanceBetween(
  { latitude: 0, longitude: 15 },
  { latitude: 1, longitude: 15 },
);

/** North along a meridian, a fix a minute. */
const route = (
  fixes: { metres: number; altitude?: number; horizontal?: number; vertical?: number }[],
): RoutePoint[] =>
  fixes.map(({ metres, altitude = 600, horizontal = 5, vertical = 5 }, minute) => ({
    latitude: metres / METRES_A_DEGREE,
    longitude: 15,
    altitude,
    horizontalAccuracy: horizontal,
    verticalAccuracy: vertical,
    date: new Date(Date.UTC(2026, 0, 10, 9, minute)),
  }));
const at = (...metres: number[]) => route(metres.map((each) => ({ metres: each })));

test('a degree is as long on a meridian as on the equator', () => {
  const onEquator = distanceBetween({ latitude: 0, longitude: 0 }, { latitude: 0, longitude: 1 });
  expect(METRES_A_DEGREE).toBeCloseTo(111_195, 0);
  expect(onEquator).toBeCloseTo(METRES_A_DEGREE, 3);
});

test.each<{ rule: string; points: RoutePoint[]; lengths: number[]; seconds?: (number | null)[] }>([
  { rule: 'the last 30 m are dropped', points: at(0, 500, 1000.1, 1030), lengths: [1] },
  { rule: 'a rest counts', points: at(0, 1000.1, 2000.1, 2400), lengths: [1, 1, 0.4] },
  {
    rule: 'a wide step ends two',
    points: at(0, 2500),
    lengths: [1, 1, 0.5],
    seconds: [60, null, null],
  },
  { rule: 'one fix is no route', points: at(0), lengths: [] },
  {
    rule: 'inaccurate fixes are left out',
    points: route([
      { metres: 0 },
      { metres: 9000, horizontal: 60 },
      { metres: 5000, horizontal: -1 },
      { metres: 600 },
    ]),
    lengths: [0.6],
    seconds: [180],
  },
])('$rule', ({ points, lengths, seconds }) => {
  const segments = buildKmSegmentsFromRoute([...points].reverse());
  expect(segments.map(({ distance_km }) => distance_km)).toEqual(lengths);
  if (seconds) expect(segments.map(({ duration_seconds }) => duration_seconds)).toEqual(seconds);
});

test('a climb counts from 3 m on, a heart rate within its kilometre', () => {
  const points = route([
    { metres: 0, altitude: 100 },
    { metres: 100, altitude: 102 },
    { metres: 200, altitude: 104 },
    { metres: 300, altitude: 150, vertical: 20 },
    { metres: 400, altitude: 101 },
  ]);
  const beat = (minute: number, hr: number) => ({
    timestamp: new Date(Date.UTC(2026, 0, 10, 9, minute)),
    hr,
  });
  expect(buildKmSegmentsFromRoute(points, [beat(0, 120), beat(4, 141), beat(5, 190)])).toEqual([
    {
      segment_number: 1,
      distance_km: 0.4,
      duration_seconds: 240,
      heart_rate_avg: 131,
      elevation_gain_m: 4,
    },
  ]);
});
