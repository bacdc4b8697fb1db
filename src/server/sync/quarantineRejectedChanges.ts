import type { ChangeRef } from '@/data/storage/pendingChange';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { logger } from '@/shared/logger';
import { clearSentProfilePrefs } from '../profilePreferences';
import { setChangesAside } from './acknowledge';
import { type BatchKey, PENDING_TYPE_FOR_BATCH_KEY, type SyncBatch } from './splitIntoBatches';

interface SentRequest {
  batch: SyncBatch;
  profile?: Record<string, unknown>;
  userId?: string;
  syncStart: string;
}

/**
 * The server refused a whole request for a few invalid fields. Their records leave the queue, with a
 * copy in the archive, so that all others can go. Gives how many did.
 */
export async function quarantineRejectedChanges(
  failure: unknown,
  { batch, profile = {}, userId, syncStart }: SentRequest,
): Promise<number> {
  const { status, errors } = Object(failure) as { status?: number; errors?: unknown };
  if (status !== 422) return 0;
  if (typeof errors !== 'object' || errors === null) {
    logger.error(
      '[SyncService] 422 with no field errors — cannot attribute, leaving the queue intact',
    );
    return 0;
  }
  const paths = Object.keys(errors);
  const refs = new Map<string, ChangeRef>();
  const preferences: string[] = [];
  const unknown: string[] = [];
  for (const path of paths) {
    const ref = recordAt(path, batch);
    const preference = /^changes\.profile\.([^.]+)/.exec(path)?.[1];
    if (preference) preferences.push(preference);
    else if (ref) refs.set(`${ref.type}:${ref.id}`, ref);
    else unknown.push(path);
  }
  if (unknown.length > 0) {
    logger.error(
      '[SyncService] 422 fields that could not be attributed to an entity:',
      unknown.slice(0, 20),
    );
  }
  if (preferences.length > 0) await dropPreferences(preferences, profile, userId);
  if (refs.size === 0) return 0;

  const refused = [...refs.values()].map((ref) => ({ ...ref, reason: 'invalid' }));
  const moved = await setChangesAside(refused, { syncStart, pushedPlans: batch.training_plans });
  const count = moved.length;
  logger.error(
    `[SyncService] Server rejected ${refs.size} change(s) as invalid; quarantined ${count} so the rest of the queue can drain. A copy is in the rejected-changes archive.`,
    paths.slice(0, 20),
  );
  useStore.getState().setSyncError(true, i18n.t('records.refusedCount', { count }));
  return count;
}

/** "changes.athletes.3.name" speaks of the fourth athlete that was sent. */
function recordAt(path: string, batch: SyncBatch): ChangeRef | undefined {
  const [, key, index] = /^changes\.(\w+)\.(\d+)/.exec(path) ?? [];
  const type = PENDING_TYPE_FOR_BATCH_KEY[key as BatchKey];
  const item = type && batch[key as BatchKey][Number(index)];
  const id = item?.id ?? item?.athlete_id;
  return typeof id === 'string' ? { type, id } : undefined;
}

async function dropPreferences(
  fields: readonly string[],
  sent: Record<string, unknown>,
  userId: string | undefined,
): Promise<void> {
  const refused = Object.fromEntries(
    fields.filter((field) => field in sent).map((field) => [field, sent[field]]),
  );
  const count = Object.keys(refused).length;
  logger.error(
    '[SyncService] Server rejected profile preference field(s); dropping them so the queue can drain:',
    fields,
    count,
  );
  if (!userId || count === 0) return;
  try {
    await clearSentProfilePrefs(userId, refused);
  } catch (error) {
    logger.warn('[SyncService] Failed to drop rejected profile prefs:', error);
  }
}
