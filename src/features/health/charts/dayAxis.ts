import { addDays, parseDate, toDateString } from '@/shared/days';
import { shortDateLabel, timeX } from '@/ui/charts/chartDays';

/** The last days up to today, as the axis of a `ChartFrame`. */
export function dayAxis(days: number, today: string) {
  const from = toDateString(addDays(parseDate(today), 1 - days));
  return {
    from,
    to: today,
    x: (day: string, width: number) => timeX(day, from, today, width),
    edgeTexts: [shortDateLabel(from), shortDateLabel(today)] as const,
  };
}
