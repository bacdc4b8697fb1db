import type { OcrLine } from './ocrLines';
import { isTimeOfDay } from './printedClocks';

type Word = OcrLine['words'][number];

/** "Start", "Startzeit", "Čas startu", "Heure de départ"; no start number. */
const startHeading = /^(?:start(?:zeit|time|u)?|d[ée]part)[.:]?$/i;

/**
 * The cells of an entry's times that stand below a heading of the start: beside it some lists tell when to zero or to
 * finish. Two cells are the starts of two races. Where no heading tells, all times are in one.
 */
export function startCells(words: readonly Word[], lines: readonly OcrLine[]): readonly Word[][] {
  const times = words.filter(({ text }) => isTimeOfDay(text));
  const cells: Word[][] = [];
  for (const time of times) {
    const before = cells.at(-1)?.at(-1);
    // A changed start stands beside the one that is crossed out.
    const isSameCell = before && time.xr - before.xr - (time.w + before.w) / 2 < 0.6 * time.h;
    if (isSameCell) cells.at(-1)!.push(time);
    else cells.push([time]);
  }
  if (cells.length < 2) return [times];
  const above = lines.filter((line) => line.words[0]!.yr < times[0]!.yr).reverse();
  for (const heading of above) {
    const named = heading.words.filter(({ text }) => startHeading.test(text));
    const starts = cells.filter((cell) =>
      cell.some(({ xr, w }) =>
        named.some((name) => Math.abs(name.xr - xr) < Math.max(name.w, w) / 2),
      ),
    );
    if (starts.length > 0) return starts;
  }
  return [times];
}
