import { keyValueStore } from '@/platform/keyValueStore';
import type { KeyValueStore } from '@/platform/keyValueStore.types';
import { logger } from '@/shared/logger';
import { TaskChain } from '@/shared/taskChain';
import {
  CHUNK_MARK,
  CHUNK_SIZE,
  type ChunkManifest,
  chunkRowKey,
  generationOfRow,
  jsonPieces,
  logRowKey,
  manifestFor,
  newGeneration,
  parseManifest,
  splitIntoChunks,
} from './chunks';
import { applyEdits, type ListEdit } from './listEdits';
import { readChunks, type StoredText } from './readChunks';

/** What one write puts on the device. */
export interface StorageWrite {
  /** A text, or a list whose JSON text is made piece by piece. */
  values?: readonly (readonly [key: string, value: string | readonly unknown[]])[];
  /** Edits of chunked lists that this process has read or written before. */
  log?: readonly (readonly [key: string, edits: string])[];
  removed?: readonly string[];
  /** New rows that stand beside the values. */
  rows?: readonly (readonly [name: string, text: string])[];
}

interface LoggedChunks extends ChunkManifest {
  logRows: number;
  logSize: number;
}

const CHUNKS_AT_ONCE = 16;
/** A list beyond this length is worth a log: its changes cost less than writing it again. */
const LOGGED_SIZE = 32_768;

type RowDroppedHandler = (key: string) => void | Promise<void>;

/**
 * The key-value store for values of any length. Android can't read back a row beyond some two
 * megabytes, so a long value lies in chunk rows that a manifest under its key names; changes of a
 * long list lie beside them in log rows until the value is written anew.
 */
export class ChunkedStorage {
  /** Every write takes its turn here; a reader sees the old value or the new one, never half. */
  readonly writes = new TaskChain();
  /** Null for a value in one row; nothing for one that this process has not met. */
  private readonly chunked = new Map<string, LoggedChunks | null>();
  private onRowDropped: RowDroppedHandler = () => {};

  constructor(readonly rows: KeyValueStore) {}

  setUnreadableRowDroppedHandler(handler: RowDroppedHandler): void {
    this.onRowDropped = handler;
  }

  async getItem(key: string): Promise<string | null> {
    return joined(await this.read(key));
  }

  async multiGet(keys: readonly string[]): Promise<[string, string | null][]> {
    const values = await this.readAll(keys);
    return keys.map((key, index) => [key, joined(values[index]!)]);
  }

  setItem(key: string, text: string): Promise<void> {
    return this.multiSet([[key, text]]);
  }

  multiSet(values: readonly (readonly [string, string])[]): Promise<void> {
    return this.writes.run(() => this.write({ values }));
  }

  removeItem(key: string): Promise<void> {
    return this.multiRemove([key]);
  }

  multiRemove(removed: readonly string[]): Promise<void> {
    return this.writes.run(() => this.write({ removed }));
  }

  async getAllKeys(): Promise<string[]> {
    return (await this.rows.getAllKeys()).filter((key) => !key.includes(CHUNK_MARK));
  }

  clear(): Promise<void> {
    return this.writes.run(async () => {
      this.chunked.clear();
      await this.rows.clear();
    });
  }

  /** At once, past the queue of writes; only for a value without chunks. */
  dropRow(key: string): Promise<void> {
    return this.rows.removeItem(key);
  }

  /** For a process that takes the device's store over from another one. */
  forgetRows(): void {
    this.chunked.clear();
  }

  /** How much a chunked value's log holds, in characters; null for a value that has no chunks. */
  logSize(key: string): number | null {
    return this.chunked.get(key)?.logSize ?? null;
  }

  async read(key: string): Promise<StoredText> {
    return (await this.readAll([key]))[0]!;
  }

  async readAll(keys: readonly string[]): Promise<StoredText[]> {
    const known = keys.map((key) => this.chunked.get(key));
    const heads = await this.readHeads(keys);
    return Promise.all(heads.map(([key, head], index) => this.readValue(key, head, known[index])));
  }

  /** Only inside a task of `writes`. Chunks first, then all that makes them visible, in one step. */
  async write({ values = [], log = [], removed = [], rows = [] }: StorageWrite): Promise<void> {
    const next = new Map<string, LoggedChunks | null>(removed.map((key) => [key, null]));
    const chunksWritten: Promise<void>[] = [];
    const heads: (readonly [string, string])[] = [...rows];
    for (const [key, value] of values) {
      const manifest = { generation: newGeneration(), count: 0 };
      const writeChunks = (chunks: readonly string[]) => {
        const pairs = chunks.map((chunk, index) => {
          const row = chunkRowKey(key, manifest.generation, manifest.count + index);
          return [row, chunk] as const;
        });
        manifest.count += chunks.length;
        chunksWritten.push(this.rows.multiSet(pairs));
      };
      // The device writes the first chunks while the next ones are made.
      let text = '';
      for (const piece of typeof value === 'string' ? [value] : jsonPieces(value)) {
        text += piece;
        if (text.length < CHUNKS_AT_ONCE * CHUNK_SIZE) continue;
        const chunks = splitIntoChunks(text);
        text = chunks.pop()!;
        writeChunks(chunks);
      }
      const rowSize = typeof value === 'string' ? CHUNK_SIZE : LOGGED_SIZE;
      if (manifest.count === 0 && text.length <= rowSize) {
        heads.push([key, text]);
        next.set(key, null);
        continue;
      }
      writeChunks(splitIntoChunks(text));
      heads.push([key, manifestFor(manifest)]);
      next.set(key, { ...manifest, logRows: 0, logSize: 0 });
    }
    for (const [key, edits] of log) {
      const state = this.chunked.get(key);
      if (!state) throw new Error(`No chunks to log beside: ${key}`);
      heads.push([logRowKey(key, state.generation, state.logRows), edits]);
      next.set(key, {
        ...state,
        logRows: state.logRows + 1,
        logSize: state.logSize + edits.length,
      });
    }
    const failed = (await Promise.allSettled(chunksWritten)).find(
      (written) => written.status === 'rejected',
    );
    if (failed) throw failed.reason;
    if (heads.length > 0) {
      // An empty row counts as removed, so that this belongs to the same step.
      await this.rows.multiSet([...heads, ...removed.map((key) => [key, ''] as const)]);
    } else if (removed.length > 0) await this.rows.multiRemove(removed);

    const outdated = new Set(removed);
    for (const [key, state] of next) {
      const before = this.chunked.get(key);
      if (before ? before.generation !== state?.generation : state) outdated.add(key);
      this.chunked.set(key, state);
    }
    await this.removeOutdatedRows(outdated, new Set(removed));
  }

