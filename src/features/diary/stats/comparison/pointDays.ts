/*
 * Words the days of a point as one date, a range within a month or a range across months.
 */
import type { StatsPoint } from '@/features/trainingload/model/statsChartSeries';
import { formatDateShort, formatDayRange, formatWeekRange } from '@/shared/dateFormat';

/** "Mar 5", "Mar 5–11", "Mar 28 - Apr 3". */
export function pointDays({ dateFrom, dateTo }: Pick<StatsPoint, 'dateFrom' | 'dateTo'>): string {
  if (dateFrom === dateTo) return formatDateShort(dateFrom);
  // From 2026-03-28 to 2026-04-03 this compares 03 with 04.
  const isSameMonth = dateFrom.slice(5, 7) === dateTo.slice(5, 7);
  return isSameMonth ? formatDayRange(dateFrom, dateTo) : formatWeekRange(dateFrom, dateTo);
}
