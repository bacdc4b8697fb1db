import { pushLimit, stopLimit } from './zoneLimits';

const limits = ([zone1_max, zone2_max, zone3_max, zone4_max]: number[]) =>
  ({ zone1_max, zone2_max, zone3_max, zone4_max }) as Parameters<typeof stopLimit>[0];

test.each([
  { from: [120, 140, 160, 180], zone: 2, bpm: 150, to: [120, 150, 160, 180] },
  { from: [120, 140, 160, 180], zone: 2, bpm: 170, to: [120, 159, 160, 180] },
  { from: [120, 121, 160, 180], zone: 2, bpm: 120, to: [120, 121, 160, 180] },
  { from: [120, 121, 160, 180], zone: 1, bpm: 121, to: [120, 121, 160, 180] },
  { from: [120, 140, 160, 180], zone: 1, bpm: 60, to: [80, 140, 160, 180] },
  // Calculated from a maximum of 250.
  { from: [150, 175, 200, 225], zone: 4, bpm: 224, to: [150, 175, 200, 220] },
] as const)('zone $zone of $from goes to $bpm, but not past its neighbours', (move) => {
  expect(stopLimit(limits([...move.from]), move.zone, move.bpm)).toEqual(limits([...move.to]));
});

test.each([
  { from: [120, 140, 160, 180], zone: 4, bpm: 80, to: [80, 81, 82, 83] },
  { from: [120, 140, 160, 180], zone: 1, bpm: 220, to: [217, 218, 219, 220] },
  { from: [120, 139, 140, 180], zone: 2, bpm: 140, to: [120, 140, 141, 180] },
  { from: [120, 140, 141, 180], zone: 3, bpm: 140, to: [120, 139, 140, 180] },
  { from: [80, 81, 82, 83], zone: 2, bpm: 80, to: [80, 81, 82, 83] },
] as const)('zone $zone of $from goes to $bpm and pushes its neighbours', (move) => {
  expect(pushLimit(limits([...move.from]), move.zone, move.bpm)).toEqual(limits([...move.to]));
});
