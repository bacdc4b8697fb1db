import { plannedSessionDate } from '@/shared/days';
import { planSlotForDate } from './planSlot';

test.each([
  ['2026-03-02', '2026-03-02', 1, 1],
  ['2026-03-02', '2026-03-08', 1, 7],
  ['2026-03-02', '2026-03-09', 2, 1],
  ['2026-03-02', '2026-03-01', 0, 7],
  ['2026-03-02', '2026-02-22', -1, 7],
  // From a Wednesday on, Monday comes last but two.
  ['2026-03-04', '2026-03-09', 1, 1],
  // The clocks go forward, and back.
  ['2026-03-23', '2026-03-30', 2, 1],
  ['2026-10-19', '2026-10-26', 2, 1],
])('in a plan from %s, %s is in week %i the weekday %i', (start, day, weekNumber, dayOfWeek) => {
  expect(planSlotForDate(start, day)).toEqual({ weekNumber, dayOfWeek });
  expect(plannedSessionDate(start, weekNumber, dayOfWeek)).toBe(day);
});
