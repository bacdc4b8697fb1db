import type { RecordType } from 'react-native-health-connect';
import { addDays } from '@/shared/days';
import { logger } from '@/shared/logger';
import { nameOfExercise } from './exerciseNames';
import { HealthStoreClient } from './HealthStoreClient';
import { validateHeartRateRecords, validateSleepSessions } from './healthRecordGuards';
import {
  type HealthSample,
  type HealthWorkout,
  type HeartRateSample,
  healthSourceName,
  type SleepAnalysis,
  type SleepStage,
  type SleepStageSample,
} from './healthStoreTypes';
import { hourOf, nightOfDay, type Sleep } from './nightOfDay';
import { aheadOfDevice, isFlight, type ZoneOffset, type Zones, zoneAtStart } from './placeClock';
import { type SampleReader, sampleReaders } from './sampleReaders';
import { WorkoutReader } from './WorkoutReader';

/** Thirty nights with the half days around them. */
const SLEEP_DAYS_AT_A_TIME = 32;

interface Metadata {
  id?: string;
  dataOrigin?: string;
}

/**
 * Reads the phone's health records, and writes nothing. No method fails but `readAllRecords`: a failed read
 * gives nothing, and `readFailure` tells of it.
 */
export class HealthServiceAndroid extends HealthStoreClient {
  private readonly workouts = new WorkoutReader(this);

  private async read<Type extends RecordType>(
    reader: SampleReader<Type>,
    name: string,
    start: Date,
    end: Date,
  ): Promise<HealthSample[]> {
    const { type, validate, measure, prefix } = reader;
    if (!(await this.canRead(type))) return [];
    try {
      const records = await this.readInParts(type, start, end, reader.daysAtATime);
      return (validate?.({ records }) ?? records).map((record) => {
        const { time, startTime, endTime, metadata, ...zones } = record as unknown as {
          time?: string;
          startTime: string;
          endTime: string;
          metadata?: Metadata;
          zoneOffset?: ZoneOffset | null;
          startZoneOffset?: ZoneOffset | null;
        };
        const date = new Date(time ?? startTime);
        const zone = zones.zoneOffset ?? zones.startZoneOffset;
        const origin = metadata?.dataOrigin;
        const common = {
          date,
          value: measure(record),
          ...(zone && { localDate: new Date(+date + aheadOfDevice(date, zone)) }),
        };
        if (validate) {
          return {
            ...common,
            id: metadata?.id || prefix + time,
            sourceName: origin || healthSourceName,
            sourceId: metadata?.id ?? '',
          };
        }
        return {
          ...common,
          id: metadata?.id ?? prefix + date.getTime(),
          sourceName: origin ?? healthSourceName,
          sourceId: origin ?? 'health_connect',
          ...(!time && { startDate: date, endDate: new Date(endTime) }),
        };
      });
    } catch (error) {
      this.noteFailure(name, error);
      return [];
    }
  }

  getWeightSamples = (start: Date, end: Date) =>
    this.read(sampleReaders.weight, 'getWeightSamples', start, end);
  getVO2MaxSamples = (start: Date, end: Date) =>
    this.read(sampleReaders.vo2Max, 'getVO2MaxSamples', start, end);
  getRestingHeartRateSamples = (start: Date, end: Date) =>
    this.read(sampleReaders.restingHeartRate, 'getRestingHeartRateSamples', start, end);
  /** What was measured on a flight has the clock of its night: that of where it landed. */
  getHRVSamples = async (start: Date, end: Date): Promise<HealthSample[]> => {
    const samples = await this.read(sampleReaders.hrv, 'getHRVSamples', start, end);
    const clocks = new Set(samples.map(({ date, localDate = date }) => +localDate - +date));
    if (clocks.size < 2) return samples;
    const flights = (await this.readSleeps(start, end)).filter((sleep) => sleep.isFlight);
    return samples.map((sample) => {
      const byClockOf = ({ ahead }: Sleep) => new Date(+sample.date + ahead);
      const flight = flights.find(
        (each) => each.start <= byClockOf(each) && byClockOf(each) <= each.end,
      );
      return flight ? { ...sample, localDate: byClockOf(flight) } : sample;
    });
  };
  getBasalTemperatureSamples = (start: Date, end: Date) =>
    this.read(sampleReaders.basalTemperature, 'getBasalTemperatureSamples', start, end);
  getOxygenSaturationSamples = (start: Date, end: Date) =>
    this.read(sampleReaders.oxygenSaturation, 'getOxygenSaturationSamples', start, end);
  getRespiratoryRateSamples = (start: Date, end: Date) =>
    this.read(sampleReaders.respiratoryRate, 'getRespiratoryRateSamples', start, end);
  getStepsSamples = (start: Date, end: Date) =>
    this.read(sampleReaders.steps, 'getStepsSamples', start, end);
  getActiveCaloriesSamples = (start: Date, end: Date) =>
    this.read(sampleReaders.activeCalories, 'getActiveCaloriesSamples', start, end);
  getBodyFatSamples = (start: Date, end: Date) =>
    this.read(sampleReaders.bodyFat, 'getBodyFatSamples', start, end);

