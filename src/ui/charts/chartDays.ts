import { formatDateShort } from '@/shared/dateFormat';
import { parseDate } from '@/shared/days';

// Of an instant, the day that its text begins with counts, whatever the time zone.

const dayOf = (day: string) => day.slice(0, 10);

/** "Mar 5". */
export const shortDateLabel = (day: string): string => formatDateShort(dayOf(day));

/** Where a day stands on an axis of so many points; days beyond its ends stand there. */
export function timeX(day: string, startDay: string, endDay: string, width: number): number {
  const [start, end] = [startDay, endDay].map((each) => parseDate(each).getTime()) as [
    number,
    number,
  ];
  if (end <= start) return width / 2;
  const share = (parseDate(dayOf(day)).getTime() - start) / (end - start);
  return Math.min(Math.max(share, 0), 1) * width;
}
