import type { Database } from '../database/openDatabase';
import { Refusal, type Texts } from '../http/refusal';
import { findUser, preferencesOf } from './users';

const confirmFirst: Texts = {
  en: 'Please confirm your e-mail address first.',
  cs: 'Nejdřív prosím potvrďte svou e-mailovou adresu.',
  de: 'Bitte bestätigen Sie zuerst Ihre E-Mail-Adresse.',
  pl: 'Najpierw potwierdź swój adres e-mail.',
  fr: 'Confirmez d’abord votre adresse e-mail.',
};

/** Anybody can register with somebody else's address: its owner must find nothing that a stranger has set up. */
export async function requireConfirmedAddress(database: Database, userId: string): Promise<void> {
  const { email_verified } = preferencesOf(await findUser(database, userId));
  if (email_verified !== false) return;
  throw new Refusal(403, confirmFirst, { members: { error_code: 'ADDRESS_UNCONFIRMED' } });
}
