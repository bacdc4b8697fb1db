import type { Transaction } from 'kysely';
import { comingOfAge, isMinor } from '@/features/account/model/ageOfConsent';
import { ALL_CONSENT_TYPES, REQUIRED_CONSENT_TYPES } from '@/features/account/model/consents';
import { withdrawConsent } from '../consents/consents';
import { eraseConsentedData } from '../consents/eraseConsentedData';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import type { Texts } from '../http/refusal';
import type { Clock } from '../sync/clock';
import { typesUnder } from '../sync/recordKinds';
import { deleteSessions, endSessions } from './sessions';
import { prolongTokens, voidPasswordTokens } from './tokens';
import { findUser, preferencesOf } from './users';

export const withdrawnByParent: Texts = {
  en: 'Your parent has withdrawn the consent. Only they can give it again.',
  cs: 'Rodič svůj souhlas odvolal. Znovu ho může udělit jen on.',
  de: 'Ein Elternteil hat die Einwilligung widerrufen und kann sie nur selbst wieder erteilen.',
  pl: 'Rodzic wycofał zgodę i tylko on może ją wyrazić ponownie.',
  fr: 'Votre parent a retiré son consentement. Lui seul peut le redonner.',
};

export function findParentalConsent(database: Database, userId: string) {
  return database
    .selectFrom('parental_consents')
    .selectAll()
    .where('user_id', '=', userId)
    .executeTakeFirst();
}

/** Who has to agree before the account opens. Whoever has come of age meanwhile decides alone. */
export async function awaitedParent(database: Database, userId: string) {
  const parent = await findParentalConsent(database, userId);
  return parent?.approved_at === null && (await isUnderAge(database, userId)) ? parent : undefined;
}

export async function isUnderAge(database: Database, userId: string): Promise<boolean> {
  const { birth_date } = preferencesOf(await findUser(database, userId));
  return !birth_date || isMinor(birth_date);
}

export async function requestParentalConsent(
  database: Database,
  user_id: string,
  parent_email: string,
): Promise<void> {
  const requested_at = new Date().toISOString();
  await database
    .insertInto('parental_consents')
    .values({ user_id, parent_email, requested_at, approved_at: null, withdrawn_at: null })
    .execute();
}

/** A second approval leaves the time of the first. With the same links the parent can take it back. */
export async function approveMinor(
  transaction: Transaction<Tables>,
  userId: string,
  { time }: Clock,
): Promise<void> {
  await transaction
    .updateTable('parental_consents')
    .set({ approved_at: time, withdrawn_at: null })
    .where('user_id', '=', userId)
    .where('approved_at', 'is', null)
    .execute();
  await keepParentsLinks(transaction, userId);
}

export async function keepParentsLinks(database: Database, userId: string): Promise<void> {
  const { birth_date } = preferencesOf(await findUser(database, userId));
  if (!birth_date) return;
  await prolongTokens(database, userId, 'parental-consent', comingOfAge(birth_date));
}

/**
 * The account is closed until the parent agrees again. With the consent go the others that the child could give only
 * because of it, and what was stored under them. The devices forget what they have sent.
 */
export async function withdrawApproval(
  transaction: Transaction<Tables>,
  userId: string,
  clock: Clock,
): Promise<void> {
  const { numUpdatedRows } = await transaction
    .updateTable('parental_consents')
    .set({ approved_at: null, withdrawn_at: clock.time })
    .where('user_id', '=', userId)
    .where('approved_at', 'is not', null)
    .executeTakeFirst();
  if (numUpdatedRows === 0n) return;
  for (const type of ALL_CONSENT_TYPES) {
    if (REQUIRED_CONSENT_TYPES.includes(type)) continue;
    await withdrawConsent(transaction, userId, type, { time: clock.time, source: 'parent' });
    if (typesUnder(type).length > 0) await eraseConsentedData(transaction, clock, userId, type);
  }
  await deleteSessions(transaction, 'SIGNED_OUT', ({ eb }) => eb('user_id', '=', userId));
  await endSessions(transaction, userId);
  // A sign-in may lack nothing but its second factor.
  await voidPasswordTokens(transaction, userId);
}

/**
 * Whoever registered with somebody else's address may have named themselves as the parent: their link could close the
 * account for good. A parent is named anew, unless the last one has taken the consent back.
 */
export async function forgetParent(database: Database, userId: string): Promise<void> {
  const { numUpdatedRows } = await database
    .updateTable('parental_consents')
    .set({ parent_email: '', approved_at: null })
    .where('user_id', '=', userId)
    .where('withdrawn_at', 'is', null)
    .executeTakeFirst();
  if (numUpdatedRows > 0n) await endParentsLinks(database, userId);
}

const endParentsLinks = (database: Database, userId: string) =>
  database
    .deleteFrom('account_tokens')
    .where('user_id', '=', userId)
    .where('purpose', '=', 'parental-consent')
    .execute();

/** Whoever got the mail at the old address by mistake can't approve any more. */
export async function changeParent(
  transaction: Database,
  userId: string,
  parent_email: string,
): Promise<void> {
  await transaction
    .updateTable('parental_consents')
    .set({ parent_email })
    .where('user_id', '=', userId)
    .where('approved_at', 'is', null)
    .execute();
  await endParentsLinks(transaction, userId);
}