  getLatestWeight = () => latest(this.getWeightSamples, 90);
  getLatestVO2Max = () => latest(this.getVO2MaxSamples, 90);
  getLatestRestingHeartRate = () => latest(this.getRestingHeartRateSamples, 7);
  getLatestHRV = () => latest(this.getHRVSamples, 7);
  getLatestBasalTemperature = () => latest(this.getBasalTemperatureSamples, 90);
  getLatestOxygenSaturation = () => latest(this.getOxygenSaturationSamples, 7);
  getLatestRespiratoryRate = () => latest(this.getRespiratoryRateSamples, 7);
  getLatestBodyFat = () => latest(this.getBodyFatSamples, 90);

  getStepsForDate = (day: Date) => sumOfDay(this.getStepsSamples, day);
  getActiveCaloriesForDate = (day: Date) => sumOfDay(this.getActiveCaloriesSamples, day);

  getSleepSamples = async (start: Date, end: Date): Promise<SleepStageSample[]> =>
    (await this.readSleeps(start, end)).flatMap(({ samples }) => samples);

  /** By the clocks of the places where they were slept. */
  private async readSleeps(start: Date, end: Date): Promise<Sleep[]> {
    if (!(await this.canRead('SleepSession'))) return [];
    try {
      const records = await this.readInParts('SleepSession', start, end, SLEEP_DAYS_AT_A_TIME);
      return validateSleepSessions({ records }).map((session) => {
        const { startTime, endTime, stages, metadata } = session;
        const zones = session as Zones;
        // One for the whole night, which stays as long as it was.
        const ahead = aheadOfDevice(
          new Date(endTime),
          zones.endZoneOffset ?? zones.startZoneOffset,
        );
        const localDate = (time: string) => new Date(Date.parse(time) + ahead);
        const aheadAtStart = aheadOfDevice(new Date(startTime), zoneAtStart(zones)) - ahead;
        const sourceId = metadata?.id ?? '';
        const sourceName = metadata?.dataOrigin || healthSourceName;
        const intervals = stages?.length
          ? stages.map((stage) => ({
              ...stage,
              id: `${sourceId}-${stage.startTime}`,
              value: this.mapSleepStageValue(stage.stage),
            }))
          : [
              {
                startTime,
                endTime,
                id: sourceId || `sleep-${startTime}`,
                value: 'ASLEEP' as const,
              },
            ];
        const samples = intervals.map(({ id, value, ...interval }) => ({
          id,
          value,
          startDate: localDate(interval.startTime),
          endDate: localDate(interval.endTime),
          ...{ sourceId, sourceName, aheadAtStart },
        }));
        const [start, end] = [localDate(startTime), localDate(endTime)];
        return { start, end, samples, ahead, isFlight: isFlight(zones) };
      });
    } catch (error) {
      this.noteFailure('getSleepSamples', error);
      return [];
    }
  }

  private mapSleepStageValue(stage: number): SleepStage {
    const { AWAKE, OUT_OF_BED, LIGHT, DEEP, REM } = this.client!.SleepStageType;
    if (stage === AWAKE || stage === OUT_OF_BED) return 'AWAKE';
    if (stage === LIGHT) return 'CORE';
    if (stage === DEEP) return 'DEEP';
    return stage === REM ? 'REM' : 'ASLEEP';
  }

