import { z } from 'zod';
import { inTransaction } from '../database/transaction';
import { callersNetwork } from '../http/callersNetwork';
import { countRequest } from '../http/limitRequests';
import { refuseField } from '../http/refusal';
import { allowRepeated, hashRequest, noteAnswered } from '../http/repeatedRequests';
import type { Api } from '../http/validation';
import { raiseClock } from '../sync/clock';
import { appText } from './appTexts';
import { confirmAddress, endUnproven } from './endUnproven';
import { mailLinkUnnoticed } from './mailLink';
import { changePassword, isConfirmed, newPassword, unconfirmed } from './newPassword';
import { awaitedParent, findParentalConsent } from './parentalConsent';
import { hashPassword } from './passwords';
import { requirePassword } from './requirePassword';
import { endSessions, requireSession } from './sessions';
import type { SignInContext } from './signInContext';
import { redeemToken, tokenOwner } from './tokens';
import { findUser, findUserByEmail, preferencesOf } from './users';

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
    // A stranger may have registered the address for a child. No password opens such an account before a parent
    // agrees, but the page of this link deletes it.
    const isProved = preferencesOf(user).email_verified;
    if (!isProved && (await findParentalConsent(database, user.id))) {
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
        const clock = await raiseClock(transaction);
        if (!(await redeemToken(transaction, token, 'reset-password'))) throw invalidLink();
        await changePassword(transaction, userId, password_hash);
        await endSessions(transaction, userId);
        const { email_verified } = preferencesOf(await findUser(transaction, userId));
        if (!email_verified) {
          // Until a parent agrees, the page of the other mail can still delete the account.
          const isAwaited = await awaitedParent(transaction, userId);
          await endUnproven(transaction, userId);
          if (!isAwaited) await confirmAddress({ transaction, clock }, userId);
        }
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
