import { alignedIndex, thinnedTo } from './trendSeries';

test.each([
  [0, 1, 5, 0],
  [1, 3, 4, 2],
  [2, 3, 1, 0],
  [3, 3, 4, null],
  [-1, 3, 4, null],
  [0, 4, 0, null],
])('point %i of %i stands where of %i: %s', (index, length, otherLength, expected) => {
  expect(alignedIndex(index, length, otherLength)).toBe(expected);
});

test('a long series is thinned evenly and keeps its end', () => {
  const twelve = Array.from({ length: 12 }, (_, index) => index);
  expect(thinnedTo(twelve, 10)).toEqual([0, 2, 4, 6, 8, 10, 11]);
  expect(thinnedTo(twelve, 16)).toEqual(twelve);
  expect(thinnedTo([], 10)).toEqual([]);
});
