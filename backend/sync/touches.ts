import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';
import { batchesOf, recordKey } from './records';

/**
 * Which request of a device touched a record last. A request whose answer was lost comes again under
 * the same id: what it changed is not changed twice. An edit that merely equals an older one has other
 * requests between, and counts.
 */
export class Touches {
  private readonly known = new Map<string, { request_id: string; refused_at: number | null }>();
  private readonly fresh = new Map<string, Tables['sync_touches']>();

  constructor(
    private readonly transaction: Transaction<Tables>,
    private readonly deviceId: string,
    private readonly requestId: string,
  ) {}

  async load(ids: Iterable<string>): Promise<void> {
    for (const batch of batchesOf(ids)) {
      const rows = await this.transaction
        .selectFrom('sync_touches')
        .selectAll()
        .where('device_id', '=', this.deviceId)
        .where('id', 'in', batch)
        .execute();
      for (const row of rows) this.known.set(recordKey(row.type, row.id), row);
    }
  }

  /** What was refused is judged anew: the consent may be given by now, or the parent may be there. */
  isApplied(type: string, id: string): boolean {
    const touch = this.known.get(recordKey(type, id));
    return touch?.request_id === this.requestId && touch.refused_at === null;
  }

  /** Which revision the device was last shown instead of having its own change taken. */
  refusedAt(type: string, id: string): number | null {
    return this.known.get(recordKey(type, id))?.refused_at ?? null;
  }

  add(type: string, id: string, refused_at: number | null = null): void {
    this.fresh.set(recordKey(type, id), {
      device_id: this.deviceId,
      type,
      id,
      request_id: this.requestId,
      refused_at,
    });
  }

  async save(): Promise<void> {
    for (const batch of batchesOf(this.fresh.values())) {
      await this.transaction
        .insertInto('sync_touches')
        .values(batch)
        .onConflict((conflict) =>
          conflict.columns(['device_id', 'id', 'type']).doUpdateSet((excluded) => ({
            request_id: excluded.ref('excluded.request_id'),
            refused_at: excluded.ref('excluded.refused_at'),
          })),
        )
        .execute();
    }
  }
}