  /** After a failed `write`, in the same task: every row is again what it was. */
  async putBack(
    { values = [], log = [], removed = [], rows = [] }: StorageWrite,
    textBefore: (key: string) => string | null,
  ): Promise<void> {
    const before = new Map<string, string | null>(rows.map(([name]) => [name, null]));
    for (const [key] of log) {
      const { generation, logRows } = this.chunked.get(key)!;
      before.set(logRowKey(key, generation, logRows), null);
    }
    for (const key of [...values.map(([name]) => name), ...removed]) {
      const chunks = this.chunked.get(key);
      before.set(key, chunks ? manifestFor(chunks) : textBefore(key));
    }
    const heads: [string, string][] = [];
    const added: string[] = [];
    // A full device refuses every write, so rows that are still in order are left alone.
    for (const [key, text] of await this.rows.multiGet([...before.keys()])) {
      const head = before.get(key) ?? null;
      if (text === head) continue;
      if (head === null) added.push(key);
      else heads.push([key, head]);
    }
    if (heads.length > 0) await this.rows.multiSet(heads);
    if (added.length > 0) await this.rows.multiRemove(added);
  }

  /** The new value stands already; rows that outlive it only take up room until the next time. */
  private async removeOutdatedRows(
    keys: ReadonlySet<string>,
    removed: ReadonlySet<string>,
  ): Promise<void> {
    if (keys.size === 0) return;
    try {
      const outdated = [...removed];
      for (const key of keys) {
        const present = this.chunked.get(key)?.generation;
        // There may be a hundred, and a browser removes them at one go.
        if (!present) await this.rows.removeAll(key + CHUNK_MARK);
        else {
          const chunkRows = await this.rows.getAllKeys(key + CHUNK_MARK);
          outdated.push(...chunkRows.filter((row) => generationOfRow(row)!.generation !== present));
        }
      }
      if (outdated.length > 0) await this.rows.multiRemove(outdated);
    } catch (error) {
      logger.warn('[chunkedStorage] Outdated rows stay for now:', error);
    }
  }

  /** What lies under the keys themselves; undefined for a row that could not be read. */
  async readHeads(keys: readonly string[]): Promise<[string, string | null | undefined][]> {
    try {
      return await this.rows.multiGet(keys);
    } catch (error) {
      if (!isRowTooLarge(error)) throw error;
      if (keys.length === 1) {
        await this.dropUnreadable(keys[0]!, error);
        return [[keys[0]!, undefined]];
      }
      logger.error('[chunkedStorage] multiGet hit an oversized row, falling back to per-key reads');
      return (await Promise.all(keys.map((key) => this.readHeads([key])))).flat();
    }
  }

  private async dropUnreadable(key: string, error: unknown): Promise<void> {
    logger.error(
      '[chunkedStorage] Value too large for CursorWindow, removing unreadable row',
      key,
      error,
    );
    await this.rows.removeItem(key);
    await this.onRowDropped(key);
  }

  /** `known` is what this process knew of the chunks before it read the head. */
  private async readValue(
    key: string,
    head: string | null | undefined,
    known: LoggedChunks | null | undefined,
  ): Promise<StoredText> {
    if (head === undefined) return { text: null, log: [], isLost: true };
    const manifest = parseManifest(head);
    if (!manifest) return { text: head, log: [] };
    const value = await readChunks(this.rows, key, manifest);
    if (value) {
      // A save that has overtaken this reader knows the chunks better.
      const isLatest = this.chunked.get(key) === known;
      if (isLatest && known?.generation !== manifest.generation) {
        const logSize = value.log.reduce((size, edits) => size + edits.length, 0);
        this.chunked.set(key, { ...manifest, logRows: value.log.length, logSize });
      }
      return value;
    }
    // Its chunks may have gone because a newer value has come.
    const knownNow = this.chunked.get(key);
    const headNow = (await this.readHeads([key]))[0]![1];
    if (headNow !== head) return this.readValue(key, headNow, knownNow);
    logger.error('[chunkedStorage] Chunk missing, treating value as absent', key, manifest.count);
    await this.onRowDropped(key);
    return { text: null, log: [], isLost: true };
  }
}

function joined({ text, log }: StoredText): string | null {
  if (text === null || log.length === 0) return text;
  const edits = log.map((entry) => JSON.parse(entry) as ListEdit[]);
  return JSON.stringify(applyEdits(JSON.parse(text), edits));
}

function isRowTooLarge(error: unknown): boolean {
  return /CursorWindow|too big/i.test(error instanceof Error ? error.message : String(error));
}

export const chunkedStorage = new ChunkedStorage(keyValueStore);
