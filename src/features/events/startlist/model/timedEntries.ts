import { median, type OcrLine } from './ocrLines';
import { hasClock, isOwnStart } from './printedClocks';

/**
 * The lines with a time, from the first one that stands in the column of most: a title above may tell one, too. So may
 * the foot of the page, where no number stands below the others.
 */
export function timedEntries(lines: readonly OcrLine[]): readonly OcrLine[] {
  const timesOf = ({ words }: OcrLine) => words.filter(({ text }) => isOwnStart(text));
  const timed = lines.filter(({ text }) => hasClock(text));
  const column = median(timed.flatMap(timesOf).map(({ xr }) => xr));
  const isInColumn = (line: OcrLine) => {
    const times = timesOf(line);
    return times.length === 0 || times.some(({ xr, w }) => Math.abs(xr - column) < w);
  };
  const numbersOf = ({ words }: OcrLine) => words.filter(({ text }) => /^[1-9]\d{0,3}$/.test(text));
  const bibs = median(timed.filter(isInColumn).flatMap((line) => numbersOf(line)[0]?.xr ?? []));
  const isEntry = (line: OcrLine) =>
    isInColumn(line) || numbersOf(line).some(({ xr, h }) => Math.abs(xr - bibs) < 3 * h);
  return timed.slice(Math.max(timed.findIndex(isInColumn), 0), timed.findLastIndex(isEntry) + 1);
}
