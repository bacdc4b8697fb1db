import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import type { Database } from '../database/openDatabase';
import { callersNetwork } from '../http/callersNetwork';
import { limitRequests, uncountRequest } from '../http/limitRequests';
import { refuseField, type Texts } from '../http/refusal';
import { isPassword } from './passwords';
import { findUserByEmail } from './users';

const wrongPair: Texts = {
  en: 'The e-mail address or the password is not right.',
  cs: 'E-mail nebo heslo nesouhlasí.',
  de: 'E-Mail-Adresse oder Passwort stimmt nicht.',
  pl: 'Adres e-mail lub hasło są nieprawidłowe.',
  fr: 'L’adresse e-mail ou le mot de passe est incorrect.',
};

export const credentials = z.object({
  email: z.string().max(320),
  password: z.string().min(1).max(1000),
});

/** Gives the user with this address and password. Whoever guesses has to wait. */
export async function proveAccount(
  database: Database,
  request: FastifyRequest,
  { email, password }: z.output<typeof credentials>,
) {
  const account = `sign-in as ${email.trim().toLowerCase()}`;
  const network = callersNetwork(request);
  const origin = `sign-in from ${network}`;
  // Strangers who guess from elsewhere must not lock the owner out.
  const pair = `${account} from ${network}`;
  const customer = `${account} from all of ${callersNetwork(request, 48)}`;
  await limitRequests(database, pair, { limit: 10, seconds: 300 });
  await limitRequests(database, customer, { limit: 40, seconds: 300 });
  await limitRequests(database, origin, { limit: 60, seconds: 300 });
  await limitRequests(database, account, { limit: 200, seconds: 300 });
  const user = await findUserByEmail(database, email);
  if (!(await isPassword(password, user?.password_hash)) || !user) {
    throw refuseField('email', wrongPair);
  }
  await uncountRequest(database, [pair, customer, origin, account]);
  return user;
}
