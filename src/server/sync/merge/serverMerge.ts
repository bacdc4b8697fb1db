import {
  type CollectionName,
  type CollectionRow,
  isLongCollection,
  type RecordCollection,
  recordCollections,
} from '@/data/storage/collections';
import type { Draft } from '@/data/storage/draft';
import { putRows } from '@/data/storage/storageCore';
import { type RecordKind, recordKinds } from '@/shared/recordKinds';
import type { BatchKey } from '../splitIntoBatches';
import type { WireRecord } from '../wireForms';
import { kindMerges } from './kinds/kindMerges';
import type { MergeGuard } from './mergeGuard';
import { type MergedRows, mergeRows, type StoredRow } from './mergeRows';

/** The server's lists by name; a missing one has no news. */
export type ServerChanges = { [Key in BatchKey]?: WireRecord[] } & {
  athlete_shares?: WireRecord[];
  event_shares?: WireRecord[];
  team_shares?: WireRecord[];
  equipment_shares?: WireRecord[];
  athlete_connections?: WireRecord[];
  fitness_aggregates?: WireRecord[];
  /** All events that the user sees only through an athlete; others of that kind are gone. */
  derived_event_ids?: string[];
  unshared_diary_entry_ids?: unknown[];
};

const wholeLists = {
  athlete_shares: 'athleteShares',
  event_shares: 'eventShares',
  team_shares: 'teamShares',
  equipment_shares: 'equipmentShares',
  athlete_connections: 'athleteConnections',
} as const;

/** One answer of the server on its way into the stored collections. */
export class ServerMerge {
  /** The server has something newer of a record that stayed as it is. */
  hasLeftOut = false;
  /** Something that was here is gone. */
  takesAway = false;
  /** What is gone, by kind. */
  readonly gone = new Map<string, Set<string>>();

  constructor(
    readonly draft: Draft,
    readonly changes: ServerChanges,
    readonly guard: MergeGuard,
  ) {}

  /** Parents come first, so that whatever hung on one that is gone can go as well. */
  async run(): Promise<void> {
    for (const name of recordCollections) {
      const { type, list }: RecordKind & { list: keyof ServerChanges } = recordKinds[name];
      const gone = await (kindMerges[name]?.(this) ?? this.merge(list, name));
      for (const id of await this.dropOrphans(name)) gone.add(id);
      this.gone.set(type, gone);
    }
    await this.merge('fitness_aggregates', 'fitnessAggregates');
    await this.replaceWholeLists();
  }

  /** Takes out what hung on a record that is gone, and gives the ids. */
  async dropOrphans(name: RecordCollection): Promise<string[]> {
    const dropped: string[] = [];
    const { parents }: RecordKind = recordKinds[name];
    for (const { field, type, isOutlived } of parents) {
      const ids = this.gone.get(type);
      if (ids && !isOutlived) dropped.push(...(await this.drop(name, field as never, ids)));
    }
    return dropped;
  }

  async set<Name extends CollectionName>(
    name: Name,
    rows: readonly CollectionRow<Name>[],
  ): Promise<void> {
    if (rows === (await this.draft.rows(name))) return;
    // To look through tens of thousands for repeated ids takes longer than the merge, which leaves none.
    if (isLongCollection(name)) this.draft.setRows(name, rows);
    else putRows(this.draft, name, rows);
  }

  /** Rows with a conflict that the user still has to settle stay out. */
  received(key: keyof ServerChanges, type: string): WireRecord[] {
    const rows = (this.changes[key] ?? []) as WireRecord[];
    const wanted = rows.filter((row) => !this.guard.isWithheld(type, row.id));
    if (wanted.length < rows.length) this.hasLeftOut = true;
    return wanted;
  }

  /** Gives the ids of the records that the server has deleted. */
  async merge<Name extends Exclude<CollectionName, 'shots'>>(
    key: keyof ServerChanges,
    name: Name,
    convert: (row: WireRecord) => WireRecord = (row) => row,
  ): Promise<Set<string>> {
    const type = name in recordKinds ? recordKinds[name as RecordCollection].type : '';
    const received = this.received(key, type);
    if (received.length === 0) return new Set();
    const merged = mergeRows(
      (await this.draft.rows(name)) as readonly StoredRow[],
      received.map(convert),
      this.guard.ofKind(type),
    );
    return this.take(name, merged as MergedRows<CollectionRow<Name>>);
  }

  /** What `mergeRows` has made of a list. Gives the ids of the records that the server has deleted. */
  async take<Name extends CollectionName>(
    name: Name,
    { rows, deletedIds, hasLeftOut, takesAway }: MergedRows<CollectionRow<Name>>,
  ): Promise<Set<string>> {
    await this.set(name, rows);
    this.hasLeftOut ||= hasLeftOut;
    this.takesAway ||= takesAway;
    return new Set(deletedIds);
  }

  private async replaceWholeLists(): Promise<void> {
    for (const [key, name] of Object.entries(wholeLists)) {
      const rows = this.changes[key as keyof typeof wholeLists];
      if (!rows) continue;
      const stored = await this.draft.rows(name);
      if (JSON.stringify(stored) !== JSON.stringify(rows)) await this.set(name, rows as never);
    }
  }

  /** Takes out the rows that name one of the ids, and gives their own ids. */
  async drop<Name extends CollectionName>(
    name: Name,
    field: keyof CollectionRow<Name>,
    ids: ReadonlySet<string>,
  ): Promise<string[]> {
    if (ids.size === 0) return [];
    const dropped: string[] = [];
    const rows = await this.draft.rows(name);
    const left = rows.filter((row) => {
      if (!ids.has(row[field] as string)) return true;
      dropped.push(row.id);
      return false;
    });
    if (dropped.length === 0) return dropped;
    await this.set(name, left);
    this.takesAway = true;
    return dropped;
  }
}
