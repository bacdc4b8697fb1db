import type { RowChanges } from '../rows';
import { type CollectionName, type CollectionRow, collectionKeys } from './collections';
import { type ChangeRef, changeKey, type NewChange } from './pendingChange';
import { RowEdits } from './rowEdits';
import type { StoredValues } from './storedValues';

/**
 * One read-change-write over the stored values. Reads see what the draft has set already; nothing
 * reaches the device, and nobody else sees it, before the work has ended well.
 */
export class Draft {
  readonly changes: NewChange[] = [];
  /** Keys of queued changes that the server need not hear of any more. */
  readonly unqueued = new Set<string>();
  readonly values = new Map<string, unknown>();

  constructor(private readonly stored: StoredValues) {}

  async get<Value>(key: string, fallback: Value): Promise<Value> {
    let value = this.values.has(key) ? this.values.get(key) : await this.stored.read(key);
    if (value instanceof RowEdits) {
      value = value.result();
      this.values.set(key, value);
    }
    return (value as Value | null | undefined) ?? fallback;
  }

  /** Keeps a list of its own, since callers may go on changing theirs. */
  set(key: string, value: unknown): void {
    this.values.set(key, Array.isArray(value) ? [...value] : value);
  }

  rows<Name extends CollectionName>(name: Name): Promise<readonly CollectionRow<Name>[]> {
    return this.get<readonly CollectionRow<Name>[]>(collectionKeys[name], []);
  }

  /** Keeps the list as it is: only for one that was made for this. */
  setRows<Name extends CollectionName>(name: Name, rows: readonly CollectionRow<Name>[]): void {
    this.values.set(collectionKeys[name], rows);
  }

  /** For a few rows of a list that lies by athlete and year: neither the list is copied nor compared. */
  async editRows<Name extends 'shots'>(
    name: Name,
    changes: RowChanges<CollectionRow<Name>>,
  ): Promise<void> {
    const rows = (await this.rows(name)) as CollectionRow<Name>[];
    this.values.set(collectionKeys[name], new RowEdits(rows, changes));
  }

  queue(change: NewChange): void {
    // The server has deleted this record; an edit of it has nowhere to go.
    if (change.action === 'update' && change.data.deleted_at) return;
    this.changes.push(change);
  }

  unqueue(ref: ChangeRef): void {
    this.unqueued.add(changeKey(ref));
  }
}
