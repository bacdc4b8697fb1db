import { logger } from '@/shared/logger';

type Fields = Record<string, unknown>;
type Guard = (record: unknown) => boolean;

const isObject = (value: unknown): value is Fields => typeof value === 'object' && value !== null;
const isText = (value: unknown) => typeof value === 'string';
const isAbove = (value: unknown, least: number) => Number.isFinite(value) && Number(value) > least;

const isTime = (value: unknown) => isText(value) && !Number.isNaN(Date.parse(value as string));

const hasTimes: Guard = (record) =>
  isObject(record) && isTime(record.startTime) && isTime(record.endTime);

/** A record of one moment whose value is a number above 0. */
const measures =
  (measure: (record: Fields) => unknown, least = 0): Guard =>
  (record) =>
    isObject(record) && isText(record.time) && isAbove(measure(record), least);

// They test only what is read of a record.

export const isSleepSessionResult: Guard = (record) =>
  hasTimes(record) && (!('stages' in Object(record)) || Array.isArray((record as Fields).stages));
export const isWeightResult = measures(({ weight }) => isObject(weight) && weight.inKilograms);
export const isVo2MaxResult = measures((record) => record.vo2MillilitersPerMinuteKilogram);
export const isRestingHeartRateResult = measures(({ beatsPerMinute }) => beatsPerMinute);
export const isHRVResult = measures(({ heartRateVariabilityMillis }) => heartRateVariabilityMillis);
export const isBasalBodyTemperatureResult = measures(
  ({ temperature }) => isObject(temperature) && temperature.inCelsius,
  -Infinity,
);
export const isExerciseSessionResult = hasTimes;
export const isHeartRateResult = hasTimes;
export const isDistanceResult = hasTimes;
export const isTotalCaloriesBurnedResult = hasTimes;

/** The records that pass, in their order; the log tells of the others. */
export function validateRecords<Row>(records: readonly Row[], guard: Guard, label: string): Row[] {
  if (!Array.isArray(records)) {
    logger.warn(`[HealthTypeGuards] Expected array for ${label}, got:`, typeof records);
    return [];
  }
  const valid = records.filter(guard);
  const count = records.length - valid.length;
  if (count > 0) {
    logger.warn(`[HealthTypeGuards] Filtered out ${count} invalid ${label} record(s)`);
  }
  return valid;
}

const validator =
  (guard: Guard, label: string, name: string) =>
  <Row>(answer: { records: readonly Row[] }): Row[] => {
    if (isObject(answer) && Array.isArray(answer.records)) {
      return validateRecords(answer.records as Row[], guard, label);
    }
    logger.warn(`[HealthTypeGuards] Invalid ${name} response structure`);
    return [];
  };

export const validateSleepSessions = validator(
  isSleepSessionResult,
  'SleepSession',
  'sleep session',
);
export const validateWeightRecords = validator(isWeightResult, 'Weight', 'weight');
export const validateVo2MaxRecords = validator(isVo2MaxResult, 'Vo2Max', 'VO2 Max');
export const validateRestingHeartRateRecords = validator(
  isRestingHeartRateResult,
  'RestingHeartRate',
  'resting heart rate',
);
export const validateHRVRecords = validator(isHRVResult, 'HRV', 'HRV');
export const validateBasalBodyTemperatureRecords = validator(
  isBasalBodyTemperatureResult,
  'BasalBodyTemperature',
  'basal body temperature',
);
export const validateExerciseSessions = validator(
  isExerciseSessionResult,
  'ExerciseSession',
  'exercise session',
);
export const validateHeartRateRecords = validator(isHeartRateResult, 'HeartRate', 'heart rate');
