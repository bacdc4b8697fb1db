/*
 * Describes the calendar's three zooms in one shape, so that the chooser can use them without
 * knowing which is showing. `show` lists the page around a day, while `step` and `turn` compute
 * the day that a key or arrow leads to. They pass whole day keys in and out and leave bounds to
 * the caller.
 */
import { formatDate, formatMonth, formatMonthYear, isToday } from '@/shared/dateFormat';
import { twoDigits } from '@/shared/days';
import { getDayIndexInWeek, type WeekStart } from '@/shared/weeks';
import type { Choice } from './ChoiceGrid';
import { daysOfMonth, stepDays, stepMonths } from './calendarDays';

interface CalendarPage {
  /**
   * Enough places for the fullest page: six weeks have 42, and a month needs at most 6 empty ones
   * and 31 days.
   */
  rows: number;
  columns: number;
  /** The day `n` choices further, and `n` pages further. */
  step: (day: string, n: number) => string;
  turn: (day: string, n: number) => string;
  /** The page that the day is on; a choice's value is how the day keys begin that it stands for. */
  show: (
    day: string,
    weekStart: WeekStart,
  ) => { title: string; indent?: number; choices: Choice[] };
}

/**
 * Must equal rows times columns of `years`, 5 * 4.
 */
const YEARS = 20;

const days: CalendarPage = {
  rows: 6,
  columns: 7,
  step: stepDays,
  turn: stepMonths,
  show(day, weekStart) {
    const month = day.slice(0, 7);
    return {
      title: formatMonthYear(day),
      indent: getDayIndexInWeek(`${month}-01`, weekStart),
      choices: daysOfMonth(month).map((value, index) => ({
        value,
        label: String(index + 1),
        spoken: formatDate(value),
        isMarked: isToday(value),
      })),
    };
  },
};

const months: CalendarPage = {
  rows: 4,
  columns: 3,
  step: stepMonths,
  // A day that the other year lacks becomes the month's last: "2024-02-29" turns to "2025-02-28".
  turn: (day, n) => stepMonths(day, 12 * n),
  show(day) {
    const year = day.slice(0, 4);
    const choices = Array.from({ length: 12 }, (_, index) => {
      // Two digits, because day keys are compared as text.
      const value = `${year}-${twoDigits(index + 1)}`;
      return { value, label: formatMonth(`${value}-01`) };
    });
    return { title: year, choices };
  },
};

const years: CalendarPage = {
  rows: 5,
  columns: 4,
  step: (day, n) => stepMonths(day, 12 * n),
  turn: (day, n) => stepMonths(day, 12 * YEARS * n),
  show(day) {
    const year = Number(day.slice(0, 4));
    // Pages begin at multiples of 20, so each year has a fixed place: 2031 - 11 = 2020, shown as
    // 2020 to 2039.
    const first = year - (year % YEARS);
    const choices = Array.from({ length: YEARS }, (_, index) => {
      const value = String(first + index);
      return { value, label: value };
    });
    return { title: `${first} – ${first + YEARS - 1}`, choices };
  },
};

export const calendarPages = { days, months, years };
