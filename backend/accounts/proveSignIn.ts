import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import type { Database } from '../database/openDatabase';
import { inTransaction } from '../database/transaction';
import { countRequest, uncountRequest } from '../http/limitRequests';
import { Refusal } from '../http/refusal';
import { allowRepeated, hashRequest, noteAnswered } from '../http/repeatedRequests';
import { appText } from './appTexts';
import { awaitedParent, withdrawnByParent } from './parentalConsent';
import { type credentials, proveAccount } from './proveAccount';
import type { SignInContext } from './signInContext';
import { hasValidToken, issueToken, tokenOwner } from './tokens';
import { isTwoFactorOn, takeCode } from './twoFactor';
import { refusedCode } from './twoFactorRoutes';

export const challenge = z.object({
  two_factor_token: z.string().max(200),
  code: z.string().max(100),
});

/** Gives the user who may sign in now. Whoever has a second factor is refused, with the token that it takes. */
export async function proveSignIn(
  database: Database,
  request: FastifyRequest,
  given: z.output<typeof credentials>,
): Promise<string> {
  const user = await proveAccount(database, request, given);
  const parent = await awaitedParent(database, user.id);
  if (parent) {
    const isWithdrawn = parent.withdrawn_at !== null;
    const text = isWithdrawn ? withdrawnByParent : appText('parentalConsentPendingMessage');
    throw new Refusal(403, text, {
      members: {
        error_code: 'PARENTAL_CONSENT_PENDING',
        parental_consent_required: true,
        is_consent_withdrawn: isWithdrawn,
        parent_email: parent.parent_email,
        is_parent_mail_missing: !(await hasValidToken(database, user.id, 'parental-consent')),
      },
    });
  }
  if (await isTwoFactorOn(database, user.id)) {
    const two_factor_token = await issueToken(database, user.id, 'two-factor');
    throw new Refusal(403, appText('twoFactorCodeRequired'), {
      members: { error_code: 'TWO_FACTOR_REQUIRED', two_factor_required: true, two_factor_token },
    });
  }
  return user.id;
}

export async function proveSecondFactor(
  { database, secretKey }: SignInContext,
  request: FastifyRequest,
  { two_factor_token, code }: z.output<typeof challenge>,
): Promise<string> {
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
  return userId;
}
