import { StoreTakenError } from '@/platform/keyValueStore.types';
import { logger } from '@/shared/logger';
import type { RowChanges } from '../rows';
import type { ChunkedStorage, StorageWrite } from './chunkedStorage';
import { CHUNK_SIZE } from './chunks';
import { applyEdits, changedRows, diffLists, type ListEdit } from './listEdits';
import type { StoredText } from './readChunks';
import { RowEdits } from './rowEdits';
import type { ListsByKey } from './yearlyLists';
import { YearlyStorage } from './yearlyStorage';

/** The write failed, and so did putting the old values back. */
export class RollbackError extends Error {
  constructor(reason: unknown) {
    const message = (reason instanceof Error && reason.message) || 'Unknown error';
    super(
      `Storage rollback failed: ${message}. App may be in inconsistent state. Please restart the app.`,
    );
    this.name = 'RollbackError';
  }
}

type DamagedHandler = (key: string) => Promise<void>;

/**
 * The stored JSON values. Each is parsed once and kept; rows of a list that a write leaves alone
 * keep their identity, so that a save of one record in a long list costs one record. Whoever gets
 * a value from here must not change it in place.
 */
export class StoredValues {
  private readonly loaded = new Map<string, Promise<unknown>>();
  private readonly damaged = new Set<string>();
  private readonly yearly: YearlyStorage;

  constructor(
    private readonly chunks: ChunkedStorage,
    private readonly onDamaged: DamagedHandler,
  ) {
    this.yearly = new YearlyStorage(chunks);
  }

  /** Undefined when nothing is stored under the key, or nothing that can be read. */
  read(key: string): Promise<unknown> {
    const value = this.loaded.get(key);
    if (value) return value;
    const keys = this.yearly.keysWith(key);
    if (keys.length === 0) return this.keep(key, this.load(key));
    const lists = this.yearly.load(
      key,
      (name) => this.load(name),
      () => this.onDamaged(key),
    );
    for (const name of keys) {
      void this.keep(
        name,
        lists.then((all) => all.get(name)),
      );
    }
    return this.loaded.get(key)!;
  }

  /** By keys one athlete's part of the yearly lists, or null where they can only be read as a whole. */
  readAthlete(athleteId: string, firstYear?: number): Promise<ListsByKey | null> {
    return this.yearly.readAthlete(athleteId, firstYear);
  }

  /**
   * Puts all the values on the device in one step; undefined removes one. A failure leaves the old
   * values in place, here and on the device. Gives what changed in each list.
   */
  write(changes: ReadonlyMap<string, unknown>): Promise<ReadonlyMap<string, RowChanges>> {
    return this.chunks.writes.run(async () => {
      const before = new Map<string, unknown>();
      for (const key of changes.keys()) {
        for (const name of [key, ...this.yearly.keysWith(key)]) {
          before.set(name, await this.read(name));
        }
      }
      const { write, lists } = this.plan(before, changes);
      if (!write && lists.size === 0) return lists;
      const yearly = await this.yearly.prepare(lists);
      const whole = {
        ...write,
        values: [...(write?.values ?? []), ...yearly.values],
        rows: yearly.rows,
      };
      try {
        await this.chunks.write(whole);
      } catch (error) {
        // What another window has written since must not be put back either.
        if (!(error instanceof StoreTakenError)) {
          await yearly.giveUp();
          await this.putBack(whole, before, error);
        }
        throw error;
      }
      for (const [key, change] of changes) {
        const value = change instanceof RowEdits ? change.settle() : change;
        this.loaded.set(key, Promise.resolve(value));
        this.damaged.delete(key);
      }
      await yearly.settle();
      return lists;
    });
  }

  /** Without reading what it was. */
  remove(key: string): Promise<void> {
    return this.chunks.writes.run(async () => {
      await this.yearly.remove(key);
      await this.chunks.write({ removed: [key] });
      this.loaded.set(key, Promise.resolve(undefined));
      this.damaged.delete(key);
    });
  }

  /** Writes lists anew whose log has grown to the given size, so that reading them stays quick. */
  async fold(minLogSize: number): Promise<void> {
    for (const key of [...this.loaded.keys()]) {
      if (!this.isLogged(key, minLogSize)) continue;
      try {
        await this.chunks.writes.run(async () => {
          const value = await this.read(key);
          if (value === undefined || !this.isLogged(key, minLogSize)) return;
          await this.chunks.write({ values: [[key, value as readonly unknown[]]] });
        });
      } catch (error) {
        logger.warn('[StorageService] A log stays unfolded for now:', key, error);
      }
    }
    await this.yearly.fold(minLogSize);
  }

