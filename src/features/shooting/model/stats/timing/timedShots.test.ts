import { makeTimedShooting } from '@/testing/makeTimedShooting';
import { timedShots } from './timedShots';

const rowsOf = (...timed: Parameters<typeof makeTimedShooting>[0]) => {
  const { sessions, shots } = makeTimedShooting(timed);
  return timedShots(sessions, shots);
};

test.each([
  { target: 'whose first shot is timed', splits: [9000, 2000, 2100], mounts: [9000], inBout: true },
  { target: 'with equal splits', splits: [2000, 2000, 2000], mounts: [], inBout: true },
  { target: 'without a first split', splits: [null, 2000, 2100], mounts: [], inBout: true },
  { target: 'with one split', splits: [9000, null, 0], mounts: [9000], inBout: true },
  { target: 'of six', splits: [9000, 1, 2, 3, 4, 5], mounts: [9000], inBout: false },
])('a target $target has the mounts $mounts', ({ splits, mounts, inBout }) => {
  const rows = rowsOf({ targets: [splits] });
  expect(rows.map(({ splitMs }) => splitMs)).toEqual(splits.filter(Boolean));
  expect(rows.filter(({ isSettle }) => isSettle).map(({ splitMs }) => splitMs)).toEqual(mounts);
  for (const row of rows) expect(row.inBout).toBe(inBout);
});

test('shots come in the order of sessions, targets and numbers; those of other sessions are left out', () => {
  const { sessions, shots } = makeTimedShooting([
    { targets: [[1, 2], [3]], stance: 'standing' },
    { targets: [[4]] },
    { targets: [[5]] },
  ]);
  const rows = timedShots([sessions[1]!, sessions[0]!], shots.reverse());
  expect(rows.map(({ splitMs, stance }) => [splitMs, stance])).toEqual([
    [4, 'prone'],
    [1, 'standing'],
    [2, 'standing'],
    [3, 'standing'],
  ]);
});

test.each([
  { splits: [2000, 2100, 2200, 2300, 2400, 2500, 2600, 9000], interruptions: [] },
  { splits: [2000, 2500, 3000, 3500, 4000, 4500, 5000, 12_000], interruptions: [12_000] },
  { splits: [2000, 2500, 3000, 3500, 4000, 4500, 12_000], interruptions: [] },
  { splits: [10, 9000, 9500, 10_000, 10_500, 11_000, 11_500, 9000], interruptions: [10] },
  { splits: [29_000, 30_000, 30_001], interruptions: [30_001] },
  { splits: [2000, 2000, 2000, 2000, 2000, 9000], interruptions: [9000] },
])('of the splits $splits, $interruptions are interruptions', ({ splits, interruptions }) => {
  const rows = rowsOf({ targets: [[null, ...splits]] });
  const tagged = rows.filter(({ isInterruption }) => isInterruption);
  expect(tagged.map(({ splitMs }) => splitMs)).toEqual(interruptions);
});

test('each stance and the mounts have a yardstick of their own', () => {
  const rows = rowsOf(
    { targets: [[null, 2000, 2000, 2000, 2000, 2000, 9000]] },
    { targets: [[null, 3000, 3000, 3000, 3000, 3000, 9000]], stance: 'standing' },
    { targets: [[45_000], [40_000], [60_000], [60_001]] },
  );
  const tagged = rows.filter(({ isInterruption }) => isInterruption);
  expect(tagged.map(({ splitMs, stance }) => [splitMs, stance])).toEqual([
    [9000, 'prone'],
    [60_001, 'prone'],
  ]);
});
