import type { RowChanges } from '@/data/rows';
import { normalizeEquipmentClickValues } from '@/features/equipment/model/clickValue';
import { logger } from '@/shared/logger';
import { TaskChain } from '@/shared/taskChain';
import type { ChunkedStorage } from './chunkedStorage';
import { CHUNK_SIZE } from './chunks';
import {
  type CollectionName,
  type CollectionRow,
  type Collections,
  collectionKeys,
  collectionNames,
  collectionsWithRepeatedIds,
} from './collections';
import { deduplicateById } from './deduplicateById';
import { Draft } from './draft';
import { STORAGE_KEYS } from './keys';
import {
  changeKey,
  MAX_PENDING_CHANGES,
  MAX_STORED_CHANGE_COPIES,
  mergeIntoQueue,
  type NewChange,
  PENDING_CHANGES_WARNING_THRESHOLD,
  type PendingChange,
  splitAtCap,
} from './pendingChange';
import { StorageMutex } from './storageMutex';
import { RollbackError, StoredValues } from './storedValues';

type CollectionChanges = { [Name in CollectionName]?: readonly Collections[Name][] };

/** What was written, by keys. */
export interface Written {
  values: ReadonlyMap<string, unknown>;
  /** Of those among them that are lists, the rows that changed. */
  lists: ReadonlyMap<string, RowChanges>;
}

/** Told by the storage; the store and the sync manager connect themselves. */
export interface StorageListeners {
  /** These values stand. The change that wrote them still has its turn. */
  written(changes: Written): void;
  /** A change waits for the server. The storage lock is free again by then. */
  changeQueued(): void;
  queueNearlyFull(): void;
  /** A failed write could not be taken back. */
  corrupted(): void;
}

/** How the storage service reads and writes: what all of its operations stand on. */
export class StorageCore {
  readonly listeners: StorageListeners = {
    written: () => {},
    changeQueued: () => {},
    queueNearlyFull: () => {},
    corrupted: () => {},
  };

  readonly values: StoredValues;
  /** Covers the pending-change queue alone, and is taken after the write chain, never before. */
  readonly lock = new StorageMutex();
  /** All read-change-writes, one after the other. Nothing inside one may wait for another. */
  private readonly chain = new TaskChain();
  private latestStamp = '';
  private writesRunning = 0;
  private idle: { signal: Promise<void>; fire: () => void } | null = null;

  constructor(readonly texts: ChunkedStorage) {
    this.values = new StoredValues(texts, (key) => this.dropCursorFor(key));
    texts.setUnreadableRowDroppedHandler((key) => this.dropCursorFor(key));
  }

  /**
   * Runs one read-change-write. What the work set and queued reaches the device in one step, or
   * the old values stay and the failure reaches the caller.
   */
  readonly change = async <Result>(work: (draft: Draft) => Promise<Result>): Promise<Result> => {
    let hasQueued = false;
    const result = await this.chain.run(async () => {
      const draft = new Draft(this.values);
      const outcome = await work(draft);
      hasQueued = draft.changes.length > 0;
      if (hasQueued || draft.unqueued.size > 0)
        await this.lock.withLock(() => this.writeWithQueue(draft));
      else await this.write(draft.values);
      return outcome;
    });
    if (hasQueued) this.tell(() => this.listeners.changeQueued());
    this.foldFullLogs();
    return result;
  };

  /** What the work would queue for the server. Nothing of it stays; it fails on a device that has no room for it. */
  readonly rehearse = (work: (draft: Draft) => Promise<void>): Promise<readonly NewChange[]> =>
    this.chain.run(async () => {
      const draft = new Draft(this.values);
      await work(draft);
      await this.texts.setItem(STORAGE_KEYS.REHEARSED, JSON.stringify(draft.changes));
      await this.texts.removeItem(STORAGE_KEYS.REHEARSED);
      return draft.changes;
    });

  /** As `change`; the sync waits for writes like these before it reads the queue. */
  async countedChange<Result>(work: (draft: Draft) => Promise<Result>): Promise<Result> {
    this.beginWrite();
    try {
      return await this.change(work);
    } finally {
      this.endWrite();
    }
  }

  /**
   * Writes whole collections together: true when they stand, false when the write failed and the
   * old ones stand. Fails only when not even that could be restored.
   */
  readonly transaction = async (changes: CollectionChanges): Promise<boolean> => {
    try {
      await this.change(async (draft) => this.setCollections(draft, changes));
      return true;
    } catch (error) {
      if (error instanceof RollbackError) throw error;
      logger.error('[StorageService] Transaction rolled back:', error);
      return false;
    }
  };

