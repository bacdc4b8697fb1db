import { randomUUID } from 'node:crypto';
import type { FastifyReply, FastifyRequest } from 'fastify';
import type { Expression, ExpressionBuilder, SqlBool, Transaction } from 'kysely';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import { retryContention } from '../database/transaction';
import { type AccountTurns, byteTurns, documentTurns } from '../http/accountTurns';
import { endStalled } from '../http/endStalled';
import { sentBytes } from '../http/limitSent';
import { Refusal, type Texts } from '../http/refusal';
import { deviceIdOf, isKnownToOthers, noteDevice } from './knownDevices';
import { hashToken, newToken } from './tokens';

export interface Session {
  userId: string;
  /** The device by its token: what a request says of itself in headers is not asked. */
  deviceId: string;
  tokenHash: string;
}

const signInFirst: Texts = {
  en: 'Please sign in.',
  cs: 'Přihlaste se prosím.',
  de: 'Bitte melden Sie sich an.',
  pl: 'Zaloguj się.',
  fr: 'Connectez-vous.',
};

/** A lost answer makes the app send a sign-out again. */
const repeatedSignOutMs = 3 * 60 * 1000;

/** The list of devices tells the last use as precisely as this. */
const noticedUseMs = 5 * 60 * 1000;

function bearerToken(request: FastifyRequest): string | undefined {
  return /^Bearer (\S+)$/.exec(request.headers.authorization ?? '')?.[1];
}

function header(request: FastifyRequest, name: string): string | undefined {
  return request.headers[name]?.toString().slice(0, 200) || undefined;
}

function deviceName(request: FastifyRequest): string | null {
  const name = header(request, 'x-device-name');
  if (!name) return null;
  try {
    // PostgreSQL has no such character.
    return decodeURIComponent(name).replaceAll('\0', '');
  } catch {
    return name;
  }
}

/**
 * A user has one session a device: a new one ends the former. Another user's stays, since anybody can
 * name any device. Gives the token.
 */
export async function openSession(
  database: Database,
  request: FastifyRequest,
  userId: string,
): Promise<string> {
  const token = newToken();
  const ownId = deviceIdOf(request);
  const device_id = ownId ? await idAmongDevices(database, userId, ownId) : randomUUID();
  const now = new Date().toISOString();
  await database
    .deleteFrom('sessions')
    .where('device_id', 'in', [device_id, ownId ?? device_id])
    .where('user_id', '=', userId)
    .execute();
  await database
    .insertInto('sessions')
    .values({
      token_hash: hashToken(token),
      user_id: userId,
      device_id,
      device_name: deviceName(request),
      // Browsers name themselves in full; they alone send their page's origin.
      platform: request.headers.origin ? null : (header(request, 'x-platform') ?? null),
      created_at: now,
      last_used_at: now,
      revoked_at: null,
    })
    .execute();
  if (ownId) await noteDevice(database, userId, ownId);
  return token;
}

/** Two people on one tablet are two devices: neither has seen what the other one wrote there. */
async function idAmongDevices(database: Database, userId: string, ownId: string): Promise<string> {
  return (await isKnownToOthers(database, userId, ownId)) ? `${ownId}:${userId}` : ownId;
}

/** Refuses with 401 unless the request carries a valid token. */
export async function requireSession(
  database: Database,
  request: FastifyRequest,
): Promise<Session> {
  const token = bearerToken(request);
  const tokenHash = hashToken(token ?? '');
  const session =
    token &&
    (await database
      .selectFrom('sessions')
      .select(['user_id', 'device_id', 'last_used_at'])
      .where('token_hash', '=', tokenHash)
      .where('revoked_at', 'is', null)
      .executeTakeFirst());
  if (!session) throw await refuseToken(database, tokenHash);
  const now = Date.now();
  if (Date.parse(session.last_used_at) < now - noticedUseMs) {
    const noteUse = database
      .updateTable('sessions')
      .set({ last_used_at: new Date(now).toISOString() })
      .where('token_hash', '=', tokenHash);
    await retryContention(() => noteUse.execute());
  }
  return { userId: session.user_id, deviceId: session.device_id, tokenHash };
}

async function refuseToken(database: Database, tokenHash: string): Promise<Refusal> {
  const deleted = await database
    .selectFrom('deleted_sessions')
    .select('error_code')
    .where('token_hash', '=', tokenHash)
    .executeTakeFirst();
  return new Refusal(401, signInFirst, deleted && { members: deleted });
}

