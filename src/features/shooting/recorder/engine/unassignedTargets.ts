import { STORAGE_KEYS } from '@/data/storage/keys';
import { keyValueStore } from '@/platform/keyValueStore';
import { logger } from '@/shared/logger';
import type { RecorderTarget } from './recorderTarget';

// A session needs an athlete. What was recorded before one is chosen waits here, so that neither a
// reload nor the end of the app loses it.

export async function loadUnassignedTargets(): Promise<RecorderTarget[]> {
  try {
    const text = await keyValueStore.getItem(STORAGE_KEYS.UNASSIGNED_TARGETS);
    return text ? JSON.parse(text) : [];
  } catch (error) {
    logger.error('[ShootingSession] Targets without an athlete could not be read:', error);
    return [];
  }
}

export async function keepUnassignedTargets(targets: readonly RecorderTarget[]): Promise<void> {
  const key = STORAGE_KEYS.UNASSIGNED_TARGETS;
  try {
    if (targets.length > 0) await keyValueStore.setItem(key, JSON.stringify(targets));
    else await keyValueStore.removeItem(key);
  } catch (error) {
    logger.error('[ShootingSession] Targets without an athlete could not be kept:', error);
  }
}
