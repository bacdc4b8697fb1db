import type { RecordResult } from 'react-native-health-connect';
import { filterValidHRSamples } from '@/features/trainingload/model/heartRateSamples';
import { countRecordsOnce } from '@/shared/countOnce';
import { addDays } from '@/shared/days';
import { logger } from '@/shared/logger';
import { mean } from '@/shared/mean';
import { rounded } from '@/shared/rounded';
import { UNNAMED_EXERCISE } from './exerciseNames';
import { validateExerciseSessions } from './healthRecordGuards';
import type { HealthServiceAndroid } from './healthService';
import { type HealthWorkout, type HeartRateSample, healthSourceName } from './healthStoreTypes';
import { aheadOfDevice, type Zones } from './placeClock';

type Session = RecordResult<'ExerciseSession'>;

type Segment = NonNullable<Session['segments']>[number];

const minutesBetween = ({ startTime, endTime }: { startTime: string; endTime: string }) =>
  (Date.parse(endTime) - Date.parse(startTime)) / 60_000;

const sumOf = <Item>(items: readonly Item[], measure: (item: Item) => number | undefined) =>
  items.reduce((sum, item) => sum + (measure(item) ?? 0), 0);

/** Exercise sessions with what else the store knows of their time. */
export class WorkoutReader {
  /** As instants. */
  private readonly pauses = new WeakMap<HealthWorkout, { start: number; end: number }[]>();

  constructor(private readonly store: HealthServiceAndroid) {}

  /** Those that began between these times by the clock of their place; without heart rate. */
  async read(start: Date, end: Date): Promise<HealthWorkout[]> {
    if (!this.store.client || !(await this.store.initializeSDK())) return [];
    // Whoever looks for workouts is told of a refusal, and may have taken it back since the last import.
    const granted = await this.store.grantedTypes();
    if (granted && !granted.has('ExerciseSession')) {
      this.store.noteFailure('getWorkouts', new Error('Permission to read workouts was denied'));
      return [];
    }
    try {
      const [from, to] = [addDays(start, -1), addDays(end, 1)];
      const records = await this.store.readInParts('ExerciseSession', from, to);
      const workouts: HealthWorkout[] = [];
      for (const session of validateExerciseSessions({ records })) {
        const began = clockAtStart(session);
        if (began < start || began > end) continue;
        const workout = await this.workoutOf(session);
        this.pauses.set(workout, this.pausesOf(session));
        workouts.push(workout);
      }
      return workouts;
    } catch (error) {
      this.store.noteFailure('getWorkouts', error);
      return [];
    }
  }

  private async workoutOf(session: Session): Promise<HealthWorkout> {
    const { startTime, endTime, exerciseType, metadata } = session;
    const title = session.title?.trim() || null;
    const kind = this.store.mapExerciseType(exerciseType);
    const id = metadata?.id || `workout-${startTime}`;
    return {
      id,
      type: kind === UNNAMED_EXERCISE ? (title ?? kind) : kind,
      title,
      startDate: new Date(startTime),
      endDate: new Date(endTime),
      localStart: clockAtStart(session),
      duration: await this.activeMinutes(session),
      distance: await this.figure(
        async () =>
          (await this.store.total('Distance', startTime, endTime))?.DISTANCE?.inKilometers,
        async () =>
          countRecordsOnce(
            await this.store.readAllRecords('Distance', startTime, endTime),
            ({ distance }) => distance?.inMeters,
          ) / 1000,
      ),
      calories: wholeOf(
        await this.figure(
          async () =>
            (await this.store.total('TotalCaloriesBurned', startTime, endTime))?.ENERGY_TOTAL
              ?.inKilocalories,
          async () =>
            countRecordsOnce(
              await this.store.readAllRecords('TotalCaloriesBurned', startTime, endTime),
              ({ energy }) => energy?.inKilocalories,
            ),
        ),
      ),
      elevationGainM: wholeOf(
        await this.figure(
          async () =>
            (await this.store.total('ElevationGained', startTime, endTime))?.ELEVATION_GAINED_TOTAL
              ?.inMeters,
          async () =>
            countRecordsOnce(
              await this.store.readAllRecords('ElevationGained', startTime, endTime),
              ({ elevation }) => elevation?.inMeters,
            ),
        ),
      ),
      heartRateAvg: null,
      heartRateMax: null,
      sourceName: metadata?.dataOrigin || healthSourceName,
      sourceId: id,
      zoneDistribution: null,
      heartRateSamples: null,
    };
  }

