import {
  headingsIn,
  isBelow,
  isBibNumber,
  type LevelWord,
  leftOf,
  type OcrLine,
  rightOf,
} from './ocrLines';
import type { TableColumns } from './tableColumns';

/** Which numbers of a table are its bibs: what stands below their heading, else what looks most like them. */
export interface Bibs {
  words: ReadonlySet<LevelWord>;
  /** No heading tells, and another column could have them. */
  isUnsure: boolean;
}

/** The surest first: "Nr" and "#" may also count the lines, where another column has the bibs. */
const headings = [
  // "Bib", "StNr", "Startnummer", "St.č.", "Startovní číslo", "Nr startowy", "Dossard"; on photos "č" may be any sign.
  /^(?:bibs?|st(?:art)?[.-]*n(?:r|o|um\p{L}*)|st\.\S|\S[íi]slo|startow\p{L}*|doss\p{L}*)\.?$/iu,
  // "Pett.", "Pettorale", "Dorsal", "Kilp.nro", "Št. št.", "Štartna številka".
  /^(?:pett\p{L}*|dos|dorsal|kilp\p{L}*\.?n\p{L}*|[sš]t\. ?\S+|[sš]tart\p{L}* [sš]t\p{L}*)\.?$/iu,
  /^(?:nr|nro|no|n[°º]|č|[sš]t|num\p{L}*)\.?$/iu,
  /^#$/,
];

export const bibsOf = (
  lines: readonly OcrLine[],
  entries: readonly OcrLine[],
  columns: TableColumns,
): Bibs => bibsBelowHeading(lines, entries) ?? likeliestBibs(entries, columns);

/** Null where no heading names the bibs, or hardly any stand below it. Of two that do, nobody can tell which is wanted. */
export function bibsBelowHeading(
  lines: readonly OcrLine[],
  entries: readonly OcrLine[],
): Bibs | null {
  const above = lines.slice(0, lines.indexOf(entries[0]!)).reverse();
  for (const heading of headings) {
    const named = above.map((line) => {
      const bibs = headingsIn(line.words).filter((cell) =>
        [textOf(cell), ...cell.map(({ text }) => text)].some((text) => heading.test(text)),
      );
      // A pursuit also tells with which bib somebody ran the race before.
      const own = bibs.filter((cell) => !/sprint|quali/i.test(textOf(cell)));
      return own.length > 0 ? own : bibs;
    });
    const [nearest, another] = named.find(({ length }) => length > 0) ?? [];
    if (!nearest) continue;
    const words = another ? new Set<LevelWord>() : numbersBelow(nearest, entries);
    return another || words.size * 2 >= entries.length ? { words, isUnsure: false } : null;
  }
  return null;
}

const textOf = (cell: readonly LevelWord[]) => cell.map(({ text }) => text).join(' ');

/** On a photo a column may lean: each bib is looked for below the one before. */
function numbersBelow(heading: readonly LevelWord[], entries: readonly OcrLine[]): Set<LevelWord> {
  const bibs = new Set<LevelWord>();
  let above = heading;
  for (const { words } of entries) {
    const [bib] = words
      .filter(
        (word) => /^[1-9]\d{0,3}$/.test(word.text) && above.some((each) => isBelow(each, word)),
      )
      .sort((one, other) => distance(above, one) - distance(above, other));
    if (!bib) continue;
    bibs.add(bib);
    above = [bib];
  }
  return bibs;
}

/** To the nearest of them. */
const distance = (words: readonly LevelWord[], { xr }: LevelWord) =>
  Math.min(...words.map((word) => Math.abs(word.xr - xr)));

interface NumberColumn {
  xr: number;
  cells: Map<OcrLine, LevelWord>;
  values: number[];
  isBeforeName: boolean;
}

