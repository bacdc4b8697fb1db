import { storage } from '@/data/storage/storage';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import type { FitnessMetric } from '../model/fitnessMetric';
import { METRIC_BOUNDS } from '../model/metricTypes';
import type { PendingHealthItem } from '../model/pendingHealth';
import { categorizeError } from './syncEngine';

const bounded = ['vo2max', 'weight', 'resting_hr', 'hrv'];

/** Makes a value that waited a record of the athlete. */
export async function confirmPendingItem(
  item: PendingHealthItem,
  userId: string,
): Promise<FitnessMetric> {
  if (!item?.athleteId || !userId) {
    throw new Error('Invalid parameters for confirmPendingItem');
  }
  const { min, max } = METRIC_BOUNDS[item.type];
  if (bounded.includes(item.type) && !(item.value >= min && item.value <= max)) {
    throw new Error(`Value ${item.value} is out of valid range for ${item.type}`);
  }
  const now = new Date().toISOString();
  const metric: FitnessMetric = {
    id: generateId(),
    athlete_id: item.athleteId,
    user_id: userId,
    metric_type: item.type,
    value: item.value,
    unit: item.unit,
    measured_at: item.measuredAt,
    source: item.source,
    health_source_id: item.healthSourceId,
    notes: null,
    synced_at: null,
    is_dirty: true,
    created_at: now,
    updated_at: now,
  };
  try {
    await storage.addFitnessMetric(metric);
    await storage.removePendingHealthItem(item.id);
    return metric;
  } catch (failure) {
    logger.error('[HealthSync] Failed to confirm pending item:', failure);
    throw categorizeError(failure);
  }
}

export const dismissPendingItem = (itemId: string): Promise<void> =>
  storage.removePendingHealthItem(itemId);
