import type { Draft } from '@/data/storage/draft';
import { STORAGE_KEYS } from '@/data/storage/keys';
import type { PendingChange } from '@/data/storage/pendingChange';
import { storage, waitForWrites } from '@/data/storage/storage';
import { logger } from '@/shared/logger';
import type { SyncConflict } from '@/shared/syncConflict';
import { sameSession } from '../../auth/sameSession';
import { belongings } from '../deletedElsewhere';
import { mergeCycleSettings } from './cycleSettings';
import { type GuardOptions, MergeGuard } from './mergeGuard';
import { type ServerChanges, ServerMerge } from './serverMerge';

interface MergeOptions extends GuardOptions {
  withheld?: readonly SyncConflict[];
  /** Asked once the merge has its turn: the user may have signed out meanwhile. */
  isWanted?: () => boolean;
  /** Belongs to the same write. */
  alongside?: (draft: Draft) => Promise<void>;
}

/**
 * Brings the server's changes into storage, in one step. Edits that still wait for the server stay. False
 * when there is something newer on the server of a record that stayed as it is, so that the cursor must
 * not pass it.
 */
export async function applyServerChanges(
  changes: ServerChanges,
  { isWanted = sameSession(), alongside, ...options }: MergeOptions = {},
): Promise<boolean> {
  const isSignedIn = sameSession();
  await waitForWrites();
  const hasAllSettings = await mergeCycleSettings(
    changes.cycle_settings ?? [],
    isWanted,
    options.withheld,
  );
  const merge = await storage
    .change(async (draft) => {
      if (!isWanted()) return null;
      const { withheld = [] } = options;
      const lost = await draft.get<PendingChange[]>(STORAGE_KEYS.LOST_BY_SERVER, []);
      const guard = new MergeGuard([...lost, ...(await storage.getPendingChanges())], {
        ...options,
        withheld: [...withheld, ...(await belongings(draft, withheld))],
      });
      const merging = new ServerMerge(draft, changes, guard);
      await merging.run();
      await alongside?.(draft);
      return merging;
    })
    .catch((cause) => {
      logger.error('[SyncService] Failed to apply server changes atomically', cause);
      throw new Error('Failed to apply server changes to storage', { cause });
    });
  // Perhaps nobody may see it here any more: then its text may not stay on the device either.
  if (merge?.takesAway) await storage.foldLogs();
  if (!merge || !isSignedIn()) return false;
  return hasAllSettings && !merge.hasLeftOut;
}
