import { daysBetween } from '@/app/shared/days';

/** The plan's week that a day lies in: 1 from its first day on, 0 or less before it. */
export function planWeekOn(startDate: string, day: string | Date): number {
  return Math.floor(daysBetween(startDate, day) / 7) + 1;
}
