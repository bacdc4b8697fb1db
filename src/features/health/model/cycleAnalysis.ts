import { dayAfter, daysBetween, toDateString } from '@/shared/days';
import { mean } from '@/shared/mean';
import { rounded } from '@/shared/rounded';
import type {
  BbtReading,
  CyclePhase,
  CyclePredictions,
  CycleStatistics,
  FemaleCycle,
} from './femaleCycle';

const NEWEST_CYCLES = 12;
/** Longer ones were not closed in time. */
export const MAX_CYCLE_LENGTH = 100;
export const MAX_PERIOD_LENGTH = 20;
export const DEFAULT_CYCLE_LENGTH = 28;
export const DEFAULT_PERIOD_LENGTH = 5;
/** From ovulation to the next period. */
export const LUTEAL_PHASE_LENGTH = 14;

/** The first of the phase, counted from 1. */
export const ovulationDay = (cycleLength: number) => Math.max(1, cycleLength - LUTEAL_PHASE_LENGTH);

const within = (value: number | null | undefined, most: number): value is number =>
  typeof value === 'number' && value > 0 && value <= most;

const roundedMean = (values: readonly number[], fallback: number) =>
  values.length > 0 ? rounded(mean(values)) : fallback;

export const newestFirst = (cycles: readonly FemaleCycle[]) =>
  [...cycles].sort((a, b) => b.start_date.localeCompare(a.start_date));

/** The newest one that covers the day. */
export const coveringCycle = (cycles: readonly FemaleCycle[], day: string) =>
  newestFirst(cycles).find(
    ({ start_date, end_date }) => start_date <= day && (!end_date || end_date >= day),
  );

/** The newest one that hasn't ended. */
export const openCycle = (cycles: readonly FemaleCycle[]) =>
  newestFirst(cycles).find(({ end_date }) => !end_date);

/** An open one is taken to last this long. */
const OPEN_CYCLE_DAYS = 35;

export const isDateInCycle = (day: string, { start_date, end_date }: FemaleCycle) =>
  day >= start_date && day <= (end_date ?? dayAfter(start_date, OPEN_CYCLE_DAYS));

export const getTodayStr = () => toDateString(new Date());

/** Of the days that the cycle covers among the athlete's, oldest first. */
export function readingsIn(
  cycle: FemaleCycle,
  cycles: readonly FemaleCycle[],
  readings: readonly BbtReading[],
): BbtReading[] {
  return readings
    .filter(({ date }) => date >= cycle.start_date && coveringCycle(cycles, date) === cycle)
    .sort((a, b) => a.date.localeCompare(b.date));
}

/** As records of athletes say it. */
export const isFemaleAthlete = (gender: string | null | undefined) => gender === 'female';

export function calculateStatistics(cycles: readonly FemaleCycle[]): CycleStatistics {
  const counted = newestFirst(cycles)
    .filter(({ cycle_length }) => within(cycle_length, MAX_CYCLE_LENGTH))
    .slice(0, NEWEST_CYCLES);
  const lengths = counted.map(({ cycle_length }) => cycle_length!);
  const periods = counted.flatMap(({ period_length: days }) =>
    within(days, MAX_PERIOD_LENGTH) ? days : [],
  );
  return {
    cycle_count: counted.length,
    average_cycle_length: roundedMean(lengths, DEFAULT_CYCLE_LENGTH),
    average_period_length: roundedMean(periods, DEFAULT_PERIOD_LENGTH),
    shortest_cycle: lengths.length > 0 ? Math.min(...lengths) : null,
    longest_cycle: lengths.length > 0 ? Math.max(...lengths) : null,
  };
}

/** 1 on the first day of the period. */
export function getCycleDay({ start_date }: Pick<FemaleCycle, 'start_date'>, on = new Date()) {
  return daysBetween(start_date, on, true);
}

export function getCyclePhase(
  day: number,
  cycleLength = DEFAULT_CYCLE_LENGTH,
  periodLength = DEFAULT_PERIOD_LENGTH,
): CyclePhase {
  if (day <= 0) return 'menstrual';
  if (day > cycleLength) return 'luteal';
  if (day <= periodLength) return 'menstrual';
  const ovulation = ovulationDay(cycleLength);
  if (day < ovulation) return 'follicular';
  return day <= ovulation + 2 ? 'ovulation' : 'luteal';
}

/** Days after its usual end for which a cycle still says something. */
const LATE_CYCLE_DAYS = 7;

/** Null when the next period was due long ago: nobody knows then. */
export const knownCyclePhase = (day: number, cycleLength: number, periodLength: number) =>
  day > cycleLength + LATE_CYCLE_DAYS ? null : getCyclePhase(day, cycleLength, periodLength);

/** Of the cycle that is open, as long as the athlete's are on average. */
export function calculatePredictions(
  open: Pick<FemaleCycle, 'start_date'> | null | undefined,
  { average_cycle_length }: Pick<CycleStatistics, 'average_cycle_length'> = {
    average_cycle_length: DEFAULT_CYCLE_LENGTH,
  },
  today = new Date(),
): CyclePredictions {
  if (!open) {
    const none = { next_period_date: null, next_ovulation_date: null };
    return { has_active_cycle: false, ...none, current_cycle_day: null, days_until_period: null };
  }
  const next_period_date = dayAfter(open.start_date, average_cycle_length);
  return {
    has_active_cycle: true,
    next_period_date,
    next_ovulation_date: dayAfter(next_period_date, -LUTEAL_PHASE_LENGTH),
    current_cycle_day: getCycleDay(open, today),
    days_until_period: Math.max(0, daysBetween(today, next_period_date)),
    average_cycle_length,
  };
}

/** Once it is over that of the next cycle; null when that one is over, too, and so nothing can be said. */
export function comingOvulation(
  { next_ovulation_date: next, average_cycle_length: length = 0 }: CyclePredictions,
  today = new Date(),
): string | null {
  if (!next) return null;
  return [next, dayAfter(next, length)].find((day) => day >= toDateString(today)) ?? null;
}
