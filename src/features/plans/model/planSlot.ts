import { daysBetween, parseDate } from '@/shared/days';

/** The place of a day in a plan; the inverse of `plannedSessionDate`. */
export interface PlanSlot {
  /** 1 is the week that begins on the plan's first day; 0 or less lies before the plan. */
  weekNumber: number;
  /** The real weekday, from 1, Monday, to 7, Sunday. */
  dayOfWeek: number;
}

export function planSlotForDate(planStart: string, day: string): PlanSlot {
  return {
    weekNumber: Math.floor(daysBetween(planStart, day) / 7) + 1,
    dayOfWeek: parseDate(day).getDay() || 7,
  };
}
