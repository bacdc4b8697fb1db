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

/** Whether only the coach can tell when the first start is, from which the list counts minutes. */
export const countsFromZero = (rows: readonly StartListRow[]): boolean =>
  hasMinutesAlone(rows) && !startsBelowWholeTimes(rows);

function hasMinutesAlone(rows: readonly StartListRow[]): boolean {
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

/** No race goes on for so long: these are times of day. */
const isWhole = (printed: string): boolean => secondsIn(printed) >= 5 * 60 * 60;

/**
 * In seconds, where minutes stand below a time of day. It tells their hour ("10:05:00", "05:30"), or they count from it, as
 * in a pursuit ("13:15:00", "+0:13"): starts only get later down the list.
 */
function startsBelowWholeTimes(rows: readonly StartListRow[]): (number | null)[] | null {
  const printed = rows.map(({ printed_start }) => printed_start);
  if (!isWhole(printedOf(rows)[0] ?? '')) return null;
  const countFrom = (base: (whole: number) => number) => {
    let above = 0;
    return printed.map((time) => {
      if (!time) return null;
      if (isWhole(time)) above = secondsIn(time);
      return isWhole(time) ? above : base(above) + secondsIn(time);
    });
  };
  const areRising = (starts: readonly (number | null)[]) => {
    const known = starts.filter((start) => start !== null);
    return known.every((start, index) => index === 0 || start >= known[index - 1]!);
  };
  const hourOf = (whole: number) => whole - (whole % 3600);
  return [countFrom(hourOf), countFrom((whole) => whole)].find(areRising) ?? null;
}

/** Who begins each race: where several count from 0:00, the first minute stands again, and starts get later below it. */
export function firstOfEachRace(rows: readonly StartListRow[]): readonly StartListRow[] {
  const timed = rows.filter(({ printed_start }) => printed_start);
  const times = printedOf(timed).map(secondsIn);
  const isFirst = (time: number, index: number) => time === times[0] && time !== times[index - 1];
  const isRising = times.every(
    (time, index) => index === 0 || time >= times[index - 1]! || isFirst(time, index),
  );
  return timed.filter((_, index) => (isRising ? isFirst(times[index]!, index) : index === 0));
}

/** A list that counts from 0:00 tells no time of day until somebody says when that is, in each of its races. */
export function withTimesOfDay(
  rows: readonly StartListRow[],
  ...zeros: (StartClock | null)[]
): readonly StartListRow[] {
  if (!hasMinutesAlone(rows)) return isLate(printedOf(rows)) ? withoutHour24(rows) : rows;
  const firsts = firstOfEachRace(rows);
  let race = 0;
  const starts = startsBelowWholeTimes(rows);
  return rows.map((row, index) => {
    if (row === firsts[race + 1]) race += 1;
    const zero = zeros[race];
    const printed = !haveSeveralStarts([row]) && row.printed_start;
    let start = starts?.[index] ?? null;
    if (!starts && printed && isWhole(printed)) start = secondsIn(printed);
    else if (!starts && printed && zero)
      start = secondsIn(startClockText(zero)) + secondsIn(printed);
    return { ...row, start_time: start === null ? null : clockAt(start) };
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
