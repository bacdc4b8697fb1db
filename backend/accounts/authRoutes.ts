import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import { ALL_CONSENT_TYPES } from '@/features/account/model/consents';
import type { LoginResponse } from '@/features/account/model/loginResponse';
import type { User } from '@/features/account/model/user';
import { consentStatus } from '../consents/consents';
import { inTransaction } from '../database/transaction';
import { countRequest, uncountRequest } from '../http/limitRequests';
import { Refusal } from '../http/refusal';
import { allowRepeated, hashRequest, noteAnswered } from '../http/repeatedRequests';
import type { Api } from '../http/validation';
import { appText } from './appTexts';
import { addDevices } from './deviceRoutes';
import { addLinkPages } from './linkPages';
import { findParentalConsent } from './parentalConsent';
import { addPasswords } from './passwordRoutes';
import { credentials, proveAccount } from './proveAccount';
import { addRegistration } from './registrationRoutes';
import { closeSession, openSession, requireSession } from './sessions';
import type { SignInContext } from './signInContext';
import { issueToken, tokenOwner } from './tokens';
import { isTwoFactorOn, takeCode } from './twoFactor';
import { addTwoFactor, refusedCode } from './twoFactorRoutes';
import { answeredUser, findUser } from './users';

const challenge = z.object({ two_factor_token: z.string().max(200), code: z.string().max(100) });

export function addAuthRoutes(api: Api, context: SignInContext): void {
  const { database, secretKey } = context;
  addRegistration(api, context);
  addLinkPages(api, context);
  addPasswords(api, context);
  addTwoFactor(api, context);
  addDevices(api, database);

  api.post('/auth/login', { schema: { body: credentials } }, async (request) => {
    const user = await proveAccount(database, request, request.body);
    const parent = await findParentalConsent(database, user.id);
    if (parent && !parent.approved_at) {
      throw new Refusal(403, appText('parentalConsentPendingMessage'), {
        members: {
          error_code: 'PARENTAL_CONSENT_PENDING',
          parental_consent_required: true,
          parent_email: parent.parent_email,
        },
      });
    }
    if (await isTwoFactorOn(database, user.id)) {
      const two_factor_token = await issueToken(database, user.id, 'two-factor');
      throw new Refusal(403, appText('twoFactorCodeRequired'), {
        members: { error_code: 'TWO_FACTOR_REQUIRED', two_factor_required: true, two_factor_token },
      });
    }
    return signIn(context, request, user.id);
  });

  api.post('/auth/two-factor/challenge', { schema: { body: challenge } }, async (request) => {
    const { two_factor_token, code } = request.body;
    const userId = await tokenOwner(database, two_factor_token, 'two-factor');
    if (!userId) throw refusedCode('TWO_FACTOR_CHALLENGE_EXPIRED', 'twoFactorExpired');
    const hash = hashRequest(request, secretKey);
    await allowRepeated(database, hash, async () => {
      const tries = `second factor of ${userId}`;
      if ((await countRequest(database, tries, { limit: 5, seconds: 600 })) > 0) {
        throw refusedCode('TWO_FACTOR_TOO_MANY_ATTEMPTS', 'twoFactorTooManyAttempts');
      }
      await inTransaction(database, async (transaction) => {
        if (!(await takeCode(transaction, userId, code, secretKey))) {
          throw refusedCode('TWO_FACTOR_INVALID_CODE', 'twoFactorInvalidCode');
        }
        await noteAnswered(transaction, hash);
      });
      await uncountRequest(database, [tries]);
    });
    return signIn(context, request, userId);
  });

  api.post('/auth/logout', async (request, reply) => {
    await closeSession(database, request);
    return reply.status(204).send();
  });

  api.get('/auth/user', async (request) => {
    const { userId } = await requireSession(database, request);
    return { user: await ownAccount(context, userId) };
  });
}

/** Until the address is confirmed, with the sender of the mail to look for. */
async function ownAccount({ database, mailSender }: SignInContext, userId: string): Promise<User> {
  const user = answeredUser(await findUser(database, userId));
  return user.email_verified || !mailSender ? user : { ...user, verification_sender: mailSender };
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
