import { parseStartClock, startClockText } from '@/features/events/model/startClock';
import type { OcrLine } from './ocrLines';
import { isTimeOfDay, printedClock } from './printedClocks';
import type { StartListRow } from './startList';

type Word = OcrLine['words'][number];

const isNumber = ({ text }: Word) => /^[1-9]\d{0,3}$/.test(text);

/**
 * A list's next version crosses out what has changed and prints the new bib or start behind it: "7 37". A line through a
 * text can't be read, so the coach has to look.
 */
export function withChangedCells(row: StartListRow, words: readonly Word[]): StartListRow {
  const pairs = words.slice(1).flatMap((word, index) => {
    const before = words[index]!;
    const gap = word.xr - before.xr - (word.w + before.w) / 2;
    // More than a space parts two columns.
    return gap < word.h / 2 ? { before, word } : [];
  });
  const changed = { ...row };
  const bibs = pairs.find(
    ({ before, word }) =>
      isNumber(before) && isNumber(word) && [before.text, word.text].includes(row.bib ?? ''),
  );
  if (bibs) Object.assign(changed, { bib: bibs.word.text, wave: null, is_bib_unsure: true });
  // A later one was taken already.
  const starts = pairs.find(({ before, word }) => isEarlier(word.text, before.text));
  const start = starts && parseStartClock(printedClock(starts.word.text));
  if (start) {
    const printed_start = printedClock(starts.word.text);
    Object.assign(changed, {
      start_time: startClockText(start),
      printed_start,
      is_start_unsure: true,
    });
  }
  return changed;
}

/** In the night and in minutes alone a smaller number tells nothing. */
function isEarlier(time: string, other: string): boolean {
  if (!isTimeOfDay(time) || !isTimeOfDay(other)) return false;
  const [one, two] = [time, other].map((text) => printedClock(text).padStart(8, '0'));
  return time.length === other.length && one! < two! && Number.parseInt(time, 10) >= 5;
}