  hasLog(minSize: number): boolean {
    const isLogged = [...this.loaded.keys()].some((key) => this.isLogged(key, minSize));
    return isLogged || this.yearly.hasEdits(minSize);
  }

  /** Something lies under the key that is no JSON; the next write replaces it. */
  isDamaged(key: string): boolean {
    return this.damaged.has(key);
  }

  /** After another process wrote to the device's store: everything is read again. */
  forget(): Promise<void> {
    return this.chunks.writes.run(async () => this.forgetAtOnce());
  }

  /** In one go, for whoever asks soon: each question to the device costs its time. */
  readAhead(keys: readonly string[]): void {
    const wanted = keys.filter((key) => this.yearly.keysWith(key).length === 0);
    const texts = this.chunks.readAll(wanted);
    for (const [place, key] of wanted.entries()) {
      const text = texts.then((all) => all[place]!);
      if (!this.loaded.has(key)) void this.keep(key, this.load(key, text));
    }
    void this.yearly.readHeads().catch(() => {});
  }

  private forgetAtOnce(): void {
    this.loaded.clear();
    this.damaged.clear();
    this.yearly.forget();
    this.chunks.forgetRows();
  }

  private keep(key: string, value: Promise<unknown>): Promise<unknown> {
    this.loaded.set(key, value);
    // A failed read is tried again by the next reader.
    value.catch(() => this.loaded.delete(key));
    return value;
  }

  private isLogged(key: string, minSize: number): boolean {
    const size = this.chunks.logSize(key);
    return size !== null && size > 0 && size >= minSize;
  }

  private async load(key: string, text = this.chunks.read(key)): Promise<unknown> {
    const stored = await text;
    if (stored.isLost) this.damaged.add(key);
    if (!stored.text) return undefined;
    try {
      return parse(stored);
    } catch (error) {
      logger.error('[StorageService] JSON parse error:', error, key);
      this.damaged.add(key);
      await this.onDamaged(key);
      return undefined;
    }
  }

  private plan(
    before: ReadonlyMap<string, unknown>,
    changes: ReadonlyMap<string, unknown>,
  ): { write: StorageWrite | null; lists: ReadonlyMap<string, RowChanges> } {
    const lists = new Map<string, RowChanges>();
    const values: [string, string | readonly unknown[]][] = [];
    const log: [string, string][] = [];
    const removed: string[] = [];
    for (const [key, value] of changes) {
      if (value instanceof RowEdits) {
        lists.set(key, value.changes);
        continue;
      }
      const old = before.get(key);
      const isYearly = this.yearly.keysWith(key).length > 0;
      if (value === undefined) {
        if (Array.isArray(old)) lists.set(key, { removed: old, added: [] });
        if (!isYearly) removed.push(key);
        continue;
      }
      if (!Array.isArray(value)) {
        if (!isYearly) values.push([key, JSON.stringify(value)]);
        continue;
      }
      const edits = Array.isArray(old) ? diffLists(old, value) : null;
      if (edits?.length === 0) continue;
      lists.set(key, changedRows(Array.isArray(old) ? old : [], value, edits));
      if (isYearly) continue;
      const text = edits && this.loggedText(key, edits);
      if (text) log.push([key, text]);
      else values.push([key, value]);
    }
    const isEmpty = values.length + log.length + removed.length === 0;
    return { write: isEmpty ? null : { values, log, removed }, lists };
  }

  /** Short edits are appended to a list that is there; null where it has to be written anew. */
  private loggedText(key: string, edits: readonly ListEdit[]): string | null {
    if (this.chunks.logSize(key) === null) return null;
    const text = JSON.stringify(edits);
    return text.length <= CHUNK_SIZE ? text : null;
  }

  private async putBack(
    write: StorageWrite,
    before: ReadonlyMap<string, unknown>,
    reason: unknown,
  ): Promise<void> {
    logger.error('[StorageService] multiSet failed, rolling back:', reason);
    try {
      await this.chunks.putBack(write, (key) => {
        const value = before.get(key);
        return this.yearly.headOf(key) ?? (value === undefined ? null : JSON.stringify(value));
      });
    } catch (error) {
      logger.error('[StorageService] CRITICAL: Rollback failed, data may be inconsistent:', error);
      this.forgetAtOnce();
      throw new RollbackError(error);
    }
  }
}

function parse({ text, log }: StoredText): unknown {
  const value = JSON.parse(text!);
  if (log.length === 0) return value;
  return applyEdits(
    value,
    log.map((edits) => JSON.parse(edits) as ListEdit[]),
  );
}
