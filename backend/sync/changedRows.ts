import { type ExpressionBuilder, sql, type Transaction } from 'kysely';
import { updateRequired } from '../appVersion';
import type { Tables } from '../database/tables';
import { Refusal } from '../http/refusal';
import { longTypes, recordKinds, shortTypes } from './recordKinds';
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
  /**
   * Rows, for a device that doesn't. They all lie in memory until the last one has left, and nobody else is answered
   * while they are read: 200,000 ended a server with 512 MB.
   */
  mostAtOnce: 120_000,
};

/** In bytes, roughly: what a row tells besides its contents, and all that is told of an erased one. */
const STAMPS_LENGTH = 100;

/** Each athlete takes some questions, and somebody may have thousands. */
const MOST_GROUPS = 200;

/** Rows that are read at once, where an athlete may have very many. */
export const PAGE_ROWS = 1000;

/**
 * Parents come first, and each record has its place. Devices come back with one after days: kinds that
 * change their order or their `isLong` need a new storage schema there.
 */
const placeOf = ({ type, id }: Pick<Row, 'type' | 'id'>) => `${placeOfType.get(type)}:${id}`;
const placeOfType = new Map(
  recordKinds.map(({ type }, index) => [type, String(index).padStart(2, '0')]),
);

/** What grows with the years has its place by days, and so each day's values come together. */
export interface DayPlace {
  day: string | null;
  id: string;
}

/** In pages, an athlete's records without a day come first: null stands before them, and behind the last page. */
export const nextPlace = (page: readonly DayPlace[], after: DayPlace | null): DayPlace | null => {
  if (page.length === PAGE_ROWS) return page.at(-1)!;
  return after?.day ? null : { day: '0', id: '' };
};

export const isBehind =
  (after: DayPlace | null) =>
  ({ and, eb, refTuple, tuple }: ExpressionBuilder<Tables, 'records'>) =>
    after?.day
      ? eb(refTuple('day', 'id'), '>', tuple(after.day, after.id))
      : and([eb('day', 'is', null), eb('id', '>', after?.id ?? '')]);

const dayPlaceOf = (type: string, { day, id }: DayPlace) =>
  `${placeOfType.get(type)}:~${day ?? ''}:${id}`;

/** Null where the place lies before all of the type, or was given out when there were no days in it. */
function dayPlaceIn(type: string, place: string): DayPlace | null {
  const [, day, id] = place.match(/^\d\d:~([^:]*):(.*)/s) ?? [];
  return id !== undefined && place.startsWith(placeOfType.get(type)!)
    ? { day: day || null, id }
    : null;
}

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

const idsIn = (scopes: readonly string[], type: string) =>
  scopes.flatMap((scope) => (scope.startsWith(`${type}:`) ? scope.slice(type.length + 1) : []));

type Placed = Pick<Row, 'type' | 'id'> & { unread_bytes: number; place: string };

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
    if (this.after === null) await this.refuseTooMany();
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

  private async refuseTooMany(): Promise<void> {
    let room = answerParts.mostAtOnce;
    for (const rows of this.changed()) {
      const { count } = await this.transaction
        .selectFrom(
          rows
            .select('records.id')
            .limit(room + 1)
            .as('first'),
        )
        .select(({ fn }) => fn.countAll<number>().as('count'))
        .executeTakeFirstOrThrow();
      room -= count;
      if (room < 0) throw new Refusal(413, updateRequired);
    }
  }

  /** Reads how long the records are, and not them; and no more of them than a part has room for. */
  private async isLong(): Promise<boolean> {
    let room = this.partBytes;
    for (const rows of this.changed()) {
      const first = rows.select(length).limit(Math.ceil(room / STAMPS_LENGTH) + 1);
      const { bytes, count } = await this.transaction
        .selectFrom(first.as('first'))
        .select(({ fn }) => [
          fn.sum<number | null>('unread_bytes').as('bytes'),
          fn.countAll<number>().as('count'),
        ])
        .executeTakeFirstOrThrow();
      room -= Number(bytes) + Number(count) * STAMPS_LENGTH;
      if (room < 0) return true;
    }
    return false;
  }

  /** What grows with the years comes last and by athlete, as devices keep it: each part adds to what they have. */
  private async rowsOfPart(after: string): Promise<Row[]> {
    const inSight = this.views.flatMap(({ scope, gone_at }) => (gone_at ? [] : scope));
    const scopes = Map.groupBy(inSight, groupOf);
    const [groupAfter = ''] = after.split('/');
    const part: Placed[] = [];
    let bytes = 0;
    const groups = ['', ...[...scopes.keys()].sort()].filter((group) => group >= groupAfter);
    for (const [index, group] of groups.entries()) {
      if (index === MOST_GROUPS) {
        this.continuesAfter = `${group}/`;
        break;
      }
      const behind = group === groupAfter ? after.slice(group.length + 1) : '';
      const rows = group ? this.longRows(scopes.get(group)!, behind) : this.shortRows(behind);
      for await (const row of rows) {
        bytes += row.unread_bytes + STAMPS_LENGTH;
        if (part.length > 0 && bytes > this.partBytes) {
          this.continuesAfter = part.at(-1)!.place;
          return this.readWhole(part);
        }
        part.push({ ...row, place: `${group}/${row.place}` });
      }
    }
    return this.readWhole(part);
  }

  private async *shortRows(after: string): AsyncGenerator<Placed> {
    const found = new Map<string, Placed>();
    for (const changed of this.changed()) {
      const rows = changed.where('records.type', 'in', shortTypes);
      for (const row of await rows.select(['records.type', 'records.id', length]).execute()) {
        const place = placeOf(row);
        if (place > after) found.set(place, { ...row, place });
      }
    }
    for (const place of [...found.keys()].sort()) yield found.get(place)!;
  }

  /** Of one athlete or event, as far as they are asked for: nobody else is answered while they are read. */
  private async *longRows(scopes: readonly string[], after: string): AsyncGenerator<Placed> {
    const athletes = idsIn(scopes, 'athlete');
    for (const type of longTypes) {
      if (placeOfType.get(type)! < after.slice(0, 2)) continue;
      // The cells of an event are nobody's.
      const owners = type === 'zeroing_cell' ? idsIn(scopes, 'event') : athletes;
      if (owners.length === 0) continue;
      let last = dayPlaceIn(type, after);
      do {
        const page = await this.pageOf(type, athletes, scopes, last);
        for (const row of page) yield { type, ...row, place: dayPlaceOf(type, row) };
        last = nextPlace(page, last);
      } while (last);
    }
  }

  private pageOf(
    type: string,
    athletes: readonly string[],
    scopes: readonly string[],
    after: DayPlace | null,
  ) {
    const { cursor } = this;
    let rows = this.transaction
      .selectFrom('records')
      .select(['id', 'day', length])
      .where('type', '=', type)
      .where('scope', 'in', scopes)
      .where(isBehind(after))
      .orderBy('day')
      .orderBy('id')
      .limit(PAGE_ROWS);
    if (type !== 'zeroing_cell') rows = rows.where('athlete_id', 'in', athletes);
    if (cursor !== null) {
      const fresh = this.views.flatMap(({ scope, since }) =>
        since > cursor && scopes.includes(scope) ? scope : [],
      );
      rows = rows.where(({ eb, or }) =>
        or([
          eb('changed_at', '>', cursor),
          ...(fresh.length > 0 ? [eb('scope', 'in', fresh)] : []),
        ]),
      );
    }
    return rows.execute();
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
