import { storage } from '@/data/storage/storage';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { HrZoneSettings } from '@/features/trainingload/model/hrZoneSettings';
import { keyValueStore } from '@/platform/keyValueStore';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import type { HealthWorkout } from '../store/healthStoreTypes';
import { localStartOf } from '../store/placeClock';
import { getAvailableWorkoutsWithHR } from './availableWorkouts';
import { convertWorkoutToActivity } from './convertWorkoutToActivity';

export const HEALTH_IMPORT_QUEUE_KEY = '@health_import_queue';

export interface QueuedWorkoutImport {
  id: string;
  workoutId: string;
  workoutType: string;
  /** Minutes. */
  workoutDuration: number;
  workoutDate: string;
  entryId: string;
  athleteId: string;
  sortOrder: number;
  queuedAt: string;
  maxHR: number | null;
  hrZoneSettingsJson: string | null;
}

export interface QueuedImportOutcome {
  queueItemId: string;
  success: boolean;
  activity?: DiaryActivity;
  error?: string;
}

export async function getImportQueue(): Promise<QueuedWorkoutImport[]> {
  try {
    const text = await keyValueStore.getItem(HEALTH_IMPORT_QUEUE_KEY);
    return text === null ? [] : JSON.parse(text);
  } catch (error) {
    logger.error('[HealthSync] Failed to get import queue:', error);
    return [];
  }
}

const write = (queue: readonly QueuedWorkoutImport[]) =>
  keyValueStore.setItem(HEALTH_IMPORT_QUEUE_KEY, JSON.stringify(queue));

export const getImportQueueCount = async () => (await getImportQueue()).length;

/** For a workout that the diary takes later; one that waits already is left as it is. */
export async function queueWorkoutForImport(
  workout: HealthWorkout,
  entryId: string,
  athleteId: string,
  sortOrder: number,
  maxHR: number | null,
  zoneSettings: HrZoneSettings | null,
): Promise<void> {
  try {
    const queue = await getImportQueue();
    if (queue.some(({ workoutId }) => workoutId === workout.id)) return;
    const item: QueuedWorkoutImport = {
      id: generateId(),
      workoutId: workout.id,
      workoutType: workout.type,
      workoutDuration: workout.duration,
      workoutDate: localStartOf(workout).toISOString(),
      entryId,
      athleteId,
      sortOrder,
      queuedAt: new Date().toISOString(),
      maxHR,
      hrZoneSettingsJson: zoneSettings && JSON.stringify(zoneSettings),
    };
    await write([...queue, item]);
  } catch (error) {
    logger.error('[HealthSync] Failed to queue workout for import:', error);
    throw error;
  }
}

export async function removeFromImportQueue(itemId: string): Promise<void> {
  try {
    await write((await getImportQueue()).filter(({ id }) => id !== itemId));
  } catch (error) {
    logger.error('[HealthSync] Failed to remove from import queue:', error);
  }
}

export async function clearImportQueue(): Promise<void> {
  try {
    await keyValueStore.removeItem(HEALTH_IMPORT_QUEUE_KEY);
  } catch (error) {
    logger.error('[HealthSync] Failed to clear import queue:', error);
  }
}

function settingsOf({ hrZoneSettingsJson: text }: QueuedWorkoutImport): HrZoneSettings | null {
  try {
    return text && JSON.parse(text);
  } catch {
    return null;
  }
}

/** Adds what waits to its entries. What could not be read this time goes on waiting. */
export async function processImportQueue(
  onProgress: (position: number, total: number) => void = () => {},
): Promise<QueuedImportOutcome[]> {
  const queue = await getImportQueue();
  const outcomes: QueuedImportOutcome[] = [];
  for (const [index, item] of queue.entries()) {
    onProgress(index + 1, queue.length);
    const { id: queueItemId, workoutId, entryId, sortOrder, maxHR } = item;
    try {
      const day = new Date(item.workoutDate);
      const { workouts, error } = await getAvailableWorkoutsWithHR(day, [], maxHR);
      if (error) throw new Error(error.message);
      const workout = workouts.find(({ id }) => id === workoutId);
      if (workout) {
        const settings = settingsOf(item);
        const activity = convertWorkoutToActivity(workout, entryId, sortOrder, maxHR, settings);
        await storage.addDiaryActivity(activity);
        outcomes.push({ queueItemId, success: true, activity });
      } else {
        const gone = 'Workout no longer available in Health';
        outcomes.push({ queueItemId, success: false, error: gone });
      }
      await removeFromImportQueue(queueItemId);
    } catch (failure) {
      const error = failure instanceof Error ? failure.message : 'Unknown error';
      logger.error(
        '[HealthSync] Failed to process queued import:',
        { queueItemId, workoutId },
        failure,
      );
      outcomes.push({ queueItemId, success: false, error });
    }
  }
  return outcomes;
}
