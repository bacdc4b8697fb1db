import { makeShot } from '@/testing/factories';
import {
  lapsOfShots,
  pairSplitsToShots,
  pruneSplitsForRemovedShots,
  type TimerSplit,
  withoutLap,
} from './timerLaps';

const shots = ['a', 'b', 'c'].map((id) => makeShot({ id }));

/** "2:a 3" is a lap of two milliseconds of shot a, then an untagged one of three. */
function laps(text: string): TimerSplit[] {
  let total = 0;
  return text.split(' ').map((lap) => {
    const [split, shotId] = lap.split(':');
    total += Number(split);
    return { total, split: Number(split), ...(shotId && { shotId }) };
  });
}

test.each([
  { taken: '1:b 2:b', splits: [null, 1, 2] },
  { taken: '1 2:board-1-0-2 3:a', splits: [1, 3, null] },
  { taken: '1:a 2:b 3:c 4', splits: [1, 2, 3] },
  { taken: '1 2 3:c', splits: [1, 2, 3] },
  { taken: '1:removed 2:a 3:c', splits: [2, null, 3] },
])('laps $taken give the shots $splits', ({ taken, splits }) => {
  expect(pairSplitsToShots(shots, laps(taken)).map((shot) => shot.split_ms)).toEqual(splits);
});

test('a removed lap joins the next, a removed shot takes its lap along', () => {
  const taken = laps('2:a 3:b 4:c');
  expect(withoutLap(taken, 1)).toEqual([
    { total: 2, split: 2, shotId: 'a' },
    { total: 9, split: 7, shotId: 'c' },
  ]);
  expect(withoutLap(taken, 0)).toEqual([
    { total: 3, split: 3, shotId: 'b' },
    { total: 7, split: 4, shotId: 'c' },
  ]);
  expect(pruneSplitsForRemovedShots(taken, ['b'])).toEqual([
    { total: 2, split: 2, shotId: 'a' },
    { total: 6, split: 4, shotId: 'c' },
  ]);
});

test('stored shots bring their laps back, unmeasured ones none', () => {
  const stored = [1200, 0, null].map((split_ms, index) => makeShot({ id: `${index}`, split_ms }));
  expect(lapsOfShots(stored)).toEqual([{ total: 1200, split: 1200, shotId: '0' }]);
});
