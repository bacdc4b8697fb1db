import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';
import type { Clock } from './clock';
import { liveSessionIds } from './nestedRows';
import { kindOfType, parentTypes, rootTypes } from './recordKinds';
import { batchesOf, recordKey, type StoredRecord } from './records';

/**
 * Records that a device wanted to delete and that are still there, for lack of a right or because of
 * a conflict. The device also deletes all that hangs on them, in as many requests as it takes, all
 * with the same cursor: that must have no effect.
 */
export class KeptRecords {
  private readonly known = new Set<string>();
  private readonly fresh: Tables['kept_records'][] = [];

  constructor(
    private readonly transaction: Transaction<Tables>,
    private readonly deviceId: string,
    private readonly clock: Clock,
  ) {}

  async load(lastSyncedAt: string | null): Promise<void> {
    const rows = await this.transaction
      .selectFrom('kept_records')
      .select(['type', 'id'])
      .where('device_id', '=', this.deviceId)
      .where('kept_at', '>', lastSyncedAt ?? '')
      .execute();
    for (const { type, id } of rows) this.known.add(recordKey(type, id));
  }

  add({ type, id, data }: StoredRecord): void {
    const sessions = liveSessionIds(data).map((session) => ['planned_session', session] as const);
    for (const [keptType, keptId] of [[type, id] as const, ...sessions]) {
      this.known.add(recordKey(keptType, keptId));
      const kept_at = this.clock.time;
      this.fresh.push({ device_id: this.deviceId, type: keptType, id: keptId, kept_at });
    }
  }

  has(type: string, id: string): boolean {
    return this.known.has(recordKey(type, id));
  }

  isAbove(record: StoredRecord): boolean {
    return hangsOn(record, this.known);
  }

  async save(): Promise<void> {
    for (const batch of batchesOf(this.fresh)) {
      await this.transaction
        .insertInto('kept_records')
        .values(batch)
        .onConflict((conflict) =>
          conflict
            .columns(['device_id', 'id', 'type'])
            .doUpdateSet((excluded) => ({ kept_at: excluded.ref('excluded.kept_at') })),
        )
        .execute();
    }
  }
}

/** On a record with one of these keys. */
export function hangsOn(
  { type, scope, parent_id, second_parent_id, athlete_id }: StoredRecord,
  keys: ReadonlySet<string>,
): boolean {
  if (rootTypes.has(type)) return false;
  const second = kindOfType.get(type)?.parents[1];
  // A zeroing cell names its event by the scope alone.
  const above = [
    scope,
    recordKey(parentTypes(type)[0] ?? '', parent_id ?? ''),
    recordKey('athlete', athlete_id ?? ''),
    ...(second && !second.isOutlived ? [recordKey(second.type, second_parent_id ?? '')] : []),
  ];
  return above.some((key) => keys.has(key));
}
