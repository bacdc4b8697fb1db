import type { CycleSettings } from '@/features/health/model/femaleCycle';
import { logger } from '@/shared/logger';
import type { SyncedRecord } from '@/shared/records';
import type { Draft } from './draft';
import { STORAGE_KEYS } from './keys';
import {
  type ChangeRef,
  changeKey,
  PENDING_CHANGES_WARNING_THRESHOLD,
  type PendingChange,
  QUEUE_LIMIT_FOR_IMPORTS,
  type Refusal,
  type RefusedChange,
} from './pendingChange';
import { recordsAsChanges } from './recordsAsChanges';
import type { StorageCore } from './storageCore';

export type CycleSettingsByAthlete = Record<string, CycleSettings>;

/** The queue of local changes that the server has not taken yet. */
export function pendingChanges(core: StorageCore) {
  /**
   * Waits for a change that is just being written: a sync that missed it would push the record's
   * older state and take the change for sent. Fails when the queue can't be read.
   */
  function getPendingChanges(): Promise<PendingChange[]> {
    return core.lock.withLock(async () => [...(await core.readQueue())]);
  }

  async function getTrimmedChangesBackup(): Promise<PendingChange[]> {
    return [...(await core.value<PendingChange[]>(STORAGE_KEYS.TRIMMED_CHANGES_BACKUP, []))];
  }

  const getLostByServer = () => core.value<PendingChange[]>(STORAGE_KEYS.LOST_BY_SERVER, []);

  function clearChanges(key: string): Promise<void> {
    return core.lock.withLock(() => core.write(new Map([[key, undefined]])));
  }

  /** The references of what left the queue; edits made since the sync began stay for the next one. */
  async function removePendingChanges(
    refs: readonly ChangeRef[],
    syncStarted?: string,
  ): Promise<ChangeRef[]> {
    if (refs.length === 0) return [];
    const named = new Set(refs.map(changeKey));
    return core.lock.withLock(async () => {
      const queue = await core.readQueue();
      const isTaken = (change: PendingChange) =>
        named.has(changeKey(change)) && !(syncStarted && change.timestamp >= syncStarted);
      const taken = queue.filter(isTaken);
      if (taken.length === 0) return [];
      const left = queue.filter((change) => !isTaken(change));
      await core.writeQueue(left);
      logger.info('[StorageService] Removed pending changes:', {
        removed: taken.length,
        remaining: left.length,
      });
      return taken;
    });
  }

  function changeArchive(work: (archive: RefusedChange[]) => RefusedChange[]): Promise<void> {
    const key = STORAGE_KEYS.REJECTED_CHANGES_ARCHIVE;
    return core.change(async (draft) => {
      const changed = work(await draft.get<RefusedChange[]>(key, []));
      draft.set(key, changed.length > 0 ? changed : undefined);
    });
  }

  /** What fell out of the queue: first the changes moved to the backup, then the user's own edits. */
  async function readFallenOut(queue: readonly PendingChange[]) {
    const known = new Set(queue.map(changeKey));
    const isNew = (change: PendingChange) => {
      const key = changeKey(change);
      return !known.has(key) && Boolean(known.add(key));
    };
    const lostByServer = await getLostByServer();
    const backup = [...(await getTrimmedChangesBackup()), ...lostByServer].filter(isNew);
    const lost = (await recordsAsChanges(core, isUnsent, known, core.nextStamp(queue))).filter(
      isNew,
    );
    const isImported = ({ data }: PendingChange) => data.source === 'health_connect';
    return {
      backup,
      lost: [...lost.filter((each) => !isImported(each)), ...lost.filter(isImported)],
    };
  }

  return {
    getPendingChanges,

    /** Whatever the server has yet to hear of, queued or not. */
    async getUnsentChanges(): Promise<PendingChange[]> {
      return core.lock.withLock(async () => {
        const queue = await core.value<PendingChange[]>(STORAGE_KEYS.PENDING_CHANGES, []);
        const { backup, lost } = await readFallenOut(queue);
        const asNew = (change: PendingChange): PendingChange =>
          change.data.revision === undefined ? { ...change, action: 'create' } : change;
        return [...queue, ...backup, ...lost.map(asNew)];
      });
    },

    /** Parts what a sync sends from what is queued after its start. */
    stampSyncStart(): Promise<string> {
      return core.lock.withLock(async () => core.nextStamp(await core.readQueue()));
    },

    async hasPendingChanges(): Promise<boolean> {
      return (await getPendingChanges()).length > 0;
    },

    /** Beside the queue, which has no room for them yet. */
    async areLostChangesWaiting(): Promise<boolean> {
      return (await getLostByServer()).length > 0;
    },

    async addPendingChange(change: PendingChange): Promise<void> {
      await core.change(async (draft) => draft.queue(change));
    },

    removePendingChanges,

    async removePendingChangesForId(type: string, id: string): Promise<void> {
      await removePendingChanges([{ type, id }]);
    },

    /** Of what goes on waiting: each sync tells anew why. */
    noteKept(kept: readonly Refusal[]): Promise<void> {
      const reasons = new Map(kept.map((each) => [changeKey(each), each.reason]));
      return core.lock.withLock(async () => {
        const queue = await core.readQueue();
        const isNews = (change: PendingChange) =>
          (reasons.get(changeKey(change)) ?? change.keptFor) !== change.keptFor;
        if (!queue.some(isNews)) return;
        await core.writeQueue(
          queue.map((change) =>
            isNews(change) ? { ...change, keptFor: reasons.get(changeKey(change)) } : change,
          ),
        );
      });
    },

    /** Counts one more refusal for each; gives those refused more than `maxFailures` times. */
    async recordApplyFailures(
      refs: readonly ChangeRef[],
      maxFailures: number,
    ): Promise<ChangeRef[]> {
      if (refs.length === 0) return [];
      const refused = new Set(refs.map(changeKey));
      return core.lock.withLock(async () => {
        const spent: ChangeRef[] = [];
        const queue = (await core.readQueue()).map((change) => {
          if (!refused.has(changeKey(change))) return change;
          const applyFailedCount = (change.applyFailedCount ?? 0) + 1;
          if (applyFailedCount > maxFailures) spent.push({ type: change.type, id: change.id });
          return { ...change, applyFailedCount };
        });
        await core.writeQueue(queue);
        return spent;
      });
    },

    /**
     * Queues again what fell out: changes moved to the backup, and records that were edited here and
     * never pushed but have no queued change. That also mends a queue that can't be read. What doesn't fit
     * waits for the next time. Gives the number of changes queued.
     */
    reconcilePendingChanges(): Promise<number> {
      return core.lock.withLock(async () => {
        const queue = await core.value<PendingChange[]>(STORAGE_KEYS.PENDING_CHANGES, []);
        const { backup, lost } = await readFallenOut(queue);
        const lostByServer = await getLostByServer();
        // What was edited before its turn came goes with the edit.
        const isLost = (change: PendingChange) =>
          lostByServer.some((each) => changeKey(each) === changeKey(change));
        const room = roomIn(queue);
        const added = [...backup, ...lost].slice(0, room);
        const hadBackup = (await getTrimmedChangesBackup()).length + lostByServer.length > 0;
        const isDamaged = core.values.isDamaged(STORAGE_KEYS.PENDING_CHANGES);
        if (added.length === 0 && !hadBackup && !isDamaged) return 0;
        const left = backup.slice(room);
        const others = new Map([
          [
            STORAGE_KEYS.TRIMMED_CHANGES_BACKUP,
            unlessEmpty(left.filter((each) => !each.isSentAgain)),
          ],
          [STORAGE_KEYS.LOST_BY_SERVER, unlessEmpty(left.filter((each) => each.isSentAgain))],
        ]);
        const edited = queue.map((each) => (isLost(each) ? { ...each, isSentAgain: true } : each));
        await core.writeQueue([...edited, ...added], others);
        if (added.length > 0) {
          logger.warn(
            `[StorageService] Reconciled ${added.length} orphaned/trimmed change(s) back into the pending queue`,
          );
        }
        return added.length;
      });
    },

    getTrimmedChangesBackup,

    async getRejectedChangesArchive(): Promise<RefusedChange[]> {
      return [...(await core.value<RefusedChange[]>(STORAGE_KEYS.REJECTED_CHANGES_ARCHIVE, []))];
    },

    /** The user has seen that they are there. */
    markRefusedChangesRead(): Promise<void> {
      return changeArchive((archive) => archive.map((change) => ({ ...change, isRead: true })));
    },

    deleteRefusedChange(deleted: RefusedChange): Promise<void> {
      return core.change(async (draft) => void (await takeOutRefused(draft, deleted)));
    },

    clearTrimmedChangesBackup(): Promise<void> {
      return clearChanges(STORAGE_KEYS.TRIMMED_CHANGES_BACKUP);
    },

    clearRejectedChangesArchive(): Promise<void> {
      return clearChanges(STORAGE_KEYS.REJECTED_CHANGES_ARCHIVE);
    },
  };
}

/** Tells whether it was still there. */
export async function takeOutRefused(draft: Draft, refused: RefusedChange): Promise<boolean> {
  const key = STORAGE_KEYS.REJECTED_CHANGES_ARCHIVE;
  const archive = await draft.get<readonly RefusedChange[]>(key, []);
  const left = archive.filter(
    (change) => changeKey(change) !== changeKey(refused) || change.timestamp !== refused.timestamp,
  );
  draft.set(key, unlessEmpty(left));
  return left.length < archive.length;
}

/** What waits for somebody else may do so for days: it doesn't keep the others from the server. */
function roomIn(queue: readonly PendingChange[]): number {
  const moving = queue.filter(({ keptFor }) => !keptFor).length;
  const room = Math.min(
    QUEUE_LIMIT_FOR_IMPORTS - moving,
    PENDING_CHANGES_WARNING_THRESHOLD - queue.length,
  );
  return Math.max(0, room);
}

export const unlessEmpty = <Change>(changes: readonly Change[]) =>
  changes.length > 0 ? changes : undefined;

function isUnsent(row: Partial<SyncedRecord>): boolean {
  return Boolean(row.is_dirty) && !row.synced_at && !row.deleted_at;
}
