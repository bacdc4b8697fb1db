import { rowsBy } from '@/data/rows';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import type { Event } from '@/features/events/model/event';
import { addDays, toDateString } from '@/shared/days';
import { logger } from '@/shared/logger';
import { asHealthSyncError, checkAvailability, readStore } from '../import/syncEngine';
import { healthService } from '../store/healthService';
import type { HealthWorkout } from '../store/healthStoreTypes';
import { localStartOf } from '../store/placeClock';

export interface WorkoutFetchError {
  type: 'unavailable' | 'permission_denied' | 'network';
  /** For the log; screens have texts of their own. */
  message: string;
}

export interface WorkoutFetchResult {
  workouts: HealthWorkout[];
  error?: WorkoutFetchError;
}

const failed = (type: WorkoutFetchError['type'], message: string): WorkoutFetchResult => ({
  workouts: [],
  error: { type, message },
});

/**
 * The workouts of a local day that the diary doesn't have yet, earliest first; with their heart rate where
 * a maximum is known. Never fails.
 */
export async function getAvailableWorkoutsWithHR(
  day: Date,
  importedIds: readonly (string | null | undefined)[],
  maxHR: number | null,
): Promise<WorkoutFetchResult> {
  if (!(day instanceof Date) || Number.isNaN(day.getTime())) {
    logger.warn('[HealthSync] getAvailableWorkoutsWithHR called with invalid date');
    return { workouts: [] };
  }
  const [start, end] = [startOfDay(day), endOfDay(day)];
  const { workouts, error } = await readWorkouts(() =>
    maxHR && maxHR > 0
      ? healthService.getWorkoutsWithHRSamples(start, end)
      : healthService.getWorkouts(start, end),
  );
  return { workouts: workouts.filter(({ id }) => !importedIds.includes(id)), error };
}

/** Of so many days up to today, newest first and without heart rate. Never fails. */
export async function getWorkoutHistory(days: number): Promise<HealthWorkout[]> {
  const today = new Date();
  const start = startOfDay(addDays(today, 1 - days));
  const { workouts } = await readWorkouts(() => healthService.getWorkouts(start, endOfDay(today)));
  return workouts.reverse();
}

/** One of the history, as a day's workouts come. */
export async function withHeartRate(workout: HealthWorkout): Promise<HealthWorkout> {
  const { workouts } = await getAvailableWorkoutsWithHR(localStartOf(workout), [], 1);
  return workouts.find(({ id }) => id === workout.id) ?? workout;
}

function startOfDay(day: Date): Date {
  const start = new Date(day);
  start.setHours(0, 0, 0, 0);
  return start;
}

function endOfDay(day: Date): Date {
  const end = new Date(day);
  end.setHours(23, 59, 59, 999);
  return end;
}

async function readWorkouts(read: () => Promise<HealthWorkout[]>): Promise<WorkoutFetchResult> {
  try {
    const { health_enabled, sync_activities } = await storage.getHealthSettings();
    if (!useStore.getState().hasHealthConsent() || !health_enabled || !sync_activities) {
      return { workouts: [] };
    }
    if (!(await checkAvailability())) {
      return failed(
        'unavailable',
        'Health Connect is not available. Please install the Health Connect app.',
      );
    }
    const workouts = (await readStore(read, 'getWorkouts'))
      .filter(({ id }) => id)
      .sort((a, b) => +a.startDate - +b.startDate);
    return { workouts };
  } catch (failure) {
    const { type } = asHealthSyncError(failure);
    if (type === 'PERMISSION_DENIED') {
      return failed('permission_denied', 'Please grant workout access in Health Connect settings');
    }
    logger.error('[HealthSync] Error fetching workouts:', failure);
    return type === 'NETWORK_ERROR'
      ? failed('network', 'Network error. Please check your connection.')
      : failed('unavailable', 'Failed to fetch workouts from Health');
  }
}

export const getAvailableWorkouts = async (
  day: Date,
  importedIds: readonly (string | null | undefined)[],
): Promise<HealthWorkout[]> => (await getAvailableWorkoutsWithHR(day, importedIds, null)).workouts;

/** The given one, else what the health store knows. */
export async function getEffectiveBirthDate(
  birthDate: string | null | undefined,
): Promise<string | null> {
  return birthDate || healthService.getDateOfBirth();
}

export interface WorkoutEventMatch {
  event: Pick<Event, 'id' | 'name' | 'event_type'>;
  matchScore: number;
  matchReason: string;
}

const matches: Partial<Record<string, [score: number, reason: string]>> = {
  competition: [80, 'Competition on same date'],
  training: [60, 'Training session on same date'],
};

/** The events of the day in which the athlete starts, the likeliest first. */
export function findMatchingEventsForWorkout(day: Date, athleteId: string): WorkoutEventMatch[] {
  const { events, eventAthletes } = useStore.getState();
  const entered = new Set(
    rowsBy(eventAthletes, 'athlete_id', athleteId).map(({ event_id }) => event_id),
  );
  return events
    .filter(({ id, event_date }) => event_date === toDateString(day) && entered.has(id))
    .map(({ id, name, event_type }) => {
      const [matchScore, matchReason] = matches[event_type ?? ''] ?? [50, 'Same date'];
      return { event: { id, name, event_type }, matchScore, matchReason };
    })
    .sort((a, b) => b.matchScore - a.matchScore);
}
