import { type SelectQueryBuilder, sql, type Transaction } from 'kysely';
import type { Tables } from '../database/tables';
import { countRead } from '../http/largeReads';
import { shortTypes } from './recordKinds';

/** One record as the server keeps it. */
export type StoredRecord = Omit<Tables['records'], 'data'> & { data: Record<string, unknown> };

export const recordKey = (type: string, id: string) => `${type}:${id}`;

const columns = [
  'type',
  'id',
  'scope',
  'owner_id',
  'athlete_id',
  'parent_id',
  'second_parent_id',
  'lookup',
  'day',
  'revision',
  'added_at',
  'changed_at',
  'device_id',
  'others_revision',
  'deleted_at',
  'person_id',
  'data',
] as const;

const columnsBesidesData = columns.filter((column) => column !== 'data');

/** Both engines limit the values of one statement. */
const batchSize = 500;

export function* batchesOf<Item>(items: Iterable<Item>): Generator<Item[]> {
  const all = [...items];
  for (let start = 0; start < all.length; start += batchSize) {
    yield all.slice(start, start + batchSize);
  }
}

const parsed = (row: Tables['records']): StoredRecord => ({ ...row, data: JSON.parse(row.data) });

export const bytesOfAll = sql<number | null>`sum(octet_length(data))`.as('bytes');

async function readWhole(
  transaction: Transaction<Tables>,
  rows: SelectQueryBuilder<Tables, 'records', object>,
): Promise<StoredRecord[]> {
  const { bytes } = await rows.select(bytesOfAll).executeTakeFirstOrThrow();
  countRead(transaction, Number(bytes));
  return bytes === null ? [] : (await rows.select(columns).execute()).map(parsed);
}

export async function findRecords(
  transaction: Transaction<Tables>,
  ids: Iterable<string>,
): Promise<StoredRecord[]> {
  const found: StoredRecord[] = [];
  for (const batch of batchesOf(new Set(ids))) {
    const rows = transaction.selectFrom('records').where('id', 'in', batch);
    found.push(...(await readWhole(transaction, rows)));
  }
  return found;
}

/** In place of contents that nobody needs to read: they stay as they lie in the database. */
export const unreadData: StoredRecord['data'] = Object.freeze({});

/** Records that hang on one of these, deleted ones left out. */
export async function findChildren(
  transaction: Transaction<Tables>,
  ids: Iterable<string>,
): Promise<StoredRecord[]> {
  const found: StoredRecord[] = [];
  for (const batch of batchesOf(ids)) {
    const rows = transaction
      .selectFrom('records')
      .where('deleted_at', 'is', null)
      .where((row) =>
        row.or([
          row('parent_id', 'in', batch),
          row('second_parent_id', 'in', batch),
          row('athlete_id', 'in', batch),
        ]),
      );
    found.push(...(await readWhole(transaction, rows)));
  }
  return found;
}

/** The same without their contents, and without what grows with the years of an athlete. */
export async function findPlacesOfChildren(
  transaction: Transaction<Tables>,
  parents: readonly StoredRecord[],
): Promise<StoredRecord[]> {
  const found: StoredRecord[] = [];
  for (const [isAthlete, group] of Map.groupBy(parents, ({ type }) => type === 'athlete')) {
    for (const batch of batchesOf(new Set(group.map(({ id }) => id)))) {
      const places = await transaction
        .selectFrom('records')
        .select(columnsBesidesData)
        .where('deleted_at', 'is', null)
        // Whoever is a guest of an event outlives it, and may be edited by the same request.
        .where('type', '!=', 'athlete')
        .where(({ and, eb, or }) =>
          isAthlete
            ? and([eb('athlete_id', 'in', batch), eb('type', 'in', shortTypes)])
            : or([eb('parent_id', 'in', batch), eb('second_parent_id', 'in', batch)]),
        )
        .execute();
      for (const place of places) found.push({ ...place, data: unreadData });
    }
  }
  return found;
}

/** By which two records of one kind are the same thing made twice. */
export type Likeness = readonly ('athlete_id' | 'lookup' | 'parent_id' | 'second_parent_id')[];

/** Live records of the same kind with the same values in these columns. */
export async function findAlike(
  transaction: Transaction<Tables>,
  record: Pick<StoredRecord, 'type' | Likeness[number]>,
  likeness: Likeness,
): Promise<StoredRecord[]> {
  let rows = transaction
    .selectFrom('records')
    .where('type', '=', record.type)
    .where('deleted_at', 'is', null);
  for (const column of likeness) {
    const value = record[column];
    rows = value === null ? rows.where(column, 'is', null) : rows.where(column, '=', value);
  }
  return readWhole(transaction, rows);
}

/** Where a record belongs. Most edits leave it there, and to write these anew changes most of the indexes. */
const places = [
  'scope',
  'owner_id',
  'athlete_id',
  'parent_id',
  'second_parent_id',
  'lookup',
  'day',
  'deleted_at',
  'person_id',
] as const;

/** `stored` is what lies in the database, by `recordKey`. */
export const staysInPlace =
  (stored: ReadonlyMap<string, StoredRecord>) =>
  (record: StoredRecord): boolean => {
    const before = stored.get(recordKey(record.type, record.id));
    return before !== undefined && places.every((column) => before[column] === record[column]);
  };

/** `stored` as in `staysInPlace`. */
export async function saveRecords(
  transaction: Transaction<Tables>,
  records: Iterable<StoredRecord>,
  stored: ReadonlyMap<string, StoredRecord>,
): Promise<void> {
  const isInPlace = staysInPlace(stored);
  const kindOf = (record: StoredRecord) =>
    record.data === unreadData ? 'unread' : isInPlace(record) ? 'in place' : 'moved';
  for (const [kind, group] of Map.groupBy(records, kindOf)) {
    const kept = new Set<string>([
      ...['type', 'id', 'added_at'],
      ...(kind === 'in place' ? places : []),
      ...(kind === 'unread' ? ['data'] : []),
    ]);
    const written = columns.filter((column) => !kept.has(column));
    for (const batch of batchesOf(group)) {
      await transaction
        .insertInto('records')
        .values(batch.map((record) => ({ ...record, data: JSON.stringify(record.data) })))
        .onConflict((conflict) =>
          conflict
            .columns(['type', 'id'])
            .doUpdateSet((excluded) =>
              Object.fromEntries(
                written.map((column) => [column, excluded.ref(`excluded.${column}`)]),
              ),
            ),
        )
        .execute();
    }
  }
}
