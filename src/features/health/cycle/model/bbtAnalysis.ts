import type { BbtReading } from '@/features/health/model/femaleCycle';
import { mean } from '@/shared/mean';

export interface BbtAnalysis {
  baseline: number | null;
  currentTemp: number | null;
  isElevated: boolean;
  ovulationDetected: boolean;
  ovulationDate: string | null;
  trend: 'rising' | 'falling' | 'stable' | 'unknown';
}

/** The oldest ones. */
export const BBT_BASELINE_READINGS = 6;
export const BBT_BASELINE_MIN_READINGS = BBT_BASELINE_READINGS;
/** Degrees Celsius above the baseline. */
export const BBT_ELEVATION_THRESHOLD = 0.2;
const DAYS_OF_RISE = 3;
/** Degrees Celsius over three readings. */
const TREND = 0.1;

/** Of the first readings as they are given. */
export function calculateBbtBaseline(readings: readonly BbtReading[]): number | null {
  const first = readings.slice(0, BBT_BASELINE_READINGS).map(({ temperature }) => temperature);
  return first.length === BBT_BASELINE_MIN_READINGS ? mean(first) : null;
}

/** Ovulation was on the last reading before three elevated ones in a row. */
export function detectOvulationFromBbt(
  readings: readonly BbtReading[],
): { date: string; confirmed: true } | null {
  const sorted = oldestFirst(readings);
  const baseline = calculateBbtBaseline(sorted);
  if (baseline === null) return null;
  const isRise = (_: BbtReading, place: number) => {
    const rise = sorted.slice(place, place + DAYS_OF_RISE);
    const isHigh = rise.every(
      ({ temperature }) => temperature >= baseline + BBT_ELEVATION_THRESHOLD,
    );
    return place >= BBT_BASELINE_READINGS && rise.length === DAYS_OF_RISE && isHigh;
  };
  const last = sorted[sorted.findIndex(isRise) - 1];
  return last ? { date: last.date, confirmed: true } : null;
}

export function analyzeBbt(readings: readonly BbtReading[]): BbtAnalysis {
  const sorted = oldestFirst(readings);
  const baseline = calculateBbtBaseline(sorted);
  const currentTemp = sorted.at(-1)?.temperature ?? null;
  const ovulation = detectOvulationFromBbt(sorted);
  return {
    baseline,
    currentTemp,
    isElevated:
      baseline !== null &&
      currentTemp !== null &&
      currentTemp >= baseline + BBT_ELEVATION_THRESHOLD,
    ovulationDetected: ovulation !== null,
    ovulationDate: ovulation?.date ?? null,
    trend: trendOf(sorted.slice(-DAYS_OF_RISE)),
  };
}

function trendOf([first, , last]: readonly BbtReading[]): BbtAnalysis['trend'] {
  if (!first || !last) return 'unknown';
  const change = last.temperature - first.temperature;
  if (Math.abs(change) <= TREND) return 'stable';
  return change > 0 ? 'rising' : 'falling';
}

const oldestFirst = (readings: readonly BbtReading[]) =>
  [...readings].sort((a, b) => a.date.localeCompare(b.date));