  /** The night that ends on the instant's day. */
  async analyzeSleepForDate(instant: Date): Promise<SleepAnalysis | null> {
    return (await this.analyzeNights([instant]))[0] ?? null;
  }

  /** The nights that end on these days, but for those without sleep. They are read at once: the store counts reads. */
  async analyzeNights(days: readonly Date[]): Promise<SleepAnalysis[]> {
    // Far away they began at other hours.
    const first = new Date(Math.min(...days.map((day) => +hourOf(day, -18))));
    const last = new Date(Math.max(...days.map((day) => +hourOf(day, 24))));
    const sleeps = await this.readSleeps(first, last);
    return days.flatMap((day) => nightOfDay(day, sleeps) ?? []);
  }

  mapExerciseType = (type: unknown): string => nameOfExercise(this.client!.ExerciseType, type);

  getWorkouts = (start: Date, end: Date): Promise<HealthWorkout[]> =>
    this.workouts.read(start, end);
  getWorkoutsForDate = (instant: Date): Promise<HealthWorkout[]> =>
    this.getWorkouts(...wholeDay(instant));
  getWorkoutsWithHRSamples = (start: Date, end: Date): Promise<HealthWorkout[]> =>
    this.workouts.readWithHeartRate(start, end);

  /** Of one app, or of all. What can't be read is no failure of the workouts, which come without it then. */
  async getHeartRateSamples(start: Date, end: Date, origin?: string): Promise<HeartRateSample[]> {
    // Not asked of the last run: the user may have allowed it since.
    if (!this.client || !(await this.initializeSDK())) return [];
    try {
      const [from, to] = [start.toISOString(), end.toISOString()];
      const records = await this.readAllRecords('HeartRate', from, to, origin);
      return (
        validateHeartRateRecords({ records })
          .flatMap(({ samples }) => samples ?? [])
          .map(({ time, beatsPerMinute }) => ({
            timestamp: new Date(time),
            hr: beatsPerMinute ?? 0,
          }))
          // A record may begin long before the workout, and end long after it.
          .filter(({ timestamp }) => timestamp >= start && timestamp <= end)
      );
    } catch (error) {
      logger.error('[HealthService] getHeartRateSamples error:', error);
      return [];
    }
  }

  // What other health stores offer, and this one doesn't.

  async requestNewPermissionsIfAny(): Promise<void> {}

  async enableBackgroundDeliveryForTypes(): Promise<true> {
    logger.debug('[HealthService Android] No background delivery - syncing on return instead');
    return true;
  }

  subscribeToHealthChanges(_onChange: (type: string) => void): void {
    logger.debug(
      '[HealthService Android] Health change subscriptions not supported - using periodic sync',
    );
  }

  unsubscribeFromHealthChanges(): void {
    logger.debug('[HealthService Android] Unsubscribe not needed - no active subscriptions');
  }

  isBackgroundDeliverySupported = () => false;

  getKmSegmentsForWorkout = async (_id: string, _start: Date, _end: Date): Promise<null> => null;

  async getDateOfBirth(): Promise<null> {
    logger.debug('[HealthService Android] Date of birth not available in Health Connect');
    return null;
  }
}

type ReadSamples = (start: Date, end: Date) => Promise<HealthSample[]>;

async function latest(read: ReadSamples, days: number): Promise<HealthSample | null> {
  const now = new Date();
  const samples = await read(addDays(now, -days), now);
  return samples.reduce<HealthSample | null>(
    (last, sample) => (last && last.date >= sample.date ? last : sample),
    null,
  );
}

async function sumOfDay(read: ReadSamples, day: Date): Promise<number> {
  const samples = await read(...wholeDay(day));
  return samples.reduce((sum, { value }) => sum + value, 0);
}

function wholeDay(instant: Date): [Date, Date] {
  const [start, end] = [new Date(instant), new Date(instant)];
  start.setHours(0, 0, 0, 0);
  end.setHours(23, 59, 59, 999);
  return [start, end];
}

export const healthService = new HealthServiceAndroid();
