import {
  parseStartClock,
  type StartClock,
  startClockText,
} from '@/features/events/model/startClock';
import type { StartListRow } from './startList';

/** Stands between the starts of two races, where a list has both. */
export const SEVERAL_STARTS = ' / ';

export const haveSeveralStarts = (rows: readonly StartListRow[]): boolean =>
  rows.some(({ printed_start }) => printed_start?.includes(SEVERAL_STARTS));

const hourOf = (printed: string) => Number(printed.split(':')[0]);

/** "0:30" is half a minute then, and "1:00:30" an hour and a half minute. */
const secondsIn = (printed: string) =>
  printed.split(':').reduce((seconds, part) => seconds * 60 + Number(part), 0);

const printedOf = (rows: readonly StartListRow[]) =>
  rows.flatMap(({ printed_start }) => printed_start ?? []);

/** A race that begins late goes on after midnight; no other starts in those hours. */
const isLate = (printed: readonly string[]): boolean =>
  printed.length > 1 && printed.slice(0, 2).every((time) => hourOf(time) >= 20);

/** Whether the list counts minutes from the first start, in place of telling times of day. */
export function countsFromZero(rows: readonly StartListRow[]): boolean {
  const printed = printedOf(rows);
  // Some lists write 24:00:30 after midnight.
  const [first, last] = isLate(printed) ? [0, 24] : [5, 23];
  const isHour = (hour: number) => hour >= first && hour <= last;
  // Of an hour's race the times in the middle could be times of day; and a single one may be misread.
  const odd = printed.filter((time) => time.startsWith('+') || !isHour(hourOf(time)));
  return odd.length * 5 > printed.length || areHalfHours(printed);
}

/** Nobody starts ten minutes after the one before: these are minutes and seconds, of a list's second page. */
function areHalfHours(printed: readonly string[]): boolean {
  const times = printed.filter((time) => /^\d+:\d+$/.test(time)).map(secondsIn);
  const steps = times.slice(1).map((time, index) => time - times[index]!);
  return steps.length > 1 && steps.filter((step) => step >= 10).length * 2 > steps.length;
}

/** A list that counts from 0:00 tells no time of day until somebody says when that is. */
export function withTimesOfDay(
  rows: readonly StartListRow[],
  zero: StartClock | null,
): readonly StartListRow[] {
  if (!countsFromZero(rows)) return isLate(printedOf(rows)) ? withoutHour24(rows) : rows;
  const first = zero && secondsIn(startClockText(zero));
  return rows.map((row) => {
    const isKnown = first !== null && row.printed_start && !haveSeveralStarts([row]);
    return {
      ...row,
      start_time: isKnown ? clockAt(first + secondsIn(row.printed_start!)) : null,
    };
  });
}

function withoutHour24(rows: readonly StartListRow[]): readonly StartListRow[] {
  const isAfterMidnight = ({ printed_start }: StartListRow) => /^24:/.test(printed_start ?? '');
  if (!rows.some(isAfterMidnight)) return rows;
  return rows.map((row) => {
    const time = isAfterMidnight(row) && parseStartClock(row.printed_start!.replace('24', '0'));
    return time ? { ...row, start_time: startClockText(time) } : row;
  });
}

function clockAt(seconds: number): string {
  return startClockText({
    hours: Math.floor(seconds / 3600) % 24,
    minutes: Math.floor(seconds / 60) % 60,
    seconds: seconds % 60,
  });
}