/** Places and lanes are numbers, too; but bibs differ, and mostly stand before the name. */
function likeliestBibs(entries: readonly OcrLine[], { nameAt }: TableColumns): Bibs {
  const columns = numberColumns(entries, nameAt).filter((column) => !areWaves(column));
  const years = columns.find((column) => areYears(column, entries));
  const others = columns.filter((column) => column !== years && differ(column));
  const own = others.filter(standApart);
  const likely = own.length > 1 && countsLines(own[0]!) ? own.slice(1) : own;
  const bibs = likely.findLast(({ isBeforeName }) => isBeforeName) ?? likely.at(-1);
  if (!bibs) return { words: new Set(), isUnsure: false };
  // Bibs that go on from line to line are no lanes: what begins with 1 beside them counts the lines.
  const areInOrder = bibs.values[0]! > 1 && risesByOne(bibs.values);
  const couldBeBibs = ({ cells, values }: NumberColumn) =>
    [...cells].some(([entry, word]) => numberOf(word) !== numberOf(bibs.cells.get(entry))) &&
    !(areInOrder && values[0] === 1 && risesByOne(values));
  const taken = new Set(columns.flatMap(({ cells }) => [...cells.values()]));
  const words = entries.flatMap((entry) => {
    const first = entry.words[0]!;
    // It may stand a little beside its column; where it is lost, the wave is first: `releaseWavesReadAsBibs`.
    return bibs.cells.get(entry) ?? (isBibNumber(first.text) && !taken.has(first) ? first : []);
  });
  return { words: new Set(words), isUnsure: others.some(couldBeBibs) };
}

const numberOf = (word: LevelWord | undefined) => Number.parseInt(word?.text ?? '', 10);

function numberColumns(
  entries: readonly OcrLine[],
  nameAt: TableColumns['nameAt'],
): NumberColumn[] {
  const columns: Pick<NumberColumn, 'xr' | 'cells'>[] = [];
  for (const entry of entries) {
    for (const word of entry.words) {
      if (!isBibNumber(word.text.replace(/\.$/, ''))) continue;
      const column = columns.find(
        ({ xr, cells }) => Math.abs(xr - word.xr) < 1.5 * word.h && !cells.has(entry),
      );
      if (column) column.cells.set(entry, word);
      else columns.push({ xr: word.xr, cells: new Map([[entry, word]]) });
    }
  }
  const most = Math.max(...columns.map(({ cells }) => cells.size));
  return columns
    .filter(({ cells }) => cells.size * 2 > most)
    .sort((one, other) => one.xr - other.xr)
    .map((column) => ({
      ...column,
      values: [...column.cells.values()].map(numberOf),
      isBeforeName: areMost(column, (words, at) => at < nameAt(words)),
    }));
}

const areMost = (
  { cells }: Pick<NumberColumn, 'cells'>,
  test: (words: readonly LevelWord[], at: number) => boolean,
) =>
  [...cells].filter(([{ words }, word]) => test(words, words.indexOf(word))).length * 2 >
  cells.size;

/** A photo may leave the same digit of some. */
const differ = ({ values }: NumberColumn) =>
  values.length - new Set(values).size <= Math.max(1, 0.3 * values.length);

/** The number of a club follows its name. */
const standApart = (column: NumberColumn) =>
  areMost(column, (words, at) => {
    const [before, word] = [words[at - 1], words[at]!];
    const isText = before && /\p{L}/u.test(before.text);
    return !isText || leftOf(word) - rightOf(before) > word.h / 2;
  });

/** Single characters that come again and again, between bib and name. */
const areWaves = (column: NumberColumn) =>
  areMost(
    column,
    (words, at) =>
      words[at]!.text.length === 1 &&
      isBibNumber(words[at - 1]?.text ?? '') &&
      /^\p{L}\D*$/u.test(words[at + 1]?.text ?? ''),
  ) && new Set(column.values).size <= Math.max(1, 0.75 * column.values.length);

/** From 1 on, or from the page before. Not where a wave follows. */
const countsLines = (column: NumberColumn) =>
  column.isBeforeName &&
  !areMost(column, (words, at) => /^\p{L}$/u.test(words[at + 1]?.text ?? '')) &&
  (areMost(column, (words, at) => words[at]!.text.endsWith('.')) || risesByOne(column.values));

/** Two digits behind the name, unless years stand elsewhere. */
function areYears(column: NumberColumn, entries: readonly OcrLine[]): boolean {
  const isElsewhere = ({ text, xr, h }: LevelWord) =>
    /^(?:0\d|(?:19|20)\d\d)$/.test(text) && Math.abs(xr - column.xr) > 1.5 * h;
  return (
    !column.isBeforeName &&
    [...column.cells.values()].every(({ text }) => text.length === 2) &&
    entries.filter(({ words }) => words.some(isElsewhere)).length * 2 <= entries.length
  );
}

/** With few exceptions. */
export function risesByOne(values: readonly number[]): boolean {
  const steps = values.slice(1).map((value, index) => value - values[index]!);
  return steps.length > 1 && steps.filter((step) => step === 1).length * 5 >= steps.length * 4;
}
