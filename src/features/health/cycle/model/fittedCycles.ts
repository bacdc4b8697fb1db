import { MAX_CYCLE_LENGTH, MAX_PERIOD_LENGTH } from '@/features/health/model/cycleAnalysis';
import type { FemaleCycle } from '@/features/health/model/femaleCycle';
import { dayAfter, daysBetween } from '@/shared/days';

type Fitted = Pick<FemaleCycle, 'end_date' | 'cycle_length' | 'period_length'>;

/** Each cycle of one athlete that says something else than follows from the starts, with what it has to say. */
export function misfits(cycles: readonly FemaleCycle[]): Map<string, Fitted> {
  const starts = cycles.map(({ start_date }) => start_date).sort();
  const patches = new Map<string, Fitted>();
  for (const cycle of cycles) {
    const next = starts.find((start) => start > cycle.start_date);
    const length = next ? daysBetween(cycle.start_date, next) : null;
    const period = cycle.period_end_date
      ? daysBetween(cycle.start_date, cycle.period_end_date, true)
      : cycle.period_length;
    const fitted: Fitted = {
      end_date: next ? dayAfter(next, -1) : null,
      cycle_length: length && length <= MAX_CYCLE_LENGTH ? length : null,
      period_length: period && period > 0 && period <= MAX_PERIOD_LENGTH ? period : null,
    };
    const isFit = Object.entries(fitted).every(
      ([field, value]) => (cycle[field as keyof Fitted] ?? null) === value,
    );
    if (!isFit) patches.set(cycle.id, fitted);
  }
  return patches;
}

/** The lengths alone, oldest cycle first; where several start on one day, only the last of them has one. */
export function recalculateCycleLengths(cycles: readonly FemaleCycle[]): FemaleCycle[] {
  const sorted = [...cycles].sort((a, b) => a.start_date.localeCompare(b.start_date));
  const within = (days: number | null | undefined, most: number) =>
    days && days > 0 && days <= most ? days : null;
  return sorted.map((cycle, place) => {
    const next = sorted[place + 1];
    const days = next && daysBetween(cycle.start_date, next.start_date);
    const cycle_length = within(days, MAX_CYCLE_LENGTH);
    const period_length = within(cycle.period_length, MAX_PERIOD_LENGTH);
    const isFit = cycle_length === cycle.cycle_length && period_length === cycle.period_length;
    return isFit ? cycle : { ...cycle, cycle_length, period_length, is_dirty: true };
  });
}