/** So long a sign-in proves that whoever holds the device knows the password. */
const provenMs = 10 * 60 * 1000;

export async function hasJustSignedIn(
  database: Database,
  { tokenHash }: Pick<Session, 'tokenHash'>,
): Promise<boolean> {
  const { created_at } = await database
    .selectFrom('sessions')
    .select('created_at')
    .where('token_hash', '=', tokenHash)
    .executeTakeFirstOrThrow();
  return Math.abs(Date.now() - Date.parse(created_at)) < provenMs;
}

const endsOfTurns = new WeakMap<FastifyRequest, () => void>();

/** Strangers are sent away, and of much that one account asks for at once the rest waits. */
const inTurn = (
  database: Database,
  turns: AccountTurns,
  amountOf: (request: FastifyRequest) => number,
) => ({
  onRequest: async (request: FastifyRequest) => {
    const { userId } = await requireSession(database, request);
    endsOfTurns.set(request, await turns.take(userId, amountOf(request)));
    // Nothing would tell the end of its body, nor of its turn.
    if (request.raw.destroyed) throw Object.assign(new Error('Gone'), { statusCode: 400 });
    endStalled(request.raw);
  },
  /** Also comes when the caller has gone. */
  onSend: async (request: FastifyRequest, { raw }: FastifyReply) => {
    const end = endsOfTurns.get(request);
    if (!end) return;
    if (raw.closed) end();
    else raw.once('close', end);
  },
});

/**
 * In bytes: a short request may have a long answer, whose rows lie in memory until it has left. Ten of them at once
 * ended a server with a heap of 256 MB, which Node takes on a machine with 512.
 */
const LEAST_COUNTED = 5 * 1024 * 1024;

/** Options of a route that takes large bodies. */
export const takesMuch = (database: Database) => ({
  bodyLimit: 16 * 1024 * 1024,
  ...inTurn(database, byteTurns, (request) => Math.max(sentBytes(request), LEAST_COUNTED)),
});

/** Options of a route that draws a document, which may take seconds. */
export const drawsDocument = (database: Database) => inTurn(database, documentTurns, () => 1);

/** A repeated sign-out is answered like the first one. */
export async function closeSession(database: Database, request: FastifyRequest): Promise<void> {
  const now = new Date();
  const recently = new Date(now.getTime() - repeatedSignOutMs).toISOString();
  const token_hash = hashToken(bearerToken(request) ?? '');
  await database.deleteFrom('sessions').where('revoked_at', '<', recently).execute();
  const session = await database
    .selectFrom('sessions')
    .select('revoked_at')
    .where('token_hash', '=', token_hash)
    .executeTakeFirst();
  if (!session) throw new Refusal(401, signInFirst);
  if (session.revoked_at) return;
  await database
    .updateTable('sessions')
    .set({ revoked_at: now.toISOString() })
    .where('token_hash', '=', token_hash)
    .execute();
}

/**
 * For good: their devices forget what they keep, the next time they ask. Those that don't within a year
 * never hear of it.
 */
export async function deleteSessions(
  transaction: Transaction<Tables>,
  error_code: 'ACCOUNT_DELETED' | 'SIGNED_OUT',
  which: (row: ExpressionBuilder<Tables, 'sessions'>) => Expression<SqlBool>,
): Promise<void> {
  const now = new Date();
  const yearAgo = new Date(now).setFullYear(now.getFullYear() - 1);
  await transaction
    .deleteFrom('deleted_sessions')
    .where('deleted_at', '<', new Date(yearAgo).toISOString())
    .execute();
  const sessions = await transaction
    .deleteFrom('sessions')
    .where(which)
    .returning('token_hash')
    .execute();
  if (sessions.length === 0) return;
  const deleted_at = now.toISOString();
  await transaction
    .insertInto('deleted_sessions')
    .values(sessions.map(({ token_hash }) => ({ token_hash, deleted_at, error_code })))
    .execute();
}

/** All devices of the user are signed out, except the one with the token that is kept. */
export async function endSessions(
  database: Database,
  userId: string,
  keptTokenHash = '',
): Promise<void> {
  await database
    .deleteFrom('sessions')
    .where('user_id', '=', userId)
    .where('token_hash', '!=', keptTokenHash)
    .execute();
  // A venue's computer that shows a live map is one of them.
  await database
    .deleteFrom('account_tokens')
    .where('user_id', '=', userId)
    .where('purpose', '=', 'live-maps')
    .execute();
}
