import { logger } from '@/shared/logger';
import type { RowChanges } from '../rows';
import type { ChunkedStorage, StorageWrite } from './chunkedStorage';
import { yearlyKinds } from './collections';
import { parseHead, SHELF_MARK } from './shelfNames';
import type { ShelfWrite } from './shelves';
import { type ListsByKey, YearlyLists } from './yearlyLists';

/** What the yearly lists add to a write. */
interface YearlyWrite extends Pick<Required<StorageWrite>, 'values' | 'rows'> {
  /** Once it stands. */
  settle(): Promise<void>;
  /** After it failed. */
  giveUp(): Promise<void>;
}

const noop = () => {};

/** The lists that grow with the years, among all that lies on the device. */
export class YearlyStorage {
  private readonly kinds: readonly YearlyLists[];
  private readonly listsOf = new Map<string, YearlyLists>();
  /** What lay under the lists' keys before any of them was read. */
  private heads: Promise<ReadonlyMap<string, string | null | undefined>> | null = null;

  /** A screen waits for one athlete's part: whoever reads everything lets it go first. */
  private athleteRead = Promise.resolve();

  constructor(private readonly chunks: ChunkedStorage) {
    this.kinds = yearlyKinds.map((kind) => new YearlyLists(chunks.rows, kind));
    for (const lists of this.kinds) for (const key of lists.keys) this.listsOf.set(key, lists);
  }

  /** The keys of the lists that are read together with this one; none for any other value. */
  keysWith(key: string): readonly string[] {
    return this.listsOf.get(key)?.keys ?? [];
  }

  /** By keys. `readValue` reads a list that an older version has left as one value. */
  async load(
    key: string,
    readValue: (key: string) => Promise<unknown>,
    onLost: () => Promise<void>,
  ): Promise<ListsByKey> {
    const lists = this.listsOf.get(key)!;
    const wholeWrite = parseHead((await this.readHeads()).get(lists.keys[0]!));
    const turn = () => this.athleteRead;
    if (wholeWrite !== null) return lists.load(wholeWrite, { onLost, turn });
    const values = new Map<string, readonly { id: string }[]>();
    for (const name of lists.keys) {
      const value = await readValue(name);
      if (Array.isArray(value)) values.set(name, value);
    }
    await lists.adopt(values);
    return values;
  }

  /** One athlete's part of all lists from a year on, or null where they can only be read as a whole. */
  readAthlete(athleteId: string, firstYear?: number): Promise<ListsByKey | null> {
    // In line with the writes, which remove rows that they have replaced.
    return this.chunks.writes.run(() => {
      const read = this.readPart(athleteId, firstYear);
      this.athleteRead = read.then(noop, noop);
      return read;
    });
  }

  private async readPart(athleteId: string, firstYear?: number): Promise<ListsByKey | null> {
    const heads = await this.readHeads();
    const parts = this.kinds.map(async (lists) => {
      const wholeWrite = parseHead(heads.get(lists.keys[0]!));
      if (lists.isLoaded || lists.keys.every((key) => !heads.get(key))) {
        return lists.part(athleteId);
      }
      const part = new YearlyLists(this.chunks.rows, lists.kind);
      return wholeWrite === null ? null : part.load(wholeWrite, { athleteId, firstYear });
    });
    const read = await Promise.all(parts);
    return read.includes(null) ? null : new Map(read.flatMap((part) => [...part!]));
  }

  async prepare(changes: ReadonlyMap<string, RowChanges>): Promise<YearlyWrite> {
    const kinds = this.kinds.filter(({ keys }) => keys.some((key) => changes.has(key)));
    const writes: ShelfWrite[] = [];
    for (const lists of kinds) writes.push(await lists.prepare(changes));
    const leftBehind = kinds.flatMap(({ keys, shelves }) => (shelves.head ? [] : keys.slice(1)));
    return {
      values: writes.flatMap(({ head }, place) => (head ? [[kinds[place]!.keys[0]!, head]] : [])),
      rows: writes.flatMap(({ rows }) => rows),
      settle: async () => {
        await this.drop(writes.flatMap((write) => write.settle()));
        const heads = leftBehind.length > 0 ? await this.readHeads() : new Map();
        const removed = leftBehind.filter((key) => heads.get(key));
        if (removed.length > 0) await this.chunks.write({ removed });
      },
      giveUp: () => this.drop(writes.flatMap(({ ahead }) => ahead)),
    };
  }

  /** What lies under the key of lists that are on shelves. */
  headOf(key: string): string | null {
    return this.listsOf.get(key)?.shelves.head ?? null;
  }

  hasEdits(minSize: number): boolean {
    return this.kinds.some(({ shelves }) => shelves.full(minSize).length > 0);
  }

  /** Shelf by shelf, so that saves come in between. */
  async fold(minSize: number): Promise<void> {
    for (const lists of this.kinds) {
      const { shelves, keys } = lists;
      try {
        for (const shelf of shelves.full(minSize)) {
          await this.chunks.writes.run(async () => {
            // All may have been cleared meanwhile, or another tab may have taken over.
            if (shelves.full(minSize).includes(shelf)) await lists.fold(shelf);
          });
        }
        await this.chunks.writes.run(() => this.drop(shelves.outdated.splice(0)));
      } catch (error) {
        logger.warn('[StorageService] Edits stay unfolded for now:', keys[0], error);
      }
    }
  }

  /** Without reading what it was. */
  async remove(key: string): Promise<void> {
    const lists = this.listsOf.get(key);
    if (lists?.keys[0] !== key) return;
    await this.chunks.rows.removeAll(key + SHELF_MARK);
    await lists.adopt(new Map());
  }

  forget(): void {
    this.heads = null;
    for (const lists of this.kinds) lists.forget();
  }

  async readHeads(): Promise<ReadonlyMap<string, string | null | undefined>> {
    this.heads ??= this.chunks.readHeads([...this.listsOf.keys()]).then((heads) => new Map(heads));
    try {
      return await this.heads;
    } catch (error) {
      this.heads = null;
      throw error;
    }
  }

  /** Rows that don't count only take up room. */
  private async drop(names: readonly string[]): Promise<void> {
    try {
      if (names.length > 0) await this.chunks.rows.multiRemove(names);
    } catch (error) {
      logger.warn('[StorageService] Outdated rows stay for now:', error);
    }
  }
}
