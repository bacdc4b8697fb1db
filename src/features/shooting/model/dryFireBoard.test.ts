import { makeShootingSession, makeShot } from '@/testing/factories';
import {
  boardTotals,
  buildDryFireResults,
  combineWithBoard,
  sessionTotals,
  toggleSlot,
} from './dryFireBoard';

const misses = [false, false, false, false, false];
const oneHit = [false, true, false, false, false];
const twoHits = [true, true, false, false, false];
const hit = { position_x: 50, position_y: 50 };
const shotsOn = (target_number: number, count: number) =>
  Array.from({ length: count }, (_, index) =>
    makeShot({ ...hit, id: `${target_number}-${index}`, target_number }),
  );

test.each([
  { board: undefined, slot: 2, after: [false, false, true, false, false] },
  { board: [true, true], slot: 0, after: [true, false, false, false, false] },
  { board: [true, true, true, true, true], slot: 4, after: [true, true, true, true, false] },
  { board: undefined, slot: 5, after: misses },
])('pressing slot $slot of $board', ({ board, slot, after }) => {
  expect(toggleSlot(board, slot)).toEqual(after);
});

test.each([
  { name: 'a tally, in place of plotted shots', board: twoHits, plotted: 5, hits: 2, shots: 5 },
  { name: 'a poor tally, beside some of its shots', board: oneHit, plotted: 4, hits: 1, shots: 5 },
  { name: 'a plotted series, whatever slot slipped', board: oneHit, plotted: 5, hits: 5, shots: 5 },
  { name: 'five misses without a plotted shot', board: misses, plotted: 0, hits: 0, shots: 5 },
  {
    name: 'a group of three, after a slot tapped back',
    board: misses,
    plotted: 3,
    hits: 3,
    shots: 3,
  },
])('what counts is $name', ({ board, plotted, hits, shots }) => {
  const session = makeShootingSession({ dry_fire_results: [{ target_number: 2, hits: board }] });
  const own = shotsOn(2, plotted);
  expect(sessionTotals(session, [...shotsOn(1, 2), ...own])).toMatchObject({
    hits: hits + 2,
    shots: shots + 2,
  });
  expect(combineWithBoard([{ shots: own, stance: 'prone', dryFireHits: board }])).toMatchObject({
    hits,
    shots,
  });
});

test('an empty board is none, and a short one still stands for five shots', () => {
  const results = [
    { target_number: 1, hits: [] },
    { target_number: 2, hits: [true, true, false] },
  ];
  expect(boardTotals(results, [])).toEqual({ hits: 2, shots: 5, misses: 3 });
  expect(buildDryFireResults([{ targetNumber: 1 }, { targetNumber: 3, dryFireHits: [] }])).toEqual(
    [],
  );
});
