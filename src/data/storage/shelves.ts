import type { KeyValueStore } from '@/platform/keyValueStore.types';
import { asciiJson } from '@/shared/asciiJson';
import { logger } from '@/shared/logger';
import { CHUNK_SIZE, splitIntoChunks } from './chunks';
import {
  headFor,
  listShelves,
  type RowForm,
  SHELF_MARK,
  type ShelfRow,
  shelfRowName,
} from './shelfNames';

/** By shelf what is written there: JSON lists. */
type ShelfContents = ReadonlyMap<string, readonly unknown[]>;

/** A write that is ready to be put on the device in one step. */
export interface ShelfWrite {
  /** What has to lie under the lists' key from now on; null when that stays. */
  head: string | null;
  rows: [name: string, text: string][];
  /** Rows that are there already, and count with this write. */
  ahead: string[];
  /** To be called once it stands; gives the rows that count no more. */
  settle: () => string[];
}

export interface ReadOptions {
  onLost?: () => Promise<void>;
  /** Ends as soon as nobody else needs the device more. */
  turn?: () => Promise<void>;
}

const ROWS_AT_ONCE = 16;
/** So many requests are under way while a first answer is parsed; whoever else reads comes in between. */
const READERS = 3;
const TEXT_AT_ONCE = 16 * CHUNK_SIZE;
/** Until then a shelf is read about as quickly as in one row. */
const FEW_EDITS = 16;

/**
 * The rows of one kind of lists on the device. Each shelf is read by itself; what is written to it follows
 * its earlier rows until it is folded into one.
 */
export class Shelves {
  private rowsOf = new Map<string, ShelfRow[]>();
  /** Shelves with more than one row. */
  private readonly edited = new Set<string>();
  /** Those among them whose earlier rows hold records that have left. */
  private readonly left = new Set<string>();
  /** Rows that count no more, and were left when the app ended. */
  outdated: string[] = [];
  private lastWrite = 0;
  /** The latest write of all shelves; null as long as the lists lie elsewhere. */
  private wholeWrite: number | null = null;

  constructor(
    private readonly rows: KeyValueStore,
    readonly key: string,
  ) {}

  /** What lies under the key; null as long as that is none of ours. */
  get head(): string | null {
    return this.wholeWrite === null ? null : headFor(this.wholeWrite);
  }

  /** Finds the shelves, or those whose names begin so, of this year and later ones. */
  async open(wholeWrite: number | null, prefix = '', firstYear = 0): Promise<void> {
    const names = await this.rows.getAllKeys(this.key + SHELF_MARK + prefix);
    const { shelves, outdated, lastWrite } = listShelves(names, this.key, wholeWrite ?? 0);
    this.forget();
    for (const shelf of shelves.keys()) if (yearOf(shelf) < firstYear) shelves.delete(shelf);
    if (wholeWrite !== null) this.rowsOf = shelves;
    for (const [shelf, rows] of this.rowsOf) if (rows.length > 1) this.edited.add(shelf);
    this.outdated = outdated;
    this.lastWrite = lastWrite;
    this.wholeWrite = wholeWrite;
  }

  forget(): void {
    this.rowsOf = new Map();
    this.edited.clear();
    this.left.clear();
    this.outdated = [];
    this.lastWrite = 0;
    this.wholeWrite = null;
  }

  /**
   * By shelf all that was written there, oldest first; the latest years come last, as new rows do. Before
   * each block `turn` is waited for.
   */
  async read({ onLost, turn }: ReadOptions = {}): Promise<Map<string, unknown[]>> {
    const wanted = [...this.rowsOf].sort(byYear);
    const rows = wanted.flatMap(([, own]) => own);
    const parsed = new Map<ShelfRow, unknown[]>();
    let next = 0;
    let isLost = false;
    const readOn = async () => {
      for (;;) {
        await turn?.();
        if (next >= rows.length) return;
        const block = rows.slice(next, next + ROWS_AT_ONCE);
        next += ROWS_AT_ONCE;
        const pieces = new Map(await this.rows.multiGet(block.flatMap((row) => row.keys)));
        for (const row of block) {
          const text = row.keys.map((key) => pieces.get(key) ?? '').join('');
          row.size = text.length;
          try {
            parsed.set(row, JSON.parse(text));
          } catch (error) {
            logger.error('[StorageService] A row can not be read:', row.keys[0], error);
            isLost = true;
          }
        }
      }
    };
    await Promise.all(Array.from({ length: READERS }, readOn));
    if (isLost) await onLost?.();
    return new Map(
      wanted.map(([shelf, own]) => [shelf, own.flatMap((row) => parsed.get(row) ?? [])]),
    );
  }

