import { logger } from '@/app/shared/logger';
import { recordKinds } from '@/app/shared/recordKinds';
import type { SyncedRecord } from '@/app/shared/records';
import type { CycleSettings } from '@/features/health/model/femaleCycle';
import type { Shot } from '@/features/shooting/model/shot';
import { recordCollections } from './collections';
import { STORAGE_KEYS } from './keys';
import {
  type ChangeRef,
  changeKey,
  MAX_STORED_CHANGE_COPIES,
  type PendingChange,
} from './pendingChange';
import { pushedShots } from './sessionShots';
import { StorageCore } from './storageCore';

export type CycleSettingsByAthlete = Record<string, CycleSettings>;

/** The queue of local changes that the server has not taken yet. */
export class PendingChanges extends StorageCore {
  /**
   * Waits for a change that is just being written: a sync that missed it would push the record's
   * older state and take the change for sent. Fails when the queue can't be read.
   */
  getPendingChanges(): Promise<PendingChange[]> {
    return this.lock.withLock(async () => [...(await this.readQueue())]);
  }

  /** Parts what a sync sends from what is queued after its start. */
  stampSyncStart(): Promise<string> {
    return this.lock.withLock(async () => this.nextStamp(await this.readQueue()));
  }

  async hasPendingChanges(): Promise<boolean> {
    return (await this.getPendingChanges()).length > 0;
  }

  async addPendingChange(change: PendingChange): Promise<void> {
    await this.change(async (draft) => draft.queue(change));
  }

  /** The references of what left the queue; edits made since the sync began stay for the next one. */
  removePendingChanges(refs: readonly ChangeRef[], syncStarted?: string): Promise<ChangeRef[]> {
    return this.takeOut(refs, syncStarted);
  }

  async removePendingChangesForId(type: string, id: string): Promise<void> {
    await this.removePendingChanges([{ type, id }]);
  }

  clearPendingChanges(): Promise<void> {
    logger.info('[StorageService] Clearing pending changes');
    return this.clearChanges(STORAGE_KEYS.PENDING_CHANGES);
  }

  /** Counts one more refusal for each; gives those refused more than `maxFailures` times. */
  async recordApplyFailures(refs: readonly ChangeRef[], maxFailures: number): Promise<ChangeRef[]> {
    if (refs.length === 0) return [];
    const refused = new Set(refs.map(changeKey));
    return this.lock.withLock(async () => {
      const spent: ChangeRef[] = [];
      const queue = (await this.readQueue()).map((change) => {
        if (!refused.has(changeKey(change))) return change;
        const applyFailedCount = (change.applyFailedCount ?? 0) + 1;
        if (applyFailedCount > maxFailures) spent.push({ type: change.type, id: change.id });
        return { ...change, applyFailedCount };
      });
      await this.writeQueue(queue);
      return spent;
    });
  }

  /**
   * Moves changes that the server will never take to the archive. An edit made since the sync began
   * may be the correction, so it stays.
   */
  async quarantinePendingChanges(
    refs: readonly ChangeRef[],
    syncStarted?: string,
  ): Promise<PendingChange[]> {
    const moved = await this.takeOut(refs, syncStarted, STORAGE_KEYS.REJECTED_CHANGES_ARCHIVE);
    if (moved.length > 0) {
      logger.warn('[StorageService] Quarantined server-rejected pending changes:', {
        count: moved.length,
        types: [...new Set(moved.map((change) => change.type))],
      });
    }
    return moved;
  }

  /**
   * Queues again what fell out: changes moved to the backup, and records that were edited here and
   * never pushed but have no queued change. That also mends a queue that can't be read. Gives the
   * number of changes queued.
   */
  reconcilePendingChanges(): Promise<number> {
    return this.lock.withLock(async () => {
      const queue = await this.value<PendingChange[]>(STORAGE_KEYS.PENDING_CHANGES, []);
      const backup = await this.getTrimmedChangesBackup();
      const known = new Set(queue.map(changeKey));
      const added: PendingChange[] = [];
      const offer = (change: PendingChange) => {
        if (known.has(changeKey(change))) return;
        known.add(changeKey(change));
        added.push(change);
      };
      backup.forEach(offer);
      (await this.lostEdits(known, this.nextStamp(queue))).forEach(offer);
      const isDamaged = this.values.isDamaged(STORAGE_KEYS.PENDING_CHANGES);
      if (added.length === 0 && backup.length === 0 && !isDamaged) return 0;
      const others = new Map([[STORAGE_KEYS.TRIMMED_CHANGES_BACKUP, undefined]]);
      await this.writeQueue([...queue, ...added], others);
      if (added.length > 0) {
        logger.warn(
          `[StorageService] Reconciled ${added.length} orphaned/trimmed change(s) back into the pending queue`,
        );
      }
      return added.length;
    });
  }

