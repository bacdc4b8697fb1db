import { z } from 'zod';
import { consentStatus, type PolicyVersions } from '../consents/consents';
import type { Database } from '../database/openDatabase';
import { limitRequests, uncountRequest } from '../http/limitRequests';
import { Refusal, type Texts } from '../http/refusal';
import type { Api } from '../http/validation';
import { isPassword } from './passwords';
import { closeSession, openSession, requireSession } from './sessions';
import { answeredUser, findUser, findUserByEmail } from './users';

const wrongPair: Texts = {
  en: 'The e-mail address or the password is not right.',
  cs: 'E-mail nebo heslo nesouhlasí.',
  de: 'E-Mail-Adresse oder Passwort stimmt nicht.',
  pl: 'Adres e-mail lub hasło są nieprawidłowe.',
  fr: 'L’adresse e-mail ou le mot de passe est incorrect.',
};

const credentials = z.object({ email: z.string().max(320), password: z.string().min(1).max(1000) });

export function addAuthRoutes(api: Api, database: Database, policies: PolicyVersions): void {
  api.post('/auth/login', { schema: { body: credentials } }, async (request) => {
    const { email, password } = request.body;
    const account = `sign-in as ${email.trim().toLowerCase()}`;
    const address = `sign-in from ${request.ip}`;
    await limitRequests(database, account, { limit: 10, seconds: 300 });
    await limitRequests(database, address, { limit: 60, seconds: 300 });
    const user = await findUserByEmail(database, email);
    if (!(await isPassword(password, user?.password_hash)) || !user) {
      throw new Refusal(422, wrongPair, { errors: { email: [wrongPair] } });
    }
    await uncountRequest(database, [account, address]);
    const { consents } = await consentStatus(database, user.id, policies);
    const outdated = Object.entries(consents).filter(([, consent]) => consent.requires_update);
    return {
      token: await openSession(database, request, user.id),
      user: answeredUser(user),
      consent_updates_required: outdated.map(([consent_type, consent]) => ({
        consent_type,
        previous_version: consent.policy_version,
        current_version: consent.current_version,
      })),
    };
  });

  api.post('/auth/logout', async (request, reply) => {
    await closeSession(database, request);
    return reply.status(204).send();
  });

  api.get('/auth/user', async (request) => {
    const { userId } = await requireSession(database, request);
    return { user: answeredUser(await findUser(database, userId)) };
  });
}
