import type { FastifyRequest } from 'fastify';
import { ALL_CONSENT_TYPES } from '@/features/account/model/consents';
import type { LoginResponse } from '@/features/account/model/loginResponse';
import type { User } from '@/features/account/model/user';
import { consentStatus } from '../consents/consents';
import type { Api } from '../http/validation';
import { addDevices } from './deviceRoutes';
import { addLinkPages } from './linkPages';
import { addPasswords } from './passwordRoutes';
import { credentials } from './proveAccount';
import { challenge, proveSecondFactor, proveSignIn } from './proveSignIn';
import { addRegistration } from './registrationRoutes';
import { closeSession, openSession, requireSession } from './sessions';
import type { SignInContext } from './signInContext';
import { hasValidToken } from './tokens';
import { addTwoFactor } from './twoFactorRoutes';
import { answeredUser, findUser } from './users';

export function addAuthRoutes(api: Api, context: SignInContext): void {
  const { database } = context;
  addRegistration(api, context);
  addLinkPages(api, context);
  addPasswords(api, context);
  addTwoFactor(api, context);
  addDevices(api, database);

  api.post('/auth/login', { schema: { body: credentials } }, async (request) =>
    signIn(context, request, await proveSignIn(database, request, request.body)),
  );

  api.post('/auth/two-factor/challenge', { schema: { body: challenge } }, async (request) =>
    signIn(context, request, await proveSecondFactor(context, request, request.body)),
  );

  api.post('/auth/logout', async (request, reply) => {
    await closeSession(database, request);
    return reply.status(204).send();
  });

  api.get('/auth/user', async (request) => {
    const { userId } = await requireSession(database, request);
    return { user: await ownAccount(context, userId) };
  });
}

/** Until the address is confirmed, with the sender of the mail to look for, or word that there is none to find. */
async function ownAccount({ database, mailSender }: SignInContext, userId: string): Promise<User> {
  const user = answeredUser(await findUser(database, userId));
  if (user.email_verified) return user;
  const is_verification_missing = !(await hasValidToken(database, userId, 'verify-email'));
  return { ...user, verification_sender: mailSender, is_verification_missing };
}

async function signIn(
  context: SignInContext,
  request: FastifyRequest,
  userId: string,
): Promise<LoginResponse> {
  const { database, policies } = context;
  const { consents } = await consentStatus(database, userId, policies);
  return {
    token: await openSession(database, request, userId),
    user: await ownAccount(context, userId),
    consent_updates_required: ALL_CONSENT_TYPES.flatMap((consent_type) => {
      const { requires_update, policy_version, current_version } = consents[consent_type]!;
      if (!requires_update) return [];
      return { consent_type, previous_version: policy_version!, current_version };
    }),
  };
}
