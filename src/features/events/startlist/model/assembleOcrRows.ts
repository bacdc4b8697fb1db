import { bibsOf } from './bibs';
import { changedBib } from './changedBib';
import { joinWrappedNames, type ReadLine } from './joinWrappedNames';
import {
  bandOcrLines,
  cleanWords,
  estimateSkewDegrees,
  isLevel,
  type LevelWord,
  median,
  type OcrLine,
  type OcrWord,
  setLevel,
} from './ocrLines';
import { entryReaderFor } from './parseOcrLine';
import { hasTwoEntries, isOwnStart, withoutHalfDays } from './printedClocks';
import { withoutStackedCells } from './stackedCells';
import { type StartListRow, withPage } from './startList';
import { startsOf } from './starts';
import { tableColumns } from './tableColumns';
import { entriesOf } from './tableEntries';
import { tablesBeside } from './tablesBeside';
import { withColons, withoutOtherTimes } from './timeColumns';

type Entry = ReadLine & { row: StartListRow };

export const isEntry = (line: ReadLine): line is Entry => line.row !== null;

/** What a recogniser read on one page, as entries from the top; the reference year as in `entryReaderFor`. */
export function assembleOcrRows(
  { words = [] }: { words?: readonly OcrWord[] },
  referenceYear: number,
): { rows: StartListRow[]; unread: string[]; skewDegrees: number } {
  const { lines, skewDegrees } = readOcrPage(words, referenceYear);
  const rows = lines.flatMap(({ row }) => row ?? []);
  return { rows: withPage([], rows), unread: unreadEntries(lines), skewDegrees };
}

/** All lines of a page, those that are no entries and repeated ones, too. */
export function readOcrPage(
  words: readonly OcrWord[],
  referenceYear: number,
): { lines: ReadLine[]; skewDegrees: number } {
  const printed = withColons(withoutHalfDays(cleanWords(words)));
  const skewDegrees = isLevel(printed) ? 0 : estimateSkewDegrees(printed);
  return { lines: readLevel(setLevel(printed, skewDegrees), referenceYear), skewDegrees };
}

/** What is no plain table is first made one, or several. */
function readLevel(words: readonly OcrWord[], referenceYear: number): ReadLine[] {
  const lines = bandOcrLines(withoutOtherTimes(bandOcrLines(words)));
  const unstacked = withoutStackedCells(lines);
  if (unstacked) return readLevel(unstacked, referenceYear);
  const tables = tablesBeside(lines);
  return tables
    ? tables.flatMap((table) => readLevel(table, referenceYear))
    : readTable(lines, referenceYear);
}

function readTable(printed: readonly OcrLine[], referenceYear: number): ReadLine[] {
  const entries = entriesOf(printed);
  const columns = tableColumns(entries);
  const bibs = bibsOf(printed, entries, columns);
  const startOf = startsOf(printed, entries);
  const textOf = (words: readonly LevelWord[]) =>
    hasTwoEntries(columns.textOf(words))
      ? ''
      : columns.textOf(columns.inUsualOrder(words, bibs.words));
  const readEntry = entryReaderFor(
    printed.flatMap(({ words }) => (startOf(words) ? textOf(words) : [])),
    referenceYear,
  );
  const read = (words: readonly LevelWord[]): StartListRow | null => {
    const start = startOf(words);
    const entry = start && readEntry(textOf(words));
    if (!entry) return null;
    const bib = changedBib(entry.bib, words);
    return { ...entry, ...start, ...(bib && { bib, wave: null, is_bib_unsure: true }) };
  };
  const lines = joinWrappedNames(
    printed.map((line) => ({ ...line, row: read(line.words) })),
    read,
  );
  releaseWavesReadAsBibs(lines.filter(isEntry));
  forgetOtherNumbers(lines);
  if (bibs.isUnsure) for (const { row } of lines.filter(isEntry)) row.is_bib_unsure = true;
  return lines;
}

/**
 * What stands beside a number in the column of the bibs, as "7" or in a relay "7-2", or beside a time in that of the
 * starts, and is no entry all the same.
 */
export function unreadEntries(lines: readonly ReadLine[]): string[] {
  const entries = lines.filter(isEntry);
  const bibs = entries.flatMap(
    ({ row, words }) => words.find(({ text }) => text === row.bib) ?? [],
  );
  const starts = entries.flatMap(({ words }) => words.filter(isStart).at(-1) ?? []);
  const isBeside = (word: LevelWord) =>
    (/^[1-9]\d{0,2}(?:-\d)?$/.test(word.text) && isNear(bibs, word, 1.5)) ||
    (isStart(word) && isNear(starts, word, 0.5));
  return lines
    .filter(({ row, text, words }) => !row && /\p{L}{2}/u.test(text) && words.some(isBeside))
    .map(({ text }) => text);
}

const isStart = ({ text }: LevelWord) => isOwnStart(text);

/** Within so many heights of a word from the middle of its column. */
const isNear = (column: readonly LevelWord[], { xr }: LevelWord, reach: number) =>
  Math.abs(xr - median(column.map((word) => word.xr))) < reach * median(column.map(({ h }) => h));

/** Where the bib is missing, the wave beside it was taken for one: its column tells. */
export function releaseWavesReadAsBibs(entries: readonly Entry[]): void {
  const withWave = entries.filter(({ row, words }) => row.wave !== null && words.length > 1);
  if (withWave.length < 3) return;
  const bibColumn = median(withWave.map(({ words }) => words[0]!.xr));
  const waveColumn = median(withWave.map(({ words }) => words[1]!.xr));
  const height = median(entries.flatMap(({ words }) => words.map(({ h }) => h)));
  if (waveColumn - bibColumn < height) return;
  for (const { row, words } of entries) {
    if (row.wave !== null || row.bib?.length !== 1) continue;
    const { xr } = words[0]!;
    if (Math.abs(xr - waveColumn) >= Math.abs(xr - bibColumn)) continue;
    row.wave = row.bib;
    row.bib = null;
  }
}

/**
 * Where "9" and "10" stand in one column, these are lanes or places, and nobody was born in 2010. Nor in 1985 below
 * "Shooting %".
 */
export function forgetOtherNumbers(lines: readonly ReadLine[]): void {
  const entries = lines.filter(isEntry);
  const yearOf = ({ row, words }: Entry) =>
    words
      .slice(1)
      .find(({ text }) => /^\d\d$/.test(text) && row.birth_year! % 100 === Number(text));
  const years = entries
    .filter(({ row }) => row.birth_year !== null)
    .flatMap((e) => yearOf(e) ?? []);
  const column = median(years.map(({ xr }) => xr));
  const reach = 1.5 * median(years.map(({ h }) => h));
  const digits = entries.flatMap(({ words }) =>
    words.slice(1).filter(({ text, xr }) => /^\d$/.test(text) && Math.abs(xr - column) < reach),
  );
  const isShare = lines.some(
    ({ row, words }) =>
      !row && words.some(({ text, xr }) => text.includes('%') && Math.abs(xr - column) < 2 * reach),
  );
  if (!isShare && (digits.length < 2 || digits.length * 20 < years.length)) return;
  for (const entry of entries) if (yearOf(entry)) entry.row.birth_year = null;
}
