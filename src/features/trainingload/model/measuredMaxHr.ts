import type { Athlete } from '@/features/athletes/model/athlete';
import { readNumber } from '@/features/diary/model/sumNumbers';
import { addDays, parseDate, toDateString } from '@/shared/days';
import { rounded } from '@/shared/rounded';
import { calculateMaxHR, zoneFieldsFor } from './heartRateLimits';
import type { HrZoneSettings } from './hrZoneSettings';
import { deriveThresholdWithSource } from './thresholdHeartRate';

const MEASURED_LOOKBACK_DAYS = 365;
/** Recorded maxima outside of these are easy days or a bad strap. */
const MEASURED_FLOOR = 120;
const MEASURED_CEILING_OVER_AGE = 20;
const MEASURED_CEILING_ABSOLUTE = 220;
const MEASURED_MIN_OBSERVATIONS = 8;
const MEASURED_PERCENTILE = 90;
/** A smaller difference from the predicted maximum isn't worth a change. */
const MEASURED_MIN_DELTA = 5;

export interface MaxHrObservation {
  date: string;
  heart_rate_max: number;
}

export interface MeasuredMaxHrSuggestion {
  observedMaxHr: number;
  assumedMaxHr: number;
  observations: number;
  /** To be saved through `stampZoneChange`. */
  settings: HrZoneSettings;
}

/** For an athlete whose maximum is only predicted, when trainings show a clearly higher one. */
export function suggestMeasuredMaxHr(
  athlete: Pick<Athlete, 'birth_date' | 'hr_zone_settings'>,
  recorded: readonly MaxHrObservation[],
  today = toDateString(new Date()),
): MeasuredMaxHrSuggestion | null {
  const now = parseDate(today);
  const assumedMaxHr = calculateMaxHR(athlete.birth_date, now);
  if (deriveThresholdWithSource(athlete, now).source !== 'age' || !assumedMaxHr) return null;
  const ceiling = Math.min(assumedMaxHr + MEASURED_CEILING_OVER_AGE, MEASURED_CEILING_ABSOLUTE);
  const firstDay = toDateString(addDays(now, -MEASURED_LOOKBACK_DAYS));
  const maxima = recorded
    .filter(({ date }) => date && date >= firstDay)
    .map(({ heart_rate_max }) => readNumber(heart_rate_max))
    .filter((hr) => hr >= MEASURED_FLOOR && hr <= ceiling)
    .map((hr) => rounded(hr))
    .sort((a, b) => a - b);
  if (maxima.length < MEASURED_MIN_OBSERVATIONS) return null;
  const rank = Math.ceil((maxima.length * MEASURED_PERCENTILE) / 100);
  const observedMaxHr = maxima[rank - 1]!;
  if (observedMaxHr - assumedMaxHr < MEASURED_MIN_DELTA) return null;
  return {
    observedMaxHr,
    assumedMaxHr,
    observations: maxima.length,
    settings: {
      max_hr_source: 'measured',
      manual_max_hr: observedMaxHr,
      ...zoneFieldsFor(observedMaxHr),
    },
  };
}
