import { formatSegmentTime } from '@/shared/durations';
import { emptyKmSegments, parseSegmentTime, resizeKmSegments } from './kmSegments';

test.each([
  { distance: 10.5, lengths: [...Array(10).fill(1), 0.5] },
  { distance: 2, lengths: [1, 1] },
  { distance: 0.005, lengths: [0.01] },
  { distance: 0.004, lengths: [] },
  { distance: null, lengths: [] },
  { distance: 250, lengths: [...Array(199).fill(1), 51] },
])('$distance km in segments', ({ distance, lengths }) => {
  expect(emptyKmSegments(distance).map((segment) => segment.distance_km)).toEqual(lengths);
});

test('another distance keeps the times of the kilometres that are left', () => {
  const timed = emptyKmSegments(5).map((segment, index) => ({
    ...segment,
    duration_seconds: 240 + index,
  }));
  expect(
    resizeKmSegments(timed, 3.2).map((segment) => [segment.distance_km, segment.duration_seconds]),
  ).toEqual([
    [1, 240],
    [1, 241],
    [1, 242],
    [0.2, 243],
  ]);
});

test.each([
  { text: '4:35', seconds: 275, written: '4:35' },
  { text: ' 275 ', seconds: 275, written: '4:35' },
  { text: '4:75', seconds: 315, written: '5:15' },
  { text: ':30', seconds: 30, written: '0:30' },
  { text: '4:', seconds: 240, written: '4:00' },
  { text: '59.6', seconds: 59.6, written: '1:00' },
  { text: '1:04:35', seconds: 3875, written: '64:35' },
  { text: '1:2:3:4', seconds: null },
  { text: 'abc', seconds: null },
  { text: ' ', seconds: null },
])('"$text" is $seconds seconds', ({ text, seconds, written }) => {
  expect(parseSegmentTime(text)).toBe(seconds);
  if (seconds !== null) expect(formatSegmentTime(seconds)).toBe(written);
});
