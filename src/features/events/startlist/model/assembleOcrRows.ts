import { bibsOf, inUsualOrder } from './bibs';
import { withChangedCells } from './changedCells';
import { type CommonStart, commonStartOf } from './commonStart';
import { joinWrappedNames, type ReadLine } from './joinWrappedNames';
import {
  bandOcrLines,
  cleanWords,
  estimateSkewDegrees,
  isLevel,
  median,
  type OcrLine,
  type OcrWord,
  setLevel,
} from './ocrLines';
import { lineReaderFor } from './parseOcrLine';
import {
  hasTwoEntries,
  isOwnStart,
  isTimeOfDay,
  withColons,
  withOneClock,
  withoutHalfDays,
} from './printedClocks';
import { withoutStackedCells } from './stackedCells';
import { startCells, withColonsInStarts, withoutOtherTimes } from './startCells';
import { type StartListRow, withPage } from './startList';
import { tableColumns } from './tableColumns';
import { tablesBeside } from './tablesBeside';
import { timedEntries } from './timedEntries';
import { SEVERAL_STARTS } from './timesOfDay';

type Entry = ReadLine & { row: StartListRow };

export const isEntry = (line: ReadLine): line is Entry => line.row !== null;

/** What a recogniser read on one page, as entries from the top; the reference year as in `lineReaderFor`. */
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
  const inWholeDays = withColonsInStarts(withColons(withoutHalfDays(cleanWords(words))));
  const skewDegrees = isLevel(inWholeDays) ? 0 : estimateSkewDegrees(inWholeDays);
  return { lines: readLevel(setLevel(inWholeDays, skewDegrees), referenceYear), skewDegrees };
}

/** What is no plain table is first made one, or several. */
function readLevel(words: readonly OcrWord[], referenceYear: number): ReadLine[] {
  const level = bandOcrLines(words);
  const unstacked = withoutStackedCells(level);
  if (unstacked) return readLevel(unstacked, referenceYear);
  const cleaned = withoutOtherTimes(level);
  const common = commonStartOf(cleaned);
  if (common) return readWithCommonStart(common, referenceYear);
  const tables = tablesBeside(cleaned);
  return tables.length > 1
    ? tables.flatMap((table) => readLevel(table, referenceYear))
    : readTable(bandOcrLines(cleaned), referenceYear);
}

function readTable(printed: readonly OcrLine[], referenceYear: number): ReadLine[] {
  const entries = timedEntries(printed);
  const columns = tableColumns(entries);
  const bibs = bibsOf(printed, entries, columns);
  const textOf = (words: readonly Word[], starts = startCells(words, printed)) => {
    if (hasTwoEntries(columns.textOf(words))) return '';
    const own = columns
      .withNameFirst(words)
      .filter((word) => !isTimeOfDay(word.text) || starts.some((cell) => cell.includes(word)));
    return withOneClock(columns.textOf(inUsualOrder(own, bibs.words)));
  };
  const readLine = lineReaderFor(
    printed.map((line) => textOf(line.words)),
    referenceYear,
  );
  const read = (words: readonly Word[]) => {
    const starts = startCells(words, printed);
    const row = readLine(textOf(words, starts));
    if (!row) return null;
    if (starts.length < 2) return withChangedCells(row, words);
    // Which of the races it is for, only the coach knows.
    const printed_start = starts.map((cell) => cell.at(-1)!.text).join(SEVERAL_STARTS);
    return { ...row, start_time: null, printed_start };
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

function readWithCommonStart(
  { words, isKnown, isAdded }: CommonStart,
  referenceYear: number,
): ReadLine[] {
  return readLevel(words, referenceYear).map((line) => {
    const printed = line.words.filter((word) => !isAdded(word));
    const row = line.row && { ...line.row };
    if (row && !isKnown(line.words)) {
      row.start_time = null;
      delete row.printed_start;
    }
    return { words: printed, text: printed.map(({ text }) => text).join(' '), row };
  });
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
  const isBeside = (word: Word) =>
    (/^[1-9]\d{0,2}(?:-\d)?$/.test(word.text) && isBelow(bibs, word, 1.5)) ||
    (isStart(word) && isBelow(starts, word, 0.5));
  return lines
    .filter(({ row, text, words }) => !row && /\p{L}{2}/u.test(text) && words.some(isBeside))
    .map(({ text }) => text);
}

type Word = ReadLine['words'][number];

const isStart = ({ text }: Word) => isOwnStart(text);

/** Within so many heights of a word from the middle of its column. */
const isBelow = (column: readonly Word[], { xr }: Word, reach: number) =>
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