  /** Adds the contents to their shelves. */
  add(contents: ShelfContents): ShelfWrite {
    const added = new Map<string, ShelfRow>();
    const rows = [...this.texts(contents, '', this.nextWrite(), added)];
    const settle = () => {
      for (const [shelf, row] of added) {
        const rows = this.rowsOf.get(shelf);
        this.rowsOf.set(shelf, [...(rows ?? []), row]);
        if (rows) this.edited.add(shelf);
      }
      return [];
    };
    return { head: null, rows, ahead: [], settle };
  }

  /** Puts the contents in the place of all shelves. What doesn't fit into one step goes ahead of it. */
  async replaceAll(contents: ShelfContents): Promise<ShelfWrite> {
    const write = this.nextWrite();
    const written = new Map<string, ShelfRow>();
    const ahead: string[] = [];
    const steps: Promise<void>[] = [];
    let rows: [string, string][] = [];
    let size = 0;
    for (const row of this.texts(contents, 'a', write, written)) {
      rows.push(row);
      size += row[1].length;
      if (size < TEXT_AT_ONCE) continue;
      // The device writes these while the next ones are made.
      steps.push(this.rows.multiSet(rows));
      ahead.push(...rows.map(([name]) => name));
      rows = [];
      size = 0;
    }
    const settle = () => {
      const outdated = namesIn(this.rowsOf.values());
      this.rowsOf = new Map([...written].map(([shelf, row]) => [shelf, [row]]));
      this.edited.clear();
      this.left.clear();
      this.wholeWrite = write;
      return outdated;
    };
    const failed = (await Promise.allSettled(steps)).find((step) => step.status === 'rejected');
    if (!failed) return { head: headFor(write), rows, ahead, settle };
    await this.rows.multiRemove(ahead).catch(() => {});
    throw failed.reason;
  }

  /** A record has left the shelf: its text stays in an earlier row until the shelf is written anew. */
  noteLeft(shelf: string): void {
    this.left.add(shelf);
  }

  /** The shelves that are worth writing anew: so much was added to them, or what has left them still lies there. */
  full(minSize: number): string[] {
    return [...this.edited].filter((shelf) => {
      const [first, ...edits] = this.rowsOf.get(shelf)!;
      const size = edits.reduce((sum, row) => sum + row.size, 0);
      const isWorth = this.left.has(shelf) || size * 4 >= first!.size || edits.length > FEW_EDITS;
      return size >= minSize && isWorth;
    });
  }

  /** Puts the content in the place of all that was written to the shelf. */
  async fold(shelf: string, content: readonly unknown[]): Promise<void> {
    const written = new Map<string, ShelfRow>();
    const contents = new Map([[shelf, content]]);
    await this.rows.multiSet([...this.texts(contents, 'w', this.nextWrite(), written)]);
    this.outdated.push(...namesIn([this.rowsOf.get(shelf)!]));
    this.rowsOf.set(shelf, [written.get(shelf)!]);
    this.edited.delete(shelf);
    this.left.delete(shelf);
  }

  /** Each write has a number of its own, also after one that failed. */
  private nextWrite(): number {
    this.lastWrite += 1;
    return this.lastWrite;
  }

  /** Notes in `written` what lies where. */
  private *texts(
    contents: ShelfContents,
    form: RowForm,
    write: number,
    written: Map<string, ShelfRow>,
  ): Generator<[name: string, text: string]> {
    for (const [shelf, content] of contents) {
      const text = asciiJson(JSON.stringify(content));
      const pieces = splitIntoChunks(text);
      const keys = pieces.map((_, piece) => shelfRowName(this.key, { shelf, write, form }, piece));
      written.set(shelf, { keys, size: text.length });
      for (const [piece, part] of pieces.entries()) yield [keys[piece]!, part];
    }
  }
}

/** Not a number where the records have no day. */
const yearOf = (shelf: string) => Number(shelf.slice(-4));
const byYear = ([a]: [string, unknown], [b]: [string, unknown]) => yearOf(a) - yearOf(b);

const namesIn = (shelves: Iterable<readonly ShelfRow[]>) =>
  [...shelves].flat().flatMap(({ keys }) => keys);
