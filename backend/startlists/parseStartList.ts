import { parseStartClock, secondsOfStarts } from '@/features/events/model/startClock';
import {
  forgetOtherNumbers,
  isEntry,
  readOcrPage,
  unreadEntries,
} from '@/features/events/startlist/model/assembleOcrRows';
import type { ReadLine } from '@/features/events/startlist/model/joinWrappedNames';
import { bandOcrLines, median, type OcrWord } from '@/features/events/startlist/model/ocrLines';
import { hasClock } from '@/features/events/startlist/model/printedClocks';
import type { ParsedStartList, StartListRow } from '@/features/events/startlist/model/startList';
import { withTimesOfDay } from '@/features/events/startlist/model/timesOfDay';

/** From the words of each page; the reference year as in `entryReaderFor`. */
export function parseStartList(
  pages: readonly OcrWord[][],
  referenceYear: number,
): Omit<ParsedStartList, 'source'> {
  let headings: readonly OcrWord[] = [];
  const read = withoutShortPages(pages).map((words) => {
    const top = words.reduce((least, { y }) => Math.min(least, y), Infinity);
    const above = headings.map((word) => ({ ...word, y: top - 2 * word.h }));
    const { lines } = readOcrPage([...above, ...words], referenceYear);
    const own = lines.filter((line) => line.words[0]!.yr > top);
    if (headings.length === 0) headings = headingsOf(own);
    return own;
  });
  const lines = read.flat();
  const entries = lines.filter(isEntry);
  // Of ranks only the first page has some below ten.
  forgetOtherNumbers(lines);
  const first = lines.findIndex(isEntry);
  const head = lines.slice(0, Math.max(first, 0));
  const rowHeight = median(entries.map(heightOf));
  const [title = null, race = null] = head
    .filter((line) => heightOf(line) > 1.1 * rowHeight)
    .map(({ text }) => text);
  // Older apps ask for no time of 0:00, and take these for times of day.
  const rows = [...withTimesOfDay(withoutRepeated(entries.map(({ row }) => row)), null)];
  return {
    title,
    race,
    date: lastDayIn(head.map(({ text }) => text).join('\n')),
    first_start: firstStartOf(rows),
    rows,
    unparsed_lines: lines.length - head.length - entries.length,
    unread: read.flatMap(unreadEntries),
  };
}

/** Many lists name their columns on the first page alone: they stand above those of the others, too. */
function headingsOf(lines: readonly ReadLine[]): readonly OcrWord[] {
  return lines[lines.findIndex(isEntry) - 1]?.words ?? [];
}

function firstStartOf(rows: readonly StartListRow[]): string | null {
  const starts = rows.flatMap(({ start_time }) => start_time ?? []);
  const seconds = secondsOfStarts(starts.map(parseStartClock)).map((each) => each ?? Infinity);
  return starts[seconds.indexOf(Math.min(...seconds))] ?? null;
}

/** One or two entries on the last page don't show where its columns end: they go below those of the page before. */
function withoutShortPages(pages: readonly OcrWord[][]): OcrWord[][] {
  const whole: OcrWord[][] = [];
  for (const words of pages) {
    const before = whole.at(-1);
    const entries = bandOcrLines(words, 0).filter(({ text }) => hasClock(text));
    if (before && entries.length < 3) {
      const bottom = Math.max(0, ...before.map(({ y, h }) => y + h));
      before.push(...words.map((word) => ({ ...word, y: word.y + bottom })));
    } else {
      whole.push([...words]);
    }
  }
  return whole;
}

const heightOf = ({ words }: ReadLine): number => median(words.map(({ h }) => h));

/** Each race of a day may have a bib 1; and some lists name all athletes twice, in another order. */
function withoutRepeated(rows: readonly StartListRow[]): StartListRow[] {
  const byKey = new Map<string, StartListRow>();
  for (const row of rows) {
    const key = [row.bib, row.name, row.start_time].join('|');
    if (!byKey.has(key)) byKey.set(key, row);
  }
  return [...byKey.values()];
}

/** "14. 2. 2026" or "2026-02-14". Lists also name the day they were printed on, which comes before the race. */
function lastDayIn(text: string): string | null {
  const days = [
    ...text.matchAll(/\b(?<day>\d{1,2})\. ?(?<month>\d{1,2})\. ?(?<year>20\d\d)\b/g),
    ...text.matchAll(/\b(?<year>20\d\d)-(?<month>\d\d)-(?<day>\d\d)\b/g),
  ].map(({ groups }) =>
    [groups!.year, groups!.month!.padStart(2, '0'), groups!.day!.padStart(2, '0')].join('-'),
  );
  return (
    days
      .filter((day) => !Number.isNaN(Date.parse(day)))
      .sort()
      .at(-1) ?? null
  );
}
