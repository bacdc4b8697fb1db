import { changeKey } from '@/data/storage/pendingChange';
import { storage } from '@/data/storage/storage';
import type { SyncConflict } from '@/shared/syncConflict';
import { sameSession } from '../auth/sameSession';
import { categorizeConflicts } from '../conflictRules';
import { setChangesAside } from './acknowledge';
import { canGoOn, settleDeleted, withoutBelongings } from './deletedElsewhere';
import { questionsOf } from './questionsOf';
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
    // Nothing is waited for before the run is asked for: runs go in the order in which they were asked for.
    const syncStart = new Date().toISOString();
    const { success, conflicts } = await syncService.sync(round === 1 ? options : undefined);
    const waiting = await withoutBelongings(conflicts.filter(isWaiting));
    const isLost = (conflict: SyncConflict) => conflict.reason === 'deleted' && !canGoOn(conflict);
    const lost = waiting.filter(isLost);
    const { autoResolvable, manual } = categorizeConflicts(waiting.filter((one) => !isLost(one)));
    for (const conflict of isSameSession() ? lost : []) await settleDeleted(conflict, true);
    for (const each of autoResolvable) if (isSameSession()) await settle(each, syncStart);
    const isDone = !success || autoResolvable.length + lost.length === 0 || manual.length > 0;
    if (isDone || round === MAX_ROUNDS || !isSameSession()) {
      return { success, conflicts: manual.flatMap(questionsOf) };
    }
  }
}

type ByRule = ReturnType<typeof categorizeConflicts>['autoResolvable'][number];

async function settle({ conflict, strategy, reason }: ByRule, syncStart: string): Promise<void> {
  // Nobody has compared what was written since: it goes out with the next round.
  if (reason === 'data_identical' && (await isEditedSince(syncStart, conflict))) return;
  if (reason === 'parent_deleted') await setChangesAside([conflict]);
  await resolveConflict(conflict, strategy);
}

async function isEditedSince(syncStart: string, conflict: SyncConflict): Promise<boolean> {
  const queue = await storage.getPendingChanges();
  const change = queue.find((each) => changeKey(each) === changeKey(conflict));
  return change !== undefined && change.timestamp >= syncStart;
}
