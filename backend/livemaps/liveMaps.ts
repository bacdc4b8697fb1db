import { randomBytes, randomUUID } from 'node:crypto';
import type { FastifyInstance } from 'fastify';
import type { Event } from '@/features/events/model/event';
import { encrypt } from '../accounts/secretKey';
import type { SignInContext } from '../accounts/signInContext';
import { hashToken } from '../accounts/tokens';
import type { Database } from '../database/openDatabase';
import { inTransaction } from '../database/transaction';
import { daysOf } from '../documents/documentDays';
import { workRegularly } from '../workRegularly';

const HOUR_MS = 60 * 60 * 1000;
const LIFETIME_MS = 24 * HOUR_MS;

/** A map ends after a day, and with its event. One that began while the clock was far ahead would last until then. */
export function runningMaps(database: Database) {
  const now = Date.now();
  return database
    .selectFrom('live_maps')
    .innerJoin('records as event', (join) =>
      join
        .onRef('event.id', '=', 'live_maps.event_id')
        .onRef('event.owner_id', '=', 'live_maps.user_id')
        .on('event.type', '=', 'event')
        .on('event.deleted_at', 'is', null),
    )
    .where('live_maps.ends_at', '>', new Date(now).toISOString())
    .where('live_maps.ends_at', '<', new Date(now + 2 * LIFETIME_MS).toISOString());
}

/** The places of the riders go with it. */
async function deleteEndedMaps(database: Database): Promise<void> {
  await database
    .deleteFrom('live_maps')
    .where('id', 'not in', runningMaps(database).select('live_maps.id'))
    .execute();
}

/** Nobody may ever ask for a map again, and yet nothing of it is to stay. */
export function scheduleMapEnds(app: FastifyInstance, database: Database): void {
  workRegularly(app, 60_000, () =>
    inTransaction(database, (transaction) => deleteEndedMaps(transaction)),
  );
}

const ownEvents = (database: Database, userId: string) =>
  database
    .selectFrom('records')
    .where('owner_id', '=', userId)
    .where('type', '=', 'event')
    .where('deleted_at', 'is', null);

/** Those that are not over, the next one first. */
export async function eventsToShow(database: Database, userId: string): Promise<Event[]> {
  const rows = await ownEvents(database, userId).select(['id', 'data']).execute();
  // Somewhere it is still yesterday.
  const yesterday = Date.now() - 36 * HOUR_MS;
  return rows
    .map(({ id, data }): Event => ({ ...JSON.parse(data), id }))
    .filter((event) => (daysOf(event)?.last.getTime() ?? 0) > yesterday)
    .sort((a, b) => a.event_date.localeCompare(b.event_date));
}

/** Does nothing while the user has a map, or when the event is gone. */
export async function startMap(
  { database, secretKey }: SignInContext,
  userId: string,
  eventId: string,
): Promise<void> {
  const code = randomBytes(16).toString('hex');
  const now = Date.now();
  await inTransaction(database, async (transaction) => {
    await deleteEndedMaps(transaction);
    const event = await ownEvents(transaction, userId)
      .select('id')
      .where('id', '=', eventId)
      .executeTakeFirst();
    if (!event) return;
    await transaction
      .insertInto('live_maps')
      .values({
        id: randomUUID(),
        user_id: userId,
        event_id: eventId,
        code: encrypt(code, secretKey),
        code_hash: hashToken(code),
        started_at: new Date(now).toISOString(),
        ends_at: new Date(now + LIFETIME_MS).toISOString(),
      })
      .onConflict((conflict) => conflict.column('user_id').doNothing())
      .execute();
  });
}

export async function endMap(database: Database, userId: string): Promise<void> {
  await inTransaction(database, (transaction) =>
    transaction.deleteFrom('live_maps').where('user_id', '=', userId).execute(),
  );
}