  /** Says which delete failed; the records still stand then, and nothing is queued. */
  async orRolledBack(failure: string, work: () => Promise<void>): Promise<void> {
    try {
      await work();
    } catch (error) {
      if (error instanceof RollbackError) throw error;
      throw new Error(`${failure}: transaction rolled back`, { cause: error });
    }
  }

  /** One row an id in every list, also in those that keep repeated ids otherwise. */
  setCollections(draft: Draft, changes: CollectionChanges): void {
    for (const name of collectionNames) {
      const rows: readonly { id: string }[] | undefined = changes[name];
      if (rows) draft.set(collectionKeys[name], normalised(name, deduplicateById(rows)));
    }
  }

  /** Completes when no counted write is running. Never call it inside a `change`. */
  readonly waitForWrites = async (): Promise<void> => {
    await this.idle?.signal;
  };

  /** Lists whose changes lie in a log are written anew: when the app is idle or leaves the screen. */
  readonly foldLogs = (): Promise<void> => this.values.fold(1);

  /** Keeps every read-change-write out until the work has ended. */
  exclusively<Result>(work: () => Promise<Result>): Promise<Result> {
    return this.chain.run(() => this.lock.withLock(work));
  }

  /** As if it had just been written. */
  readonly readAll = async (keys: readonly string[]): Promise<Written> => {
    const values = new Map<string, unknown>();
    const lists = new Map<string, RowChanges>();
    const stored = await Promise.all(keys.map((key) => this.values.read(key)));
    for (const [index, value] of stored.entries()) {
      values.set(keys[index]!, value);
      lists.set(keys[index]!, { removed: [], added: Array.isArray(value) ? value : [] });
    }
    return { values, lists };
  };

  /** One athlete's part of the lists that grow with the years, from one on; null where they lie as a whole. */
  readonly readAthlete = async (athleteId: string, firstYear?: number): Promise<Written | null> => {
    const stored = await this.values.readAthlete(athleteId, firstYear);
    if (!stored) return null;
    const lists = new Map([...stored].map(([key, added]) => [key, { removed: [], added }]));
    return { values: new Map(), lists };
  };

  /** After another process has written to the device's store. */
  readonly forgetValues = async (): Promise<void> => {
    await this.values.forget();
    // Not all keys: some have plain texts, and what can't be parsed costs the cursor of the last sync.
    this.values.readAhead([...Object.values(collectionKeys), STORAGE_KEYS.PENDING_CHANGES]);
  };

  private beginWrite(): void {
    this.writesRunning += 1;
    if (this.idle) return;
    let fire = () => {};
    const signal = new Promise<void>((resolve) => {
      fire = resolve;
    });
    this.idle = { signal, fire };
  }

  private endWrite(): void {
    this.writesRunning -= 1;
    if (this.writesRunning > 0) return;
    this.idle?.fire();
    this.idle = null;
  }

  async value<Value>(key: string, fallback: Value): Promise<Value> {
    return ((await this.values.read(key)) as Value | undefined) ?? fallback;
  }

  /** The stored rows in a list of the caller's own; the rows themselves are shared with everybody. */
  async rows<Name extends CollectionName>(name: Name): Promise<CollectionRow<Name>[]> {
    return [...(await this.value<readonly CollectionRow<Name>[]>(collectionKeys[name], []))];
  }

  /** A plain write of a whole list: it queues nothing and leaves the rows' stamps alone. */
  setRows<Name extends CollectionName>(
    name: Name,
    rows: readonly CollectionRow<Name>[],
  ): Promise<void> {
    return this.change(async (draft) => putRows(draft, name, rows));
  }

  setValue(key: string, value: unknown): Promise<void> {
    return this.change(async (draft) => draft.set(key, value));
  }

  /** Writes, and tells when the device was left with a mixture of old and new. */
  async write(values: ReadonlyMap<string, unknown>): Promise<void> {
    try {
      const lists = await this.values.write(values);
      this.tell(() => this.listeners.written({ values, lists }));
    } catch (error) {
      if (error instanceof RollbackError) this.tell(() => this.listeners.corrupted());
      throw error;
    }
  }

  /** A listener that fails must not make a write that stands look like a failed one. */
  private tell(notify: () => void): void {
    try {
      notify();
    } catch (error) {
      logger.warn('[StorageService] A listener failed:', error);
    }
  }

