import type { Database } from '../database/openDatabase';

export function findParentalConsent(database: Database, userId: string) {
  return database
    .selectFrom('parental_consents')
    .selectAll()
    .where('user_id', '=', userId)
    .executeTakeFirst();
}

export async function awaitsParent(database: Database, userId: string): Promise<boolean> {
  return (await findParentalConsent(database, userId))?.approved_at === null;
}

export async function requestParentalConsent(
  database: Database,
  user_id: string,
  parent_email: string,
): Promise<void> {
  const requested_at = new Date().toISOString();
  await database
    .insertInto('parental_consents')
    .values({ user_id, parent_email, requested_at, approved_at: null })
    .execute();
}

/** A second approval leaves the time of the first. */
export async function approveMinor(database: Database, userId: string): Promise<void> {
  await database
    .updateTable('parental_consents')
    .set({ approved_at: new Date().toISOString() })
    .where('user_id', '=', userId)
    .where('approved_at', 'is', null)
    .execute();
}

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
  await transaction
    .deleteFrom('account_tokens')
    .where('user_id', '=', userId)
    .where('purpose', '=', 'parental-consent')
    .execute();
}
