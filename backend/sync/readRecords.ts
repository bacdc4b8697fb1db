import { sql } from 'kysely';
import { countRead } from '../http/largeReads';
import type { Access } from './access';
import { answeredRow } from './answeredRow';
import type { Sight } from './readAsUser';
import { kindOfType } from './recordKinds';
import { batchesOf, bytesOfAll } from './records';
import { textShownTo } from './shownContents';

export const athletesInSight = (access: Access) => [
  ...access.idsInSight('athlete'),
  ...access.listed.keys(),
];

interface Wanted {
  type: string;
  /** Without them, all athletes whom the user sees, also on start lists alone. */
  athleteIds?: Iterable<string>;
  /** The records' own, in place of the athletes': events and athletes themselves are about nobody. */
  ids?: Iterable<string>;
  /** In place of the athletes, those of the records that these hang on. */
  parentIds?: Iterable<string>;
  /** Only what belongs to this event. */
  eventId?: string;
  /** The first and the last day; a record without a day of its own lies outside of both. */
  from?: string;
  to?: string;
  /** A piece of the stored JSON text: what lacks it isn't read. */
  holding?: string;
  /** But for what was changed on this day or later. */
  orChangedFrom?: string;
}

type Reader = Pick<Sight, 'transaction' | 'access'>;

/** By which `access.sees` decides. */
const places = ['type', 'scope', 'athlete_id', 'second_parent_id', 'owner_id'] as const;

/** Each names as many places to look in as one statement can. */
function* queriesFor(
  { transaction, access }: Reader,
  { type, ids, parentIds, athleteIds, eventId, from, to, holding, orChangedFrom }: Wanted,
) {
  const column = ids ? 'id' : parentIds ? 'parent_id' : 'athlete_id';
  const wanted = ids ?? parentIds ?? athleteIds ?? athletesInSight(access);
  for (const batch of batchesOf(wanted)) {
    let rows = transaction
      .selectFrom('records')
      .where('type', '=', type)
      .where(column, 'in', batch)
      .where('deleted_at', 'is', null);
    if (eventId !== undefined) {
      rows = rows.where((row) =>
        row.or([row('parent_id', '=', eventId), row('second_parent_id', '=', eventId)]),
      );
    }
    if (from) rows = rows.where('day', '>=', from);
    if (to) rows = rows.where('day', '<=', to);
    if (holding) {
      rows = rows.where((row) =>
        row.or([
          row('data', 'like', `%${holding}%`),
          ...(orChangedFrom ? [row('changed_at', '>=', orChangedFrom)] : []),
        ]),
      );
    }
    yield rows;
  }
}

/**
 * The live records about athletes, as far as the user sees them. Reports read through this: the days are
 * what keeps them from reading years, while nobody else is served.
 */
export async function readRecords<Row>(reader: Reader, wanted: Wanted): Promise<Row[]> {
  const { access } = reader;
  const found: Row[] = [];
  const dayField = kindOfType.get(wanted.type)?.day;
  for (const rows of queriesFor(reader, wanted)) {
    const { bytes } = await rows.select(bytesOfAll).executeTakeFirstOrThrow();
    countRead(reader.transaction, Number(bytes));
    const whole = rows.select([...places, 'revision', 'changed_at', 'deleted_at', 'day', 'data']);
    for (const row of await whole.execute()) {
      if (!access.sees(row)) continue;
      const record = JSON.parse(answeredRow({ ...row, data: textShownTo(access, row) }));
      // Whoever asks for days relies on it, and some old records have lost theirs.
      if (dayField && row.day) record[dayField] ??= row.day;
      found.push(record);
    }
  }
  return found;
}

/** In bytes: what is read at once, while nobody else is served. */
const PAGE_SIZE = 1_000_000;

/** The ids of the records that `readRecords` would give, in pages for `ids`: the oldest days first, and each in one page. */
export async function pagesOfRecords(reader: Reader, wanted: Wanted): Promise<string[][]> {
  const found: { id: string; day: string; bytes: number }[] = [];
  for (const rows of queriesFor(reader, wanted)) {
    const bytes = sql<number>`octet_length(data)`.as('bytes');
    for (const row of await rows.select([...places, 'id', 'day', bytes]).execute()) {
      if (reader.access.sees(row)) found.push({ id: row.id, day: row.day ?? '', bytes: row.bytes });
    }
  }
  found.sort((one, other) => (one.day < other.day ? -1 : Number(one.day > other.day)));
  const pages: string[][] = [];
  let room = 0;
  let dayBefore: string | undefined;
  for (const { id, day, bytes } of found) {
    // Nobody writes so much in a day that it would need several.
    if ((room <= 0 && day !== dayBefore) || room <= -PAGE_SIZE) {
      pages.push([]);
      room = PAGE_SIZE;
    }
    pages.at(-1)!.push(id);
    room -= bytes;
    dayBefore = day;
  }
  return pages;
}
