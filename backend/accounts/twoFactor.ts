import { randomBytes } from 'node:crypto';
import type { Database } from '../database/openDatabase';
import { encodeBase32, stepOfCode } from './authenticator';
import { decrypt, encrypt, type SecretKey } from './secretKey';
import { hashToken } from './tokens';

/** So long a set-up waits for its first code. */
const setupMs = 30 * 60 * 1000;

function findTwoFactor(database: Database, userId: string) {
  return database
    .selectFrom('two_factor')
    .selectAll()
    .where('user_id', '=', userId)
    .executeTakeFirst();
}

/** Whether codes of authenticator apps count with this key. */
export async function isKeyOf(database: Database, key: SecretKey): Promise<boolean> {
  const last = await database
    .selectFrom('two_factor')
    .select('secret')
    .where('confirmed_at', 'is not', null)
    .orderBy('confirmed_at', 'desc')
    .limit(1)
    .executeTakeFirst();
  return !last || decrypt(last.secret, key) !== null;
}

export async function isTwoFactorOn(database: Database, userId: string): Promise<boolean> {
  return Boolean((await findTwoFactor(database, userId))?.confirmed_at);
}

/** Replaces a set-up that was not finished. Gives the secret, which is never shown again. */
export async function startTwoFactor(
  database: Database,
  user_id: string,
  key: SecretKey,
): Promise<string> {
  const secret = encodeBase32(randomBytes(20));
  const started_at = new Date().toISOString();
  await database.deleteFrom('two_factor').where('user_id', '=', user_id).execute();
  await database
    .insertInto('two_factor')
    .values({
      user_id,
      secret: encrypt(secret, key),
      started_at,
      confirmed_at: null,
      last_step: 0,
    })
    .execute();
  return secret;
}

export async function isSetupOpen(database: Database, userId: string): Promise<boolean> {
  const setup = await findTwoFactor(database, userId);
  return Boolean(
    setup && !setup.confirmed_at && Date.parse(setup.started_at) > Date.now() - setupMs,
  );
}

export async function endTwoFactor(database: Database, userId: string): Promise<void> {
  await database.deleteFrom('two_factor').where('user_id', '=', userId).execute();
  await database.deleteFrom('recovery_codes').where('user_id', '=', userId).execute();
}

/** Gives new ones; the old ones are worth nothing from then on. */
export async function replaceRecoveryCodes(database: Database, user_id: string): Promise<string[]> {
  const codes = Array.from({ length: 10 }, () =>
    encodeBase32(randomBytes(10)).replace(/.{4}(?=.)/g, '$&-'),
  );
  await database.deleteFrom('recovery_codes').where('user_id', '=', user_id).execute();
  await database
    .insertInto('recovery_codes')
    .values(codes.map((code) => ({ user_id, code_hash: hashRecoveryCode(code) })))
    .execute();
  return codes;
}

/** However it was typed. */
function hashRecoveryCode(code: string): string {
  return hashToken(code.toUpperCase().replace(/[^A-Z0-9]/g, ''));
}

/** Takes a code of the authenticator app, each of them once. */
export async function takeAuthenticatorCode(
  database: Database,
  userId: string,
  code: string,
  key: SecretKey,
): Promise<boolean> {
  const twoFactor = await findTwoFactor(database, userId);
  const secret = twoFactor && decrypt(twoFactor.secret, key);
  const step = secret ? stepOfCode(secret, code.replace(/\s/g, '')) : undefined;
  if (step === undefined) return false;
  const { numUpdatedRows } = await database
    .updateTable('two_factor')
    .set({ last_step: step })
    .where('user_id', '=', userId)
    .where('last_step', '<', step)
    .executeTakeFirst();
  return numUpdatedRows === 1n;
}

/** A code of the authenticator app or a recovery code, each of them once. */
export async function takeCode(
  database: Database,
  userId: string,
  code: string,
  key: SecretKey,
): Promise<boolean> {
  if (/^(\s*\d){6}\s*$/.test(code)) return takeAuthenticatorCode(database, userId, code, key);
  const { numDeletedRows } = await database
    .deleteFrom('recovery_codes')
    .where('user_id', '=', userId)
    .where('code_hash', '=', hashRecoveryCode(code))
    .executeTakeFirst();
  return numDeletedRows === 1n;
}
