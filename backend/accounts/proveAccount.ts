import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import type { Database } from '../database/openDatabase';
import { callersNetwork } from '../http/callersNetwork';
import { limitRequests, refuseSpent, uncountRequest } from '../http/limitRequests';
import { refuseField, type Texts } from '../http/refusal';
import { deviceIdOf, isKnownDevice } from './knownDevices';
import { isPassword } from './passwords';
import { hashToken } from './tokens';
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

/**
 * Gives the user with this address and password. Whoever guesses has to wait, but for a device that has signed in
 * before: it has tries of its own, whatever strangers do.
 */
export async function proveAccount(
  database: Database,
  request: FastifyRequest,
  { email, password }: z.output<typeof credentials>,
) {
  const address = email.trim().toLowerCase();
  // Anybody can type anything there: "eva@example.org from 192.0.2.1" would count against Eva at home.
  const account = `sign-in as ${hashToken(address)}`;
  const deviceId = deviceIdOf(request);
  const isKnown = await isKnownDevice(database, address, deviceId);
  const limits = isKnown
    ? [{ name: `${account} on ${deviceId}`, limit: 10 }]
    : limitsOfStranger(account, request);
  if (!isKnown)
    await refuseSpent(database, ofNetwork(request), { limit: TRIES_OF_NETWORK, seconds });
  for (const { name, limit } of limits) await limitRequests(database, name, { limit, seconds });
  const user = await findUserByEmail(database, email);
  if (!(await isPassword(password, user?.password_hash)) || !user) {
    throw refuseField('email', wrongPair);
  }
  await uncountRequest(
    database,
    limits.map(({ name }) => name),
  );
  return user;
}

const TRIES_OF_NETWORK = 60;
const seconds = 300;
const ofNetwork = (request: FastifyRequest) => `sign-in from ${callersNetwork(request)}`;

/** Strangers who guess from elsewhere must not lock the owner out. */
function limitsOfStranger(account: string, request: FastifyRequest) {
  const network = callersNetwork(request);
  return [
    { name: `${account} from ${network}`, limit: 10 },
    { name: `${account} from all of ${callersNetwork(request, 48)}`, limit: 40 },
    { name: ofNetwork(request), limit: TRIES_OF_NETWORK },
    { name: account, limit: 200 },
  ];
}
