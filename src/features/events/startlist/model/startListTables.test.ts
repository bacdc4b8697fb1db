import { makeAthlete } from '@/testing/factories';
import { printTable } from '@/testing/printTable';
import { assembleOcrRows } from './assembleOcrRows';
import { straightenPage } from './lineSlopes';
import { matchStartList } from './matchStartList';
import { choiceOf } from './rowChoices';
import { withTimesOfDay } from './timesOfDay';

/** What the import takes over unasked from a list on which all are the coach's own. */
function readTable(seed: number) {
  const isPhoto = seed % 8 === 0;
  const { columns, words: printed, entries } = printTable(seed, isPhoto);
  const words = isPhoto ? straightenPage(printed) : printed;
  const rows = withTimesOfDay(assembleOcrRows({ words }, 2026).rows, null);
  const athletes = [...entries].map(([name, { year }]) =>
    makeAthlete({
      id: name,
      firstname: name,
      lastname: '',
      birth_date: `${year}-01-01`,
      gender: null,
    }),
  );
  const taken = matchStartList(rows, athletes, { fuzzy: true }).flatMap((match, index) => {
    const { isSelected, athleteId } = choiceOf(match, index, new Map());
    return isSelected ? { ...rows[index]!, ...entries.get(athleteId!)! } : [];
  });
  const wrong = taken.filter(
    (row) =>
      (row.bib !== null && row.bib !== row.trueBib) ||
      (row.start_time !== null && row.start_time !== row.trueStart),
  );
  return {
    wrong: wrong.map(({ name, bib, start_time }) =>
      [`seed ${seed}:`, ...columns, '|', name, bib, start_time].join(' '),
    ),
    count: taken.length,
    printed: entries.size,
  };
}

test('whatever columns a list has, no wrong bib or time is taken over unasked, and most right ones are', () => {
  const tables = Array.from({ length: 400 }, (_, seed) => readTable(seed));
  expect(tables.flatMap(({ wrong }) => wrong)).toEqual([]);
  const sum = (counts: number[]) => counts.reduce((total, count) => total + count, 0);
  const share = sum(tables.map(({ count }) => count)) / sum(tables.map(({ printed }) => printed));
  expect(share).toBeGreaterThan(0.8);
});
