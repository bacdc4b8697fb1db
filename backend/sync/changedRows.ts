import { sql, type Transaction } from 'kysely';
import type { Tables } from '../database/tables';
import { recordKinds } from './recordKinds';
import { batchesOf } from './records';
import type { View } from './views';

export const columns = [
  'records.type',
  'records.id',
  'records.scope',
  'records.owner_id',
  'records.athlete_id',
  'records.parent_id',
  'records.second_parent_id',
  'records.lookup',
  'records.revision',
  'records.added_at',
  'records.changed_at',
  'records.deleted_at',
  'records.data',
] as const;

const length = sql<number>`octet_length(records.data)`.as('unread_bytes');

/** In place of them, for what is too long to lie in memory until it has left. */
export const columnsToReadLater = [
  ...columns.filter((column) => column !== 'records.data'),
  sql<string>`''`.as('data'),
  length,
] as const;

type Column = (typeof columns)[number] extends `records.${infer Name}` ? Name : never;
export type Row = Pick<Tables['records'], Column> & {
  /** Of contents that are read when their turn comes; see `columnsToReadLater`. */
  unread_bytes?: number;
};

/**
 * Longer answers go out in parts, to devices that understand them: the next one is made and travels while the
 * device takes one in. A part lies in memory until it has left, and a whole camp may ask at once.
 */
export const answerParts = {
  bytes: 3_000_000,
  /** For a device on a weak network, which gives up an answer after half a minute. */
  smallBytes: 1_000_000,
};

/**
 * Parents come first, and each record has its place. Devices come back with one after days: kinds that
 * change their order or their `isLong` need a new storage schema there.
 */
const placeOf = ({ type, id }: Pick<Row, 'type' | 'id'>) => `${placeOfType.get(type)}:${id}`;
const placeOfType = new Map(
  recordKinds.map(({ type }, index) => [type, String(index).padStart(2, '0')]),
);
const longTypes = recordKinds.filter(({ isLong }) => isLong).map(({ type }) => type);

/** Mostly the athlete. Names nothing, but sorts the scopes: a slash ends it. */
const groupOf = (scope: string) => scope.split(':')[1]?.replaceAll('/', '') || '-';

/** All records that lie in a scope which the user sees. */
export function inSight(transaction: Transaction<Tables>, userId: string) {
  return transaction
    .selectFrom('records')
    .innerJoin('views', 'views.scope', 'records.scope')
    .where('views.user_id', '=', userId)
    .where('views.gone_at', 'is', null);
}

/** The records in a user's sight that changed since the cursor, or one part of them where they are many. */
export class ChangedRows {
  /** The next part begins behind this place; null when all has been read. */
  continuesAfter: string | null = null;

  constructor(
    private readonly transaction: Transaction<Tables>,
    private readonly userId: string,
    private readonly views: readonly View[],
    /** Null asks for everything. */
    private readonly cursor: string | null,
    /** Behind which place the part begins; null for a device that wants all at once. */
    private readonly after: string | null,
    private readonly partBytes: number,
  ) {}

  async read(): Promise<Row[]> {
    if (this.after !== null && (this.after !== '' || (await this.isLong()))) {
      return this.rowsOfPart(this.after);
    }
    // For older apps, which want all at once.
    const isRead = this.after !== null || !(await this.isLong());
    const found: Row[] = [];
    for (const rows of this.changed()) {
      const wanted = isRead ? rows.select(columns) : rows.select(columnsToReadLater);
      for (const row of await wanted.execute()) found.push(row);
    }
    return found;
  }

  /** A record counts as changed, too, from the moment when the user came to see it. */
  private changed() {
    const rows = inSight(this.transaction, this.userId).where(
      'records.type',
      '!=',
      'planned_session',
    );
    const { cursor } = this;
    if (cursor === null) return [rows];
    // One query for both would read everything in sight.
    const changed = rows.where('records.changed_at', '>', cursor);
    if (!this.views.some(({ since }) => since > cursor)) return [changed];
    return [changed, rows.where('views.since', '>', cursor)];
  }

  /** Reads how long the records are, and not them. */
  private async isLong(): Promise<boolean> {
    const sum = sql<number | null>`sum(octet_length(records.data))`.as('bytes');
    let total = 0;
    for (const rows of this.changed()) {
      total += Number((await rows.select(sum).executeTakeFirstOrThrow()).bytes);
    }
    return total > this.partBytes;
  }

  /** What grows with the years comes last and by athlete, as devices keep it: each part adds to what they have. */
  private async rowsOfPart(after: string): Promise<Row[]> {
    const inSight = this.views.flatMap(({ scope, gone_at }) => (gone_at ? [] : scope));
    const scopes = Map.groupBy(inSight, groupOf);
    const [groupAfter = ''] = after.split('/');
    const part: Pick<Row, 'type' | 'id'>[] = [];
    let bytes = 0;
    let last = '';
    for (const group of ['', ...[...scopes.keys()].sort()]) {
      if (group < groupAfter) continue;
      const found = new Map<string, Pick<Row, 'type' | 'id'> & { unread_bytes: number }>();
      for (const changed of this.changed()) {
        const rows = group
          ? changed
              .where('records.scope', 'in', scopes.get(group)!)
              .where('records.type', 'in', longTypes)
          : changed.where('records.type', 'not in', longTypes);
        for (const row of await rows.select(['records.type', 'records.id', length]).execute()) {
          const place = `${group}/${placeOf(row)}`;
          if (group !== groupAfter || place > after) found.set(place, row);
        }
      }
      for (const place of [...found.keys()].sort()) {
        const row = found.get(place)!;
        bytes += row.unread_bytes;
        if (part.length > 0 && bytes > this.partBytes) {
          this.continuesAfter = last;
          return this.readWhole(part);
        }
        part.push(row);
        last = place;
      }
    }
    return this.readWhole(part);
  }

  private async readWhole(part: readonly Pick<Row, 'type' | 'id'>[]): Promise<Row[]> {
    const found: Row[] = [];
    for (const [type, rows] of Map.groupBy(part, (row) => row.type)) {
      for (const batch of batchesOf(rows)) {
        const ids = batch.map(({ id }) => id);
        const whole = this.transaction.selectFrom('records').select(columns);
        found.push(...(await whole.where('type', '=', type).where('id', 'in', ids).execute()));
      }
    }
    return found;
  }
}
