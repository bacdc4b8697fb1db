import type { KeyValueStore } from '@/platform/keyValueStore.types';
import type { RowChanges } from '../rows';
import { type ReadOptions, type ShelfWrite, Shelves } from './shelves';

interface Row {
  id: string;
}

type Lists = readonly (readonly Row[])[];
export type ListsByKey = ReadonlyMap<string, readonly Row[]>;

/** Lists that lie together: the rows of the others belong to records of the first. */
export interface YearlyKind {
  /** Where the first list's records have their day. */
  day: string;
  /** By storage key where each row names the record that it belongs to. */
  lists: readonly (readonly [key: string, field: string])[];
}

/** A record with what belongs to it, such as a session with its shots. */
interface Bundle {
  shelf: string;
  lists: Lists;
}

/** On the device; without lists the bundle has left the shelf. */
type StoredBundle = readonly [id: string, ...lists: Lists];

/** More bundles than these are not worth adding one by one, unless most of the others stay. */
const MANY_BUNDLES = 2000;

/**
 * Lists that grow with the years. Every year of every athlete has a shelf: one athlete is read without the
 * squad, and a write costs the records that it changes.
 */
export class YearlyLists {
  readonly shelves: Shelves;
  readonly keys: readonly string[];
  isLoaded = false;
  /** By the ids of the first list's records. */
  private bundles = new Map<string, Bundle>();

  constructor(
    rows: KeyValueStore,
    readonly kind: YearlyKind,
  ) {
    this.keys = kind.lists.map(([key]) => key);
    this.shelves = new Shelves(rows, this.keys[0]!);
  }

  forget(): void {
    this.isLoaded = false;
    this.bundles = new Map();
    this.shelves.forget();
  }

  /** Takes over lists that lie as one value each; the next write brings them to their shelves. */
  async adopt(lists: ListsByKey): Promise<void> {
    await this.shelves.open(null);
    this.bundles = new Map();
    const changes = new Map([...lists].map(([key, added]) => [key, { removed: [], added }]));
    this.settle(this.edited(changes));
    this.isLoaded = true;
  }

  /** Reads everything, or one athlete's part, from a year on. */
  async load(
    wholeWrite: number,
    {
      athleteId,
      firstYear,
      ...options
    }: { athleteId?: string; firstYear?: number } & ReadOptions = {},
  ): Promise<ListsByKey> {
    await this.shelves.open(wholeWrite, athleteId && `${athleteId}/`, firstYear);
    const contents = (await this.shelves.read(options)) as ReadonlyMap<string, StoredBundle[]>;
    this.bundles = bundlesIn(contents);
    this.noteLeft(contents);
    this.isLoaded = true;
    return this.part();
  }

  /** What is there of one athlete, or of all. */
  part(athleteId?: string): ListsByKey {
    const lists = this.kind.lists.map(([key]) => [key, [] as Row[]] as const);
    for (const bundle of this.bundles.values()) {
      if (athleteId !== undefined && athleteOf(bundle.shelf) !== athleteId) continue;
      for (const [place, rows] of bundle.lists.entries()) lists[place]?.[1].push(...rows);
    }
    return new Map(lists);
  }

  /** Makes the rows of a write; the lists follow when it is settled. */
  async prepare(changes: ReadonlyMap<string, RowChanges>): Promise<ShelfWrite> {
    const edited = this.edited(changes);
    const ids = [...this.bundles.keys(), ...edited.keys()];
    // Of lists that were emptied no trace may be left.
    const isEmptied = ids.every((id) => edited.get(id) === null);
    const areMost = edited.size > Math.max(MANY_BUNDLES, this.bundles.size);
    const isWhole = !this.shelves.head || isEmptied || areMost;
    const contents = isWhole
      ? contentsOf(new Map([...this.bundles, ...edited]))
      : contentsOf(edited, this.bundles);
    const write = isWhole ? await this.shelves.replaceAll(contents) : this.shelves.add(contents);
    return {
      ...write,
      settle: () => {
        this.settle(edited);
        const outdated = write.settle();
        this.noteLeft(contents);
        return outdated;
      },
    };
  }

