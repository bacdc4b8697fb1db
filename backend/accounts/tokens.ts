import { createHash, randomBytes } from 'node:crypto';
import type { Database } from '../database/openDatabase';

/** What an account's token is good for, and for how many hours. */
const lifetimes = {
  'verify-email': 24,
  'parental-consent': 7 * 24,
  'reset-password': 1,
  /** The password was right, the second factor is missing. */
  'two-factor': 1 / 6,
  /** Opens the page of the live maps, and nothing else. */
  'live-maps': 24,
} as const;

type TokenPurpose = keyof typeof lifetimes;

/** Of letters and digits only: mail programs take a dash at the end of a link for punctuation. */
export function newToken(): string {
  return randomBytes(32).toString('hex');
}

/** Whoever reads the database can't sign in with what is there. */
export function hashToken(token: string): string {
  return createHash('sha256').update(token).digest('base64url');
}

export async function issueToken(
  database: Database,
  userId: string,
  purpose: TokenPurpose,
): Promise<string> {
  const now = Date.now();
  const token = newToken();
  const expires_at = new Date(now + lifetimes[purpose] * 3_600_000).toISOString();
  await database
    .deleteFrom('account_tokens')
    .where('expires_at', '<=', new Date(now).toISOString())
    .execute();
  await database
    .insertInto('account_tokens')
    .values({ token_hash: hashToken(token), user_id: userId, purpose, expires_at })
    .execute();
  return token;
}

/** The user whom the token was made for. */
export async function tokenOwner(
  database: Database,
  token: string,
  purpose: TokenPurpose,
): Promise<string | undefined> {
  const found = await database
    .selectFrom('account_tokens')
    .select('user_id')
    .where('token_hash', '=', hashToken(token))
    .where('purpose', '=', purpose)
    .where('expires_at', '>', new Date().toISOString())
    .executeTakeFirst();
  return found?.user_id;
}

/** Whether a mailed link is on its way that works. */
export async function hasValidToken(
  database: Database,
  userId: string,
  purpose: TokenPurpose,
): Promise<boolean> {
  const found = await database
    .selectFrom('account_tokens')
    .select('user_id')
    .where('user_id', '=', userId)
    .where('purpose', '=', purpose)
    .where('expires_at', '>', new Date().toISOString())
    .executeTakeFirst();
  return found !== undefined;
}

/** Gives the owner once. */
export async function redeemToken(
  database: Database,
  token: string,
  purpose: TokenPurpose,
): Promise<string | undefined> {
  const redeemed = await database
    .deleteFrom('account_tokens')
    .where('token_hash', '=', hashToken(token))
    .where('purpose', '=', purpose)
    .where('expires_at', '>', new Date().toISOString())
    .returning('user_id')
    .executeTakeFirst();
  return redeemed?.user_id;
}

/** All that the user, or a parent, has in mails and that is still good. */
export async function prolongTokens(
  database: Database,
  userId: string,
  purpose: TokenPurpose,
  until: Date,
): Promise<void> {
  const expires_at = until.toISOString();
  await database
    .updateTable('account_tokens')
    .set({ expires_at })
    .where('user_id', '=', userId)
    .where('purpose', '=', purpose)
    .where('expires_at', '>', new Date().toISOString())
    .where('expires_at', '<', expires_at)
    .execute();
}

/** What was begun with the old password ends with it. */
export async function voidPasswordTokens(database: Database, userId: string): Promise<void> {
  await database
    .deleteFrom('account_tokens')
    .where('user_id', '=', userId)
    .where('purpose', 'in', ['reset-password', 'two-factor'])
    .execute();
}
