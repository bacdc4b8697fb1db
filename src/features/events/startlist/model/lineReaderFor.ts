import { forms, parseOcrLine, plainForms } from './parseOcrLine';
import { clockForm, hasClock } from './printedClocks';
import type { StartListRow } from './startList';
import { COLUMN_END } from './tableColumns';

/** Gives a line as one that begins with the bib and ends with the start time, if its columns stand in this order. */
function ordered(...columns: ('bib' | 'clock' | 'rest')[]): (line: string) => string | null {
  // A year of birth is no bib.
  const forms = {
    bib: String.raw`(?!(?:19|20)\d\d\b)[1-9]\d{0,3}`,
    clock: clockForm,
    rest: String.raw`\D.+?`,
  };
  const order = columns.map((name) => `(?<${name}>${forms[name]})`).join(String.raw`\s`);
  const whole = new RegExp(`^${order}$`, 'su');
  return (line) => {
    const { bib, rest, clock } = whole.exec(line)?.groups ?? {};
    // Where columns are known, the number at the end of "SC 12" is the club's.
    const isOfClub = line.includes(COLUMN_END) && line.includes(`${rest} ${bib}`);
    return bib && !isOfClub ? `${bib} ${rest} ${clock}` : null;
  };
}

const columnOrders = [
  (line: string) => line,
  // Behind a number that only counts the lines.
  (line: string) => /^\d{1,3}\.?\s(\d{1,3}\s\D.+)$/su.exec(line)?.[1] ?? null,
  // Before the number that a federation gives its athletes; a count of the lines may come first.
  (line: string) => {
    const [, bib, rest] = /^(?:\d{1,3}\.?\s)?(\d{1,3})\s[A-Z]*\d{4,}\s(\D.+)$/su.exec(line) ?? [];
    return bib ? `${bib} ${rest}` : null;
  },
  ordered('bib', 'clock', 'rest'),
  ordered('clock', 'bib', 'rest'),
  ordered('clock', 'rest', 'bib'),
  ordered('rest', 'clock', 'bib'),
  ordered('rest', 'bib', 'clock'),
];

export type LineReader = (text: string) => StartListRow | null;

const readersFor = (wanted: RegExp[], referenceYear: number): LineReader[] =>
  columnOrders.map((inOrder) => (text) => {
    const line = inOrder(text);
    return line === null ? null : parseOcrLine(line, referenceYear, wanted);
  });

/**
 * How the lines of a page are to be read, with `COLUMN_END` where columns are known: lists put them in different
 * orders. The one counts that most lines follow. The year in which the list was printed tells the century of a birth year.
 */
export function lineReaderFor(
  lines: readonly string[],
  referenceYear: number,
  beginWithBibs = false,
): LineReader {
  if (!beginWithBibs && isNumbered(lines)) {
    const read = readerOfMost(lines.map(withoutPlace), referenceYear);
    const rows = lines.flatMap((line) => read(withoutPlace(line)) ?? []);
    if (haveBibs(rows, lines)) return (line) => read(withoutPlace(line));
  }
  return readerOfMost(lines, referenceYear);
}

/** The line without its place on the list. A single letter behind it is a wave, which follows the bib. */
const withoutPlace = (line: string): string =>
  line.replace(/^\d{1,3}\.?\s(?!\w\s)(?=\D|\d\d?[:h])/, '');

/** Whether the entries begin with 1, 2, 3 …, or go on from the page before. */
const isNumbered = (lines: readonly string[]): boolean =>
  risesByOne(lines.filter(hasClock).map((line) => Number.parseInt(line, 10)));

/** With few exceptions. */
export function risesByOne(values: readonly number[]): boolean {
  const steps = values.slice(1).map((value, index) => value - values[index]!);
  return steps.length > 1 && steps.filter((step) => step === 1).length * 5 >= steps.length * 4;
}

/** Bibs often are 1, 2, 3 … themselves: only other numbers that could be bibs, and no years of birth, tell that they aren't. */
function haveBibs(rows: readonly StartListRow[], lines: readonly string[]): boolean {
  const bibs = new Set(rows.map(({ bib }) => bib));
  const canBeYears = rows.every(({ bib, birth_year }) => bib?.length === 2 && !birth_year);
  return bibs.size * 5 >= lines.filter(hasClock).length * 4 && !canBeYears;
}

function readerOfMost(lines: readonly string[], referenceYear: number): LineReader {
  const timed = lines.filter(hasClock).length;
  const [usual, ...others] = [forms, plainForms].map((wanted) => {
    const readers = readersFor(wanted, referenceYear);
    const counts = readers.map((read, index) => {
      const rows = lines.flatMap((line) => read(line) ?? []);
      // By chance a few lines fit any order.
      return isLikely(rows) && (index === 0 || rows.length * 2 > timed) ? rows.length : 0;
    });
    const most = Math.max(...counts);
    return { read: readers[counts.indexOf(most)]!, most };
  });
  // Of a line with more columns a name alone would take in the club.
  const kinds = [usual!, ...others];
  const found = kinds.find(({ most }) => most * 2 > timed) ?? kinds.find(({ most }) => most > 0);
  return found?.read ?? (() => null);
}

/** Bibs differ and waves don't: else these numbers were something else, such as a count of the lines and the bib. */
function isLikely(rows: readonly StartListRow[]): boolean {
  const waves = rows.flatMap(({ wave }) => wave ?? []);
  if (waves.length > 1 && new Set(waves).size * 3 > waves.length * 2) return false;
  return rows.length < 3 || new Set(rows.map(({ bib }) => bib)).size * 2 >= rows.length;
}
