import { logger } from '@/app/shared/logger';
import { getStringByteSize } from '@/data/storage/byteSize';
import type { PendingChange } from '@/data/storage/pendingChange';
import { syncConfig } from './syncConfig';
import {
  completionForServer,
  planForServer,
  sanitizeShootingSession,
  type WireRecord,
} from './wireForms';

/** The lists of a request by name, with the kind of record that each holds. */
export const PENDING_TYPE_FOR_BATCH_KEY = {
  teams: 'team',
  equipment: 'equipment',
  events: 'event',
  event_athletes: 'event_athlete',
  zeroing_groups: 'zeroing_group',
  zeroing_cells: 'zeroing_cell',
  athletes: 'athlete',
  shooting_sessions: 'shooting_session',
  athlete_equipment: 'athlete_equipment',
  equipment_maintenance: 'equipment_maintenance',
  athlete_teams: 'athlete_team',
  diary_entries: 'diary_entry',
  diary_entry_shooting_sessions: 'diary_entry_shooting_session',
  diary_activities: 'diary_activity',
  training_plans: 'training_plan',
  plan_completions: 'plan_completion',
  athlete_availabilities: 'athlete_availability',
  daily_sleeps: 'daily_sleep',
  fitness_metrics: 'fitness_metric',
  female_cycles: 'female_cycle',
  female_cycle_bbt: 'female_cycle_bbt',
  cycle_settings: 'cycle_settings',
} as const;

export type BatchKey = keyof typeof PENDING_TYPE_FOR_BATCH_KEY;
export type SyncBatch = Record<BatchKey, WireRecord[]>;

export const batchKeys = Object.keys(PENDING_TYPE_FOR_BATCH_KEY) as BatchKey[];

/** Entries of an event follow its athletes, who may be new as well. */
const fillOrder: readonly BatchKey[] = [
  'teams',
  'equipment',
  'events',
  'athletes',
  ...batchKeys.filter((key) => !['teams', 'equipment', 'events', 'athletes'].includes(key)),
];

const wireForms: { [Key in BatchKey]?: (record: WireRecord) => WireRecord } = {
  shooting_sessions: sanitizeShootingSession,
  training_plans: planForServer,
  plan_completions: completionForServer,
};

const emptyBatch = () =>
  Object.fromEntries(batchKeys.map((key) => [key, []])) as unknown as SyncBatch;

export function estimatePayloadSize(value: unknown): number {
  return getStringByteSize(JSON.stringify(value));
}

/** The requests that carry the changes, in order. No change still makes one request: it only asks. */
export function splitIntoBatches(changes: readonly PendingChange[]): SyncBatch[] {
  const { maxBatchSize, maxPayloadSize } = syncConfig;
  const all = groupByKind(changes);
  const count = batchKeys.reduce((sum, key) => sum + all[key].length, 0);
  if (count <= maxBatchSize && estimatePayloadSize(all) <= maxPayloadSize) return [all];

  const batches: SyncBatch[] = [];
  let bytes = 0;
  let items = 0;
  for (const key of fillOrder) {
    for (const item of all[key]) {
      // Events that come with an athlete belong to somebody else; nobody misses the edit.
      if (key === 'events' && item.is_derived === true) continue;
      const size = estimatePayloadSize(item);
      if (size > maxPayloadSize) {
        logger.warn(
          `[SyncService] Sync item ${item.id ?? '(no id)'} is ${size} bytes, over the ${maxPayloadSize}-byte payload cap; it cannot be split and may be rejected by the server.`,
        );
      }
      if (batches.length === 0 || items === maxBatchSize || bytes + size > maxPayloadSize) {
        batches.push(emptyBatch());
        bytes = 0;
        items = 0;
      }
      batches.at(-1)![key].push(item);
      bytes += size;
      items += 1;
    }
  }
  return batches;
}

function groupByKind(changes: readonly PendingChange[]): SyncBatch {
  const keyOfType = new Map<string, BatchKey>(
    batchKeys.map((key) => [PENDING_TYPE_FOR_BATCH_KEY[key], key]),
  );
  const batch = emptyBatch();
  for (const { type, action, id, data } of changes) {
    const key = keyOfType.get(type);
    if (!key) continue;
    const item = action === 'delete' ? { ...data, id, deleted: true } : data;
    batch[key].push(wireForms[key]?.(item) ?? item);
  }
  return batch;
}
