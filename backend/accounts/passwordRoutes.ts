import { z } from 'zod';
import { inTransaction } from '../database/transaction';
import { callersNetwork } from '../http/callersNetwork';
import { countRequest } from '../http/limitRequests';
import { refuseField } from '../http/refusal';
import { allowRepeated, hashRequest, noteAnswered } from '../http/repeatedRequests';
import type { Api } from '../http/validation';
import { appText } from './appTexts';
import { mailLinkUnnoticed } from './mailLink';
import { changePassword, isConfirmed, newPassword, unconfirmed } from './newPassword';
import { awaitedParent } from './parentalConsent';
import { hashPassword } from './passwords';
import { requirePassword } from './requirePassword';
import { endSessions, requireSession } from './sessions';
import type { SignInContext } from './signInContext';
import { redeemToken, tokenOwner } from './tokens';
import { endTwoFactor } from './twoFactor';
import { findUserByEmail, preferencesOf } from './users';

const forgotten = z.object({ email: z.string().trim().min(1).max(320) });

const reset = z
  .object({ token: z.string().max(200), email: z.string().max(320), ...newPassword })
  .refine(isConfirmed, unconfirmed);

const change = z
  .object({ current_password: z.string().min(1).max(1000), ...newPassword })
  .refine(isConfirmed, unconfirmed);

export function addPasswords(api: Api, context: SignInContext): void {
  const { database, secretKey } = context;

  // Answers the same whatever there is, so that nobody learns which addresses have an account.
  api.post('/auth/forgot-password', { schema: { body: forgotten } }, async (request) => {
    const user = await findUserByEmail(database, request.body.email);
    const hour = { seconds: 3600 };
    const mails = `resets of ${user?.id}`;
    const origin = `resets from ${callersNetwork(request)}`;
    const waits = [
      await countRequest(database, origin, { limit: 60, ...hour }),
      user ? await countRequest(database, mails, { limit: 5, ...hour }) : 0,
    ];
    if (!user || waits.some(Boolean)) return {};
    void mailLinkUnnoticed(context, user.id, 'reset-password', mails);
    // A stranger may have registered the address for a child whose parent never agrees. No password opens such
    // an account, but the page of this link deletes it.
    const isProved = preferencesOf(user).email_verified;
    if (!isProved && (await awaitedParent(database, user.id))) {
      void mailLinkUnnoticed(context, user.id, 'verify-email');
    }
    return {};
  });

  api.post('/auth/reset-password', { schema: { body: reset } }, async (request) => {
    const { token, email, password } = request.body;
    const hash = hashRequest(request, secretKey);
    await allowRepeated(database, hash, async () => {
      const userId = await tokenOwner(database, token, 'reset-password');
      const user = await findUserByEmail(database, email);
      if (!userId || userId !== user?.id) throw invalidLink();
      const password_hash = await hashPassword(password);
      await inTransaction(database, async (transaction) => {
        if (!(await redeemToken(transaction, token, 'reset-password'))) throw invalidLink();
        await changePassword(transaction, userId, password_hash);
        await endSessions(transaction, userId);
        // Whoever set it may not be the owner of the address, who reads this link.
        if (!preferencesOf(user).email_verified) await endTwoFactor(transaction, userId);
        await noteAnswered(transaction, hash);
      });
    });
    return {};
  });

  api.put('/auth/password', { schema: { body: change } }, async (request) => {
    const { current_password, password } = request.body;
    const { userId, tokenHash } = await requireSession(database, request);
    const hash = hashRequest(request, secretKey);
    await allowRepeated(database, hash, async () => {
      await requirePassword(database, userId, current_password, 'current_password');
      const password_hash = await hashPassword(password);
      await inTransaction(database, async (transaction) => {
        await changePassword(transaction, userId, password_hash);
        await endSessions(transaction, userId, tokenHash);
        await noteAnswered(transaction, hash);
      });
    });
    return {};
  });
}

const invalidLink = () => refuseField('token', appText('invalidResetLink'));
