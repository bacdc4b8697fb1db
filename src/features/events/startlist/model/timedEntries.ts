import { median, type OcrLine } from './ocrLines';
import { hasClock, isOwnStart } from './printedClocks';

/** The lines with a time, from the first one that stands in the column of most: a title above may tell one, too. */
export function timedEntries(lines: readonly OcrLine[]): readonly OcrLine[] {
  const timeOf = ({ words }: OcrLine) => words.filter(({ text }) => isOwnStart(text)).at(-1);
  const timed = lines.filter(({ text }) => hasClock(text));
  const column = median(timed.flatMap((line) => timeOf(line)?.xr ?? []));
  const first = timed.findIndex((line) => {
    const time = timeOf(line);
    return !time || Math.abs(time.xr - column) < time.w;
  });
  return timed.slice(Math.max(first, 0));
}
