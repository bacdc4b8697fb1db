import type { Database } from '../database/openDatabase';
import { limitRequests, uncountRequest } from '../http/limitRequests';
import { refuseField, type Texts } from '../http/refusal';
import { isPassword } from './passwords';
import { findUser } from './users';

const wrongPassword: Texts = {
  en: 'The password is not right.',
  cs: 'Heslo nesouhlasí.',
  de: 'Das Passwort stimmt nicht.',
  pl: 'Hasło jest nieprawidłowe.',
  fr: 'Le mot de passe est incorrect.',
};

/** For what a signed-in device alone may not do. Whoever found one must not guess the password with it. */
export async function requirePassword(
  database: Database,
  userId: string,
  password: string,
  field = 'password',
): Promise<void> {
  const tries = `password of ${userId}`;
  await limitRequests(database, tries, { limit: 10, seconds: 300 });
  const { password_hash } = await findUser(database, userId);
  if (!(await isPassword(password, password_hash))) {
    throw refuseField(field, wrongPassword);
  }
  await uncountRequest(database, [tries]);
}
