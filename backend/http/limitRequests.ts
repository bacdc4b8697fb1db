import { sql } from 'kysely';
import type { Database } from '../database/openDatabase';
import { Refusal, type Texts } from './refusal';

export const tooMany: Texts = {
  en: 'Too many requests. Please wait a moment.',
  cs: 'Příliš mnoho požadavků. Počkejte prosím chvíli.',
  de: 'Zu viele Anfragen. Bitte warten Sie einen Moment.',
  pl: 'Zbyt wiele żądań. Odczekaj chwilę.',
  fr: 'Trop de requêtes. Patientez un instant.',
};

interface Limit {
  limit: number;
  seconds: number;
  /** What the request adds; 1 unless something else than requests is counted. */
  amount?: number;
}

/** Counts one request under `name` and refuses it once there were more than `limit` in `seconds`. */
export async function limitRequests(database: Database, name: string, limit: Limit): Promise<void> {
  const retryAfter = await countRequest(database, name, limit);
  if (retryAfter > 0) throw new Refusal(429, tooMany, { retryAfter });
}

/**
 * No count lasts longer than this from `now`, unless it began while the clock was ahead: that one would go on until then.
 * Twice the time, since the clocks of several servers differ a little.
 */
const latestEnd = (now: Date, seconds: number) =>
  new Date(now.getTime() + 2 * seconds * 1000).toISOString();

/** The same while there are too many already, but counts nothing: whoever goes on asking leaves no rows behind. */
export async function refuseSpent(
  database: Database,
  name: string,
  { limit, seconds }: Limit,
): Promise<void> {
  const now = new Date();
  const spent = await database
    .selectFrom('request_limits')
    .select('ends_at')
    .where('name', '=', name)
    .where('count', '>', limit)
    .where('ends_at', '>', now.toISOString())
    .where('ends_at', '<=', latestEnd(now, seconds))
    .executeTakeFirst();
  if (spent) throw new Refusal(429, tooMany, { retryAfter: secondsTo(spent.ends_at, now) });
}

const secondsTo = (end: string, now: Date) =>
  Math.max(1, Math.ceil((Date.parse(end) - now.getTime()) / 1000));

/**
 * Gives the seconds to wait once there were too many, else 0. The counts lie in the database, since
 * several servers may stand behind one address.
 */
export async function countRequest(
  database: Database,
  name: string,
  { limit, seconds, amount = 1 }: Limit,
): Promise<number> {
  const now = new Date();
  const instant = now.toISOString();
  const nextEnd = new Date(now.getTime() + seconds * 1000).toISOString();
  const isOver = sql<boolean>`
    (request_limits.ends_at <= ${instant} or request_limits.ends_at > ${latestEnd(now, seconds)})
  `;
  const { count, ends_at } = await database
    .insertInto('request_limits')
    .values({ name, count: amount, ends_at: nextEnd })
    .onConflict((conflict) =>
      conflict.column('name').doUpdateSet({
        count: sql`case when ${isOver} then excluded.count else request_limits.count + excluded.count end`,
        ends_at: sql`case when ${isOver} then excluded.ends_at else request_limits.ends_at end`,
      }),
    )
    .returning(['count', 'ends_at'])
    .executeTakeFirstOrThrow();
  if (count === amount) {
    await database.deleteFrom('request_limits').where('ends_at', '<=', instant).execute();
  }
  if (count <= limit) return 0;
  return secondsTo(ends_at, now);
}

/** Takes one request back: whoever got in did not guess. */
export async function uncountRequest(database: Database, names: readonly string[]): Promise<void> {
  // PostgreSQL refuses an empty list.
  if (names.length === 0) return;
  await database
    .updateTable('request_limits')
    .set((row) => ({ count: row('count', '-', 1) }))
    .where('name', 'in', names)
    .execute();
}