  async getTrimmedChangesBackup(): Promise<PendingChange[]> {
    return [...(await this.value<PendingChange[]>(STORAGE_KEYS.TRIMMED_CHANGES_BACKUP, []))];
  }

  async getRejectedChangesArchive(): Promise<PendingChange[]> {
    return [...(await this.value<PendingChange[]>(STORAGE_KEYS.REJECTED_CHANGES_ARCHIVE, []))];
  }

  clearTrimmedChangesBackup(): Promise<void> {
    return this.clearChanges(STORAGE_KEYS.TRIMMED_CHANGES_BACKUP);
  }

  clearRejectedChangesArchive(): Promise<void> {
    return this.clearChanges(STORAGE_KEYS.REJECTED_CHANGES_ARCHIVE);
  }

  /** Only while holding the lock. Fails for a damaged queue: nobody may take it for an empty one. */
  protected async readQueue(): Promise<PendingChange[]> {
    const queue = await this.value<PendingChange[]>(STORAGE_KEYS.PENDING_CHANGES, []);
    if (this.values.isDamaged(STORAGE_KEYS.PENDING_CHANGES)) {
      throw new Error('The pending changes on this device cannot be read');
    }
    return queue;
  }

  private clearChanges(key: string): Promise<void> {
    return this.lock.withLock(() => this.write(new Map([[key, undefined]])));
  }

  private async takeOut(
    refs: readonly ChangeRef[],
    syncStarted?: string,
    archiveKey?: string,
  ): Promise<PendingChange[]> {
    if (refs.length === 0) return [];
    const named = new Set(refs.map(changeKey));
    return this.lock.withLock(async () => {
      const queue = await this.readQueue();
      const isTaken = (change: PendingChange) =>
        named.has(changeKey(change)) && !(syncStarted && change.timestamp >= syncStarted);
      const taken = queue.filter(isTaken);
      if (taken.length === 0) return [];
      const left = queue.filter((change) => !isTaken(change));
      const values = new Map<string, unknown>();
      if (archiveKey) {
        const archive = await this.value<PendingChange[]>(archiveKey, []);
        values.set(archiveKey, [...archive, ...taken].slice(-MAX_STORED_CHANGE_COPIES));
      }
      await this.writeQueue(left, values);
      logger.info('[StorageService] Removed pending changes:', {
        removed: taken.length,
        remaining: left.length,
      });
      return taken;
    });
  }

  private async lostEdits(
    queued: ReadonlySet<string>,
    timestamp: string,
  ): Promise<PendingChange[]> {
    const lost: PendingChange[] = [];
    const add = (type: string, id: string, data: object) =>
      lost.push({ type, action: 'update', id, data: { ...data }, timestamp });
    for (const name of recordCollections) {
      // They follow, with their shots.
      if (name === 'shootingSessions') continue;
      const rows: readonly (Partial<SyncedRecord> & { id: string; is_derived?: boolean })[] =
        await this.rows(name);
      for (const row of rows)
        if (isUnsent(row) && !row.is_derived) add(recordKinds[name].type, row.id, row);
    }
    const settings = await this.value<CycleSettingsByAthlete>(STORAGE_KEYS.CYCLE_SETTINGS, {});
    for (const record of Object.values(settings)) {
      const id = record.athlete_id;
      if (isUnsent(record)) add('cycle_settings', id, { ...record, id });
    }
    const sessions = (await this.rows('shootingSessions')).filter(
      (session) => isUnsent(session) && !queued.has(`shooting_session:${session.id}`),
    );
    if (sessions.length === 0) return lost;
    const shotsOf = pushedShots(
      await this.rows('shots'),
      await this.value<Shot[]>(STORAGE_KEYS.DELETED_SHOTS, []),
    );
    for (const session of sessions) {
      add('shooting_session', session.id, { ...session, shots: shotsOf(session.id) });
    }
    return lost;
  }
}

function isUnsent(row: Partial<SyncedRecord>): boolean {
  return Boolean(row.is_dirty) && !row.synced_at && !row.deleted_at;
}
