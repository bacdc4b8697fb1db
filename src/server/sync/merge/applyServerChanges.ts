import { logger } from '@/app/shared/logger';
import type { CollectionName } from '@/data/storage/collections';
import { storage, waitForWrites } from '@/data/storage/storage';
import { sameSession } from '../../auth/sameSession';
import { forgetCycleSettings, mergeCycleSettings } from './cycleSettings';
import { type GuardOptions, MergeGuard } from './mergeGuard';
import { reloadStateFromStorage } from './reloadStateFromStorage';
import { type ServerChanges, ServerMerge } from './serverMerge';
import { type ListChange, showMerge } from './showMerge';

export interface MergeOptions extends GuardOptions {
  /** Asked once the merge has its turn: the user may have signed out meanwhile. */
  isWanted?: () => boolean;
}

/**
 * Brings the server's changes into storage, in one step, and then into the store. Edits that still
 * wait for the server stay; the queue itself is never touched. False when there is something newer
 * on the server of a record that stayed as it is, so that the cursor must not pass it.
 */
export async function applyServerChanges(
  changes: ServerChanges,
  { isWanted = sameSession(), ...options }: MergeOptions = {},
): Promise<boolean> {
  const isSignedIn = sameSession();
  await waitForWrites();
  const hasAllSettings = await mergeCycleSettings(
    changes.cycle_settings ?? [],
    isWanted,
    options.withheld,
  );
  const outcome = await storage
    .change(async (draft) => {
      if (!isWanted()) return null;
      const guard = new MergeGuard(await storage.getPendingChanges(), options);
      const merge = new ServerMerge(draft, changes, guard);
      await merge.run();
      const lists = new Map<CollectionName, ListChange>();
      for (const [name, before] of merge.before) {
        lists.set(name, { before, after: await draft.rows(name) });
      }
      return { lists, merge };
    })
    .catch((cause) => {
      logger.error('[SyncService] Failed to apply server changes atomically', cause);
      throw new Error('Failed to apply server changes to storage', { cause });
    });
  // What is written must be shown, also when the run's time is up: the next merge finds no difference.
  if (!outcome || !isSignedIn()) return false;
  try {
    showMerge(outcome.lists);
  } catch (error) {
    logger.error('[SyncService] Store update failed:', error);
    await reloadStateFromStorage();
  }
  await forgetCycleSettings(outcome.merge.revokedAthletes);
  return hasAllSettings && !outcome.merge.hasLeftOut;
}
