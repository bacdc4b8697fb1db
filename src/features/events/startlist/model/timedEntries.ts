import { median, type OcrLine } from './ocrLines';
import { hasClock, isOwnStart } from './printedClocks';

/** The lines with a time. Those of the entries stand below each other; a title may tell one, too, anywhere. */
export function timedEntries(lines: readonly OcrLine[]): readonly OcrLine[] {
  const timeOf = ({ words }: OcrLine) => words.filter(({ text }) => isOwnStart(text)).at(-1);
  const timed = lines.filter(({ text }) => hasClock(text));
  const column = median(timed.flatMap((line) => timeOf(line)?.xr ?? []));
  return timed.filter((line) => {
    const time = timeOf(line);
    return !time || Math.abs(time.xr - column) < time.w;
  });
}
