import { categorizeConflicts } from '@/server/conflictRules';
import { syncService } from '@/server/sync/syncService';
import type { SyncOptions, SyncResult } from '@/server/sync/syncTypes';
import { syncManager } from '@/server/syncManager';

/** A conflict that comes back however it is settled must not keep the device busy. */
const MAX_ROUNDS = 3;

/** A sync that the user asked for. Gives the conflicts that no rule could settle. */
export async function syncAndSettle(options?: SyncOptions): Promise<SyncResult> {
  for (let round = 1; ; round += 1) {
    const { success, conflicts } = await syncManager.forceSync(round === 1 ? options : undefined);
    const { autoResolvable, manual } = categorizeConflicts(conflicts);
    for (const { conflict, strategy } of autoResolvable) {
      await syncService.resolveConflict(conflict, strategy);
    }
    const isDone = !success || autoResolvable.length === 0 || manual.length > 0;
    if (isDone || round === MAX_ROUNDS) return { success, conflicts: manual };
  }
}
