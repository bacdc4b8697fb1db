import type { RecordResult, RecordType } from 'react-native-health-connect';
import {
  validateBasalBodyTemperatureRecords,
  validateHRVRecords,
  validateRestingHeartRateRecords,
  validateVo2MaxRecords,
  validateWeightRecords,
} from './healthRecordGuards';

/** How one kind of record is read as samples. */
export interface SampleReader<Type extends RecordType> {
  type: Type;
  /** Before an id that has to be made. */
  prefix: string;
  measure: (record: RecordResult<Type>) => number;
  /** These records are told apart by their id; all others by the app that wrote them. */
  validate?: (answer: { records: readonly RecordResult<Type>[] }) => RecordResult<Type>[];
  /** Some apps write a record every minute: so many days are read at a time. */
  daysAtATime?: number;
}

const reader = <Type extends RecordType>(type: Type, rest: Omit<SampleReader<Type>, 'type'>) => ({
  type,
  ...rest,
});

export const sampleReaders = {
  weight: reader('Weight', {
    prefix: 'weight-',
    measure: ({ weight }) => weight.inKilograms,
    validate: validateWeightRecords,
  }),
  vo2Max: reader('Vo2Max', {
    prefix: 'vo2max-',
    measure: (record) => record.vo2MillilitersPerMinuteKilogram,
    validate: validateVo2MaxRecords,
  }),
  restingHeartRate: reader('RestingHeartRate', {
    prefix: 'rhr-',
    measure: ({ beatsPerMinute }) => beatsPerMinute,
    validate: validateRestingHeartRateRecords,
  }),
  hrv: reader('HeartRateVariabilityRmssd', {
    prefix: 'hrv-',
    measure: ({ heartRateVariabilityMillis }) => heartRateVariabilityMillis,
    validate: validateHRVRecords,
  }),
  basalTemperature: reader('BasalBodyTemperature', {
    prefix: 'bbt-',
    measure: ({ temperature }) => temperature.inCelsius,
    validate: validateBasalBodyTemperatureRecords,
  }),
  oxygenSaturation: reader('OxygenSaturation', {
    prefix: 'spo2_',
    measure: ({ percentage }) => percentage,
  }),
  respiratoryRate: reader('RespiratoryRate', { prefix: 'rr_', measure: ({ rate }) => rate }),
  steps: reader('Steps', {
    prefix: 'steps_',
    measure: ({ count }) => count ?? 0,
    daysAtATime: 10,
  }),
  activeCalories: reader('ActiveCaloriesBurned', {
    prefix: 'cal_',
    measure: ({ energy }) => energy?.inKilocalories ?? 0,
    daysAtATime: 10,
  }),
  bodyFat: reader('BodyFat', { prefix: 'bf_', measure: ({ percentage }) => percentage }),
};