  /**
   * Only while holding the lock: writes the queue, at most as long as its cap, together with the
   * other values. The oldest changes beyond the cap join the backup.
   */
  async writeQueue(
    queue: PendingChange[],
    others: ReadonlyMap<string, unknown> = new Map(),
  ): Promise<void> {
    const { kept, surplus } = splitAtCap(queue);
    const values = new Map(others).set(
      STORAGE_KEYS.PENDING_CHANGES,
      kept.length > 0 ? kept : undefined,
    );
    if (surplus.length > 0) {
      logger.error(
        `[StorageService] Pending changes exceeded limit (${MAX_PENDING_CHANGES}), trimming ${surplus.length} oldest changes. DATA MAY BE LOST!`,
      );
      const backup = others.has(STORAGE_KEYS.TRIMMED_CHANGES_BACKUP)
        ? []
        : await this.value<PendingChange[]>(STORAGE_KEYS.TRIMMED_CHANGES_BACKUP, []);
      values.set(
        STORAGE_KEYS.TRIMMED_CHANGES_BACKUP,
        [...backup, ...surplus].slice(-MAX_STORED_CHANGE_COPIES),
      );
    }
    await this.write(values);
  }

  /**
   * Only while holding the lock: a time after all that is queued and all earlier stamps, however the
   * device's clock was set meanwhile.
   */
  nextStamp(queue: readonly PendingChange[]): string {
    let latest = this.latestStamp;
    for (const { timestamp } of queue) if (timestamp > latest) latest = timestamp;
    const now = new Date().toISOString();
    this.latestStamp = now > latest ? now : new Date(Date.parse(latest) + 1).toISOString();
    return this.latestStamp;
  }

  /** Only while holding the lock. Fails for a damaged queue: nobody may take it for an empty one. */
  async readQueue(): Promise<PendingChange[]> {
    const queue = await this.value<PendingChange[]>(STORAGE_KEYS.PENDING_CHANGES, []);
    if (this.values.isDamaged(STORAGE_KEYS.PENDING_CHANGES)) {
      throw new Error('The pending changes on this device cannot be read');
    }
    return queue;
  }

  private async writeWithQueue(draft: Draft): Promise<void> {
    const stored = await this.value<PendingChange[]>(STORAGE_KEYS.PENDING_CHANGES, []);
    const left = stored.filter((change) => !draft.unqueued.has(changeKey(change)));
    // Only now: a sync that read the queue before the lock was taken must see them as later edits.
    const timestamp = this.nextStamp(stored);
    const queue = mergeIntoQueue(
      left,
      draft.changes.map((change) => ({ timestamp, ...change })),
    );
    await this.writeQueue(queue, draft.values);
    if (queue.length >= PENDING_CHANGES_WARNING_THRESHOLD && queue.length < MAX_PENDING_CHANGES) {
      logger.warn(
        `[StorageService] Approaching pending changes limit: ${queue.length}/${MAX_PENDING_CHANGES}. Sync soon to avoid data loss!`,
      );
      this.tell(() => this.listeners.queueNearlyFull());
    }
  }

  /** Not awaited by the save that filled the log: the next one waits if it must. */
  private foldFullLogs(): void {
    if (this.values.hasLog(CHUNK_SIZE)) void this.values.fold(CHUNK_SIZE);
  }

  /** What the device lost, the next sync brings back: without a cursor it pulls everything. */
  private async dropCursorFor(key: string): Promise<void> {
    if (key === STORAGE_KEYS.LAST_SYNC) return;
    logger.warn(
      '[StorageService] Unreadable collection dropped; clearing the sync cursor so the next sync pulls everything',
      { key },
    );
    await this.texts.dropRow(STORAGE_KEYS.LAST_SYNC);
  }
}

function normalised(
  name: CollectionName,
  rows: readonly { id: string }[],
): readonly { id: string }[] {
  return name === 'equipment'
    ? normalizeEquipmentClickValues(rows as readonly Collections['equipment'][])
    : rows;
}

/** As the collection's own setter writes it. */
export function putRows<Name extends CollectionName>(
  draft: Draft,
  name: Name,
  rows: readonly CollectionRow<Name>[],
): void {
  const kept = collectionsWithRepeatedIds.has(name) ? rows : deduplicateById(rows);
  draft.set(collectionKeys[name], normalised(name, kept));
}