  private isPause({ segmentType }: Segment): boolean {
    const { PAUSE, REST } = this.store.client!.ExerciseSegmentType;
    return segmentType === PAUSE || segmentType === REST;
  }

  private pausesOf({ segments }: Session) {
    return (segments ?? [])
      .filter((segment) => this.isPause(segment))
      .map(({ startTime, endTime }) => ({
        start: Date.parse(startTime),
        end: Date.parse(endTime),
      }));
  }

  /** By the parts that are no pause, else by the store's own total, else from start to end. */
  private async activeMinutes(session: Session): Promise<number> {
    const active = (session.segments ?? []).filter((segment) => !this.isPause(segment));
    const inSegments = sumOf(active, (segment) => Math.max(0, minutesBetween(segment)));
    if (inSegments > 0) return rounded(inSegments, 100);
    const elapsed = rounded(minutesBetween(session), 100);
    try {
      const total = await this.store.total('ExerciseSession', session.startTime, session.endTime);
      const minutes = rounded((total?.EXERCISE_DURATION_TOTAL?.inSeconds ?? 0) / 60, 100);
      return minutes > 0 && minutes < elapsed ? minutes : elapsed;
    } catch {
      return elapsed;
    }
  }

  /** A failure leaves this figure out alone. */
  private async figure(...ways: (() => Promise<number | undefined>)[]): Promise<number | null> {
    try {
      for (const way of ways) {
        const value = await way();
        if (value && value > 0) return value;
      }
    } catch (error) {
      logger.debug('[HealthService Android] A figure of a workout is missing:', error);
    }
    return null;
  }

  async readWithHeartRate(start: Date, end: Date): Promise<HealthWorkout[]> {
    const workouts = await this.read(start, end);
    if (workouts.length === 0) return workouts;
    const granted = await this.store.grantedTypes();
    if (granted && !granted.has('HeartRate')) {
      logger.warn(
        '[HealthService Android] HeartRate read permission NOT granted — imported workouts will have no HR and no training zones.',
      );
      return workouts;
    }
    return Promise.all(workouts.map((workout) => this.withHeartRate(workout)));
  }

  /** Another app may have written it than the one that wrote the workout. */
  private async withHeartRate(workout: HealthWorkout): Promise<HealthWorkout> {
    const { startDate, endDate, sourceName } = workout;
    const origin = sourceName === healthSourceName ? undefined : sourceName;
    let samples = await this.store.getHeartRateSamples(startDate, endDate, origin);
    if (samples.length === 0 && origin) {
      samples = await this.store.getHeartRateSamples(startDate, endDate);
    }
    // The zones are those of the time that counts.
    const pauses = this.pauses.get(workout) ?? [];
    const active = samples.filter(
      ({ timestamp }) => !pauses.some(({ start, end }) => +timestamp > start && +timestamp < end),
    );
    return active.length === 0 ? workout : { ...workout, ...heartRateOf(active) };
  }
}

function clockAtStart(session: Session): Date {
  const start = new Date(session.startTime);
  return new Date(+start + aheadOfDevice(start, (session as Zones).startZoneOffset));
}

const wholeOf = (value: number | null) => (value === null ? null : Math.round(value));

/** A strap that lost the skin notes values that no heart has. */
function heartRateOf(heartRateSamples: HeartRateSample[]) {
  const beats = filterValidHRSamples(heartRateSamples).map(({ hr }) => hr);
  if (beats.length === 0) return { heartRateSamples };
  return {
    heartRateSamples,
    heartRateAvg: Math.round(mean(beats)),
    // A long workout has more samples than a call takes arguments.
    heartRateMax: beats.reduce((most, hr) => Math.max(most, hr), 0),
  };
}
