import { sameSession } from '../auth/sameSession';
import { categorizeConflicts } from '../conflictRules';
import { resolveConflict } from './resolveConflict';
import { syncService } from './syncService';
import type { SyncOptions, SyncResult } from './syncTypes';
import { isWaiting } from './triageConflicts';

/** A conflict that comes back however it is settled must not keep the device busy. */
const MAX_ROUNDS = 3;

/** Gives the conflicts that no rule could settle. */
export async function syncAndSettle(options?: SyncOptions): Promise<SyncResult> {
  const isSameSession = sameSession();
  for (let round = 1; ; round += 1) {
    const { success, conflicts } = await syncService.sync(round === 1 ? options : undefined);
    const { autoResolvable, manual } = categorizeConflicts(conflicts.filter(isWaiting));
    for (const { conflict, strategy } of autoResolvable) {
      if (isSameSession()) await resolveConflict(conflict, strategy);
    }
    const isDone = !success || autoResolvable.length === 0 || manual.length > 0;
    if (isDone || round === MAX_ROUNDS || !isSameSession()) return { success, conflicts: manual };
  }
}
