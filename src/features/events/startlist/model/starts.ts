import { parseStartClock, startClockText } from '@/features/events/model/startClock';
import { cellsIn, type LevelWord, type OcrLine } from './ocrLines';
import { hasClock, isOwnStart, isTimeOfDay, printedClock } from './printedClocks';
import type { StartListRow } from './startList';
import { startTogether } from './tableEntries';
import { startHeading, timeColumns } from './timeColumns';
import { SEVERAL_STARTS } from './timesOfDay';

type Lines = readonly OcrLine[];

/** What a row tells of when its athlete starts. */
export type Start = Pick<StartListRow, 'start_time' | 'printed_start' | 'is_start_unsure'>;

/** Of the words of an entry; null for what is none. */
type StartReader = (words: readonly LevelWord[]) => Start | null;

export function startAt(clock: string): Start {
  const printed_start = printedClock(clock);
  const time = parseStartClock(printed_start);
  return { start_time: time && startClockText(time), printed_start };
}

export const startsOf = (lines: Lines, entries: Lines): StartReader =>
  startTogether(lines, entries) ? commonStarts(lines, entries) : ownStarts(lines);

/** All start at the time that is told above them. Where that is more than one, nobody can tell. */
function commonStarts(lines: Lines, entries: Lines): StartReader {
  const starts = new Map<LevelWord, Start>();
  let start: Start = { start_time: null };
  let told = new Set<string>();
  for (const line of lines) {
    if (entries.includes(line)) {
      if (told.size > 0) start = told.size > 1 ? { start_time: null } : startAt([...told][0]!);
      told = new Set();
      for (const word of line.words) starts.set(word, start);
    } else {
      // The title of the page may tell other times, too; that of a wave tells its start.
      const times = starts.size > 0 ? line.words.filter(isTime) : titledStarts(line.words);
      for (const { text } of times) told.add(text);
    }
  }
  return (words) => words.map((word) => starts.get(word)).find(Boolean) ?? null;
}

const isTime = ({ text }: LevelWord) => isTimeOfDay(text);

const isFirst =
  /^(?:1\.?|1st|first|erster?|prvn[íi]|pierwszy|premier|f[øo]rste|f[öo]rsta|ensimm\p{L}*|primo|prva|prv[ýy])$/iu;

/** "Start: 10:00", "Start um 10:00 Uhr". In "Start list of 9:12" it is another time. */
function titledStarts(words: readonly LevelWord[]): LevelWord[] {
  return words.flatMap(({ text }, heading) => {
    // The others start after the first one.
    if (!startHeading.test(text) || isFirst.test(words[heading - 1]?.text ?? '')) return [];
    const behind = words.slice(heading + 1, heading + 3);
    const time = behind.findIndex(isTime);
    return time === 0 ||
      (time === 1 && /^(?:[-–:]|at|time|um|kl\.?|v|ve|o|à)$/i.test(behind[0]!.text))
      ? behind[time]!
      : [];
  });
}

/**
 * Each has its own below the heading of the start. Without one either of two times that differ from entry to entry may be it;
 * else it is the latest, since lists also tell when to zero.
 */
function ownStarts(lines: Lines): StartReader {
  const columns = timeColumns(lines);
  const named = columns.filter(({ heading }) => heading === 'start').flatMap(({ words }) => words);
  const differing = columns.flatMap(({ words }) => (differ(words) ? words : []));
  return (words) => {
    const cells = timeCells(words);
    if (cells.length === 0) return null;
    const cellsOf = (times: readonly LevelWord[]) =>
      cells.filter((cell) => cell.some((time) => times.includes(time)));
    const [below, own] = [cellsOf(named), cellsOf(differing)];
    if (below.length > 0) return startIn(below);
    return startIn(own.length > 1 ? own : [cells.reduce(later)]);
  };
}

/** Groups zero together, and a time behind the first one is none of day: start and finish are the entry's own. */
function differ(times: readonly LevelWord[]): boolean {
  const clocks = times.map(({ text }) => printedClock(text));
  const isOfDay = clocks.every((clock) => Number.parseInt(clock, 10) >= 5);
  return isOfDay && clocks.length > 2 && new Set(clocks).size * 3 > clocks.length * 2;
}

/** The times of an entry. What counts from the first start is one only where no time of day is. */
function timeCells(words: readonly LevelWord[]): LevelWord[][] {
  const [times = []] = [isTimeOfDay, isOwnStart, hasClock]
    .map((isWanted) => words.filter(({ text }) => isWanted(text)))
    .filter(({ length }) => length > 0);
  return cellsIn(times);
}

function startIn([cell, ...others]: readonly LevelWord[][]): Start {
  const [time, before] = [cell!.at(-1)!, cell!.at(-2)];
  // Which of the races it is for, only the coach knows.
  if (others.length > 0) {
    const printed = [cell!, ...others].map((each) => each.at(-1)!.text);
    return { start_time: null, printed_start: printed.join(SEVERAL_STARTS) };
  }
  // A list's next version prints the new start behind the old one; an earlier one may be something else.
  const is_start_unsure = before && orderOf(time) < orderOf(before);
  return { ...startAt(time.text), ...(is_start_unsure && { is_start_unsure }) };
}

const later = (one: LevelWord[], other: LevelWord[]) =>
  orderOf(other.at(-1)!) > orderOf(one.at(-1)!) ? other : one;

/** "0:30" comes before "10:00:00". */
function orderOf({ text }: LevelWord): string {
  const clock = printedClock(text);
  return [clock.split(':').length, clock.padStart(8, '0')].join(' ');
}
