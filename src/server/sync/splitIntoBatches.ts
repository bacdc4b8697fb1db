import { getStringByteSize } from '@/data/storage/byteSize';
import type { ChangeRef, PendingChange } from '@/data/storage/pendingChange';
import { logger } from '@/shared/logger';
import { kindOfType, type RecordType, recordKinds, type WireList } from '@/shared/recordKinds';
import { syncConfig } from './syncConfig';
import {
  completionForServer,
  planForServer,
  sanitizeShootingSession,
  type WireRecord,
} from './wireForms';

export type BatchKey = WireList;
export type SyncBatch = Record<BatchKey, WireRecord[]>;

/** The lists of a request by name, with the kind of record that each holds; parents first. */
export const PENDING_TYPE_FOR_BATCH_KEY = Object.fromEntries(
  Object.values(recordKinds).map(({ list, type }) => [list, type]),
) as Record<BatchKey, RecordType>;

export const batchKeys = Object.keys(PENDING_TYPE_FOR_BATCH_KEY) as BatchKey[];

export function refsOf(batch: SyncBatch): ChangeRef[] {
  return batchKeys.flatMap((key) =>
    batch[key].map((item) => ({
      type: PENDING_TYPE_FOR_BATCH_KEY[key],
      id: (item.id ?? item.athlete_id) as string,
    })),
  );
}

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
export function splitIntoBatches(
  changes: readonly PendingChange[],
  maxPayloadSize: number = syncConfig.maxPayloadSize,
  maxBatchSize: number = syncConfig.maxBatchSize,
): SyncBatch[] {
  const all = groupByKind(changes);
  const count = batchKeys.reduce((sum, key) => sum + all[key].length, 0);
  if (count <= maxBatchSize && estimatePayloadSize(all) <= maxPayloadSize) return [all];

  const batches: SyncBatch[] = [];
  let bytes = 0;
  let items = 0;
  for (const { key, item } of inSendingOrder(all)) {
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
  return batches;
}

/**
 * Parents first. With a team or a membership the user may lose the sight of athletes, and the server
 * would refuse what later requests bring of them: those deletes go last.
 */
function inSendingOrder(all: SyncBatch) {
  const items = batchKeys.flatMap((key) => all[key].map((item) => ({ key, item })));
  const closesSight = ({ key, item }: (typeof items)[number]) =>
    item.deleted === true && (key === 'teams' || key === 'athlete_teams');
  return [...items.filter((each) => !closesSight(each)), ...items.filter(closesSight)];
}

function groupByKind(changes: readonly PendingChange[]): SyncBatch {
  const batch = emptyBatch();
  for (const { type, action, id, data, former, isSentAgain } of changes) {
    const kind = kindOfType.get(type);
    if (!kind) continue;
    const key = kind.list as BatchKey;
    // Where several write in one record, the server wants to know which fields were changed.
    const isJoined = former && (kind.isSharedByField || kind.openFields || isSentAgain);
    const item = {
      ...data,
      // The server may have it all the same, with what others have changed since.
      ...(action === 'create' && { revision: data.revision ?? 0 }),
      ...(action === 'delete' && { id, deleted: true }),
      ...(isJoined && { former }),
      ...(isSentAgain && { is_sent_again: true }),
    };
    batch[key].push(wireForms[key]?.(item) ?? item);
  }
  return batch;
}