  /** Writes a shelf anew, of which much was edited. */
  fold(shelf: string): Promise<void> {
    const own = [...this.bundles].filter(([, bundle]) => bundle.shelf === shelf);
    return this.shelves.fold(shelf, contentsOf(new Map(own)).get(shelf) ?? []);
  }

  private noteLeft(contents: ReadonlyMap<string, readonly StoredBundle[]>): void {
    for (const [shelf, content] of contents) {
      if (content.some(({ length }) => length === 1)) this.shelves.noteLeft(shelf);
    }
  }

  private settle(edited: ReadonlyMap<string, Bundle | null>): void {
    for (const [id, bundle] of edited) {
      if (bundle) this.bundles.set(id, bundle);
      else this.bundles.delete(id);
    }
  }

  /** The bundles as the changes leave them; null for those of which nothing is left. */
  private edited(changes: ReadonlyMap<string, RowChanges>): Map<string, Bundle | null> {
    const { lists, day } = this.kind;
    const edits = new Map<string, { removed: Set<Row>; added: Row[] }[]>();
    const editsOf = (row: Row, place: number) => {
      const id = String(row[lists[place]![1] as keyof Row]);
      if (!edits.has(id))
        edits.set(
          id,
          lists.map(() => ({ removed: new Set(), added: [] })),
        );
      return edits.get(id)![place]!;
    };
    for (const [place, [key]] of lists.entries()) {
      const { removed = [], added = [] } = changes.get(key) ?? {};
      for (const row of removed) editsOf(row, place).removed.add(row);
      for (const row of added) editsOf(row, place).added.push(row);
    }
    const edited = new Map<string, Bundle | null>();
    for (const [id, editsOfLists] of edits) {
      const before = this.bundles.get(id)?.lists ?? [];
      const after = editsOfLists.map((edit, place) => withEdit(before[place] ?? [], edit));
      const isGone = after.every((rows) => rows.length === 0);
      edited.set(id, isGone ? null : { shelf: shelfOf(after[0]![0], day), lists: after });
    }
    return edited;
  }
}

function shelfOf(record: Row | undefined, day: string): string {
  const { athlete_id = '', [day]: date = '' } = (record ?? {}) as unknown as Record<string, string>;
  return `${athlete_id}/${String(date).slice(0, 4)}`;
}

const athleteOf = (shelf: string) => shelf.slice(0, shelf.lastIndexOf('/'));

/** A changed row keeps its place. */
function withEdit(
  rows: readonly Row[],
  { removed, added }: { removed: Set<Row>; added: readonly Row[] },
): readonly Row[] {
  if (rows.length === 0) return added;
  const next = [...rows];
  for (const row of added) {
    const place = next.findIndex((old) => old.id === row.id && removed.has(old));
    if (place < 0) next.push(row);
    else {
      removed.delete(next[place]!);
      next[place] = row;
    }
  }
  return next.filter((row) => !removed.has(row));
}

/** What to write for these bundles; one that has left its shelf leaves a note there. */
function contentsOf(
  bundles: ReadonlyMap<string, Bundle | null>,
  before?: ReadonlyMap<string, Bundle>,
): Map<string, StoredBundle[]> {
  const contents = new Map<string, StoredBundle[]>();
  const put = (shelf: string, bundle: StoredBundle) => {
    const content = contents.get(shelf);
    if (content) content.push(bundle);
    else contents.set(shelf, [bundle]);
  };
  for (const [id, bundle] of bundles) {
    const old = before?.get(id);
    if (old && old.shelf !== bundle?.shelf) put(old.shelf, [id]);
    if (bundle) put(bundle.shelf, [id, ...bundle.lists]);
  }
  return contents;
}

function bundlesIn(contents: ReadonlyMap<string, readonly StoredBundle[]>): Map<string, Bundle> {
  const bundles = new Map<string, Bundle>();
  for (const [shelf, content] of contents) {
    // Each shelf by itself: a bundle may have left it and come back.
    const own = new Map<string, Lists>();
    for (const [id, ...lists] of content) {
      if (lists.length > 0) own.set(id, lists);
      else own.delete(id);
    }
    for (const [id, lists] of own) bundles.set(id, { shelf, lists });
  }
  return bundles;
}
