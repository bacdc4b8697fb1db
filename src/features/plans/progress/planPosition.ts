import { daysBetween } from '@/shared/days';
import { planSlotForDate } from '../model/planSlot';
import type { TrainingPlan } from '../model/trainingPlan';

interface PlanPosition {
  /** Of the plan's weeks; grows on after the last one. */
  week: number;
  /** 0 before the plan begins, and at most its last one. */
  day: number;
}

export function planPosition(
  { start_date, weeks = [] }: Pick<TrainingPlan, 'start_date' | 'weeks'>,
  today: string,
): PlanPosition {
  if (!start_date) return { week: 1, day: 0 };
  return {
    week: Math.max(1, planSlotForDate(start_date, today).weekNumber),
    day: Math.max(0, Math.min(daysBetween(start_date, today) + 1, 7 * weeks.length)),
  };
}
