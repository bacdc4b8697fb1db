import { makeShootingSession, makeShot } from '@/testing/factories';
import {
  boardTotals,
  buildDryFireResults,
  combineWithBoard,
  sessionTotals,
  toggleSlot,
} from './dryFireBoard';

const misses = [false, false, false, false, false];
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

test('a board counts instead of the shots plotted on its target, even with five misses', () => {
  const session = makeShootingSession({ dry_fire_results: [{ target_number: 2, hits: misses }] });
  const shots = [...shotsOn(1, 2), ...shotsOn(2, 5)];
  expect(sessionTotals(session, shots)).toEqual({ hits: 2, shots: 7, misses: 5 });

  const target = { shots: shotsOn(1, 3), stance: 'prone' as const };
  expect(combineWithBoard([target, { ...target, dryFireHits: misses }])).toEqual({
    hits: 3,
    shots: 8,
    misses: 5,
  });
});

test('an empty board is none, and a short one still stands for five shots', () => {
  const results = [
    { target_number: 1, hits: [] },
    { target_number: 2, hits: [true, true, false] },
  ];
  expect(boardTotals(results)).toEqual({ hits: 2, shots: 5, misses: 3 });
  expect(buildDryFireResults([{ targetNumber: 1 }, { targetNumber: 3, dryFireHits: [] }])).toEqual(
    [],
  );
});
