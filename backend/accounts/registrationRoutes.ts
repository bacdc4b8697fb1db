import { z } from 'zod';
import { isMinor } from '@/features/account/model/ageOfConsent';
import { ALL_CONSENT_TYPES } from '@/features/account/model/consents';
import { isNotFutureDate } from '@/features/account/model/validators';
import { SUPPORTED_LANGUAGES } from '@/i18n/languages';
import { inTransaction } from '../database/transaction';
import { callersNetwork } from '../http/callersNetwork';
import { countRequest, limitRequests } from '../http/limitRequests';
import { Refusal, refuseField, type Texts } from '../http/refusal';
import { allowRepeated, hashRequest, noteAnswered } from '../http/repeatedRequests';
import { type Api, otherwise } from '../http/validation';
import { limitMailsTo } from '../mail/limitMailsTo';
import { appText } from './appTexts';
import { emailAddress } from './emailAddress';
import { mailLink, mailLinkUnnoticed } from './mailLink';
import { isConfirmed, newPassword, unconfirmed } from './newPassword';
import {
  awaitedParent,
  changeParent,
  requestParentalConsent,
  withdrawnByParent,
} from './parentalConsent';
import { hashPassword } from './passwords';
import { credentials, proveAccount } from './proveAccount';
import { requireSession } from './sessions';
import type { SignInContext } from './signInContext';
import { findUser, findUserByEmail, insertAccount, preferencesOf } from './users';

const parentField = (name: string, text: Parameters<typeof appText>[0]) => ({
  path: [name],
  ...otherwise(appText(text)),
});

const registration = z
  .object({
    // In mails, a line of its own would look like the server's words.
    name: z
      .string()
      .trim()
      .min(1)
      .max(100)
      .regex(/^\P{Cc}*$/u),
    email: emailAddress,
    ...newPassword,
    language: z.enum(SUPPORTED_LANGUAGES),
    consents: z.array(z.enum(ALL_CONSENT_TYPES)).refine((types) => types.includes('terms_privacy')),
    birth_date: z.iso.date().refine((day) => day >= '1900' && isNotFutureDate(day)),
    parent_email: emailAddress.optional(),
    parental_consent_given: z.boolean().optional(),
  })
  .refine(isConfirmed, unconfirmed)
  .refine(
    ({ birth_date, parent_email }) => !isMinor(birth_date) || parent_email,
    parentField('parent_email', 'parentEmailRequired'),
  )
  .refine(
    ({ email, parent_email }) => email.toLowerCase() !== parent_email?.toLowerCase(),
    parentField('parent_email', 'parentEmailDifferent'),
  )
  .refine(
    ({ birth_date, parental_consent_given }) => !isMinor(birth_date) || parental_consent_given,
    parentField('parental_consent_given', 'parentalConsentMissing'),
  );

const address = z.object({ email: z.string().max(320) });
const newParent = credentials.extend({ parent_email: emailAddress });

const approvedAlready: Texts = {
  en: 'A parent has agreed already. You can sign in now.',
  cs: 'Rodič už souhlasil. Můžete se přihlásit.',
  de: 'Ein Elternteil hat schon zugestimmt. Sie können sich jetzt anmelden.',
  pl: 'Rodzic już wyraził zgodę. Możesz się zalogować.',
  fr: 'Un parent a déjà donné son accord. Vous pouvez vous connecter.',
};

export function addRegistration(api: Api, context: SignInContext): void {
  const { database, policies, secretKey } = context;

  api.post('/auth/register', { schema: { body: registration } }, async (request, reply) => {
    const { name, email, password, language, consents, birth_date, parent_email } = request.body;
    // A whole squad may register from one address.
    const origin = `registrations from ${callersNetwork(request)}`;
    await limitRequests(database, origin, { limit: 100, seconds: 3600 });
    const hash = hashRequest(request, secretKey);
    const password_hash = await hashPassword(password);
    const preferences = { language, birth_date };
    const account = { name, email, password_hash, consents, policies, preferences };
    const parent = isMinor(birth_date) && parent_email;
    await allowRepeated(database, hash, async () => {
      await limitMailsTo(database, request, email);
      if (parent) await limitMailsTo(database, request, parent);
      const userId = await inTransaction(database, async (transaction) => {
        const id = await insertAccount(transaction, account);
        if (parent) await requestParentalConsent(transaction, id, parent);
        await noteAnswered(transaction, hash);
        return id;
      });
      // The account stands by now: its next screen tells of a mail that did not leave, and sends it again.
      await Promise.all([
        parent && mailLinkUnnoticed(context, userId, 'parental-consent'),
        mailLinkUnnoticed(context, userId, 'verify-email'),
      ]);
    });
    return reply.status(201).send({});
  });

  api.post('/email/resend', async (request) => {
    const { userId } = await requireSession(database, request);
    if (preferencesOf(await findUser(database, userId)).email_verified) return {};
    const mails = `verification of ${userId}`;
    await limitRequests(database, mails, { limit: 3, seconds: 600 });
    await mailLink(context, userId, 'verify-email', mails);
    return {};
  });

  // Answers the same whatever there is, so that nobody learns whose child has an account.
  api.post('/auth/parental-consent/resend', { schema: { body: address } }, async (request) => {
    const user = await findUserByEmail(database, request.body.email);
    if (!user || !(await awaitedParent(database, user.id))?.parent_email) return {};
    const mails = `parent of ${user.id}`;
    const wait = await countRequest(database, mails, { limit: 3, seconds: 3600 });
    if (wait === 0) void mailLinkUnnoticed(context, user.id, 'parental-consent', mails);
    return {};
  });

  // A mistyped address would keep the account closed for ever.
  api.put('/auth/parental-consent', { schema: { body: newParent } }, async (request) => {
    const { parent_email } = request.body;
    const user = await proveAccount(database, request, request.body);
    if (parent_email.toLowerCase() === user.email) {
      throw refuseField('parent_email', appText('parentEmailDifferent'));
    }
    const parent = await awaitedParent(database, user.id);
    if (!parent) throw new Refusal(409, approvedAlready);
    // Whoever only asks for the mail again leaves the first one's link as it is.
    const isAnother = parent.parent_email !== parent_email;
    if (isAnother && parent.withdrawn_at) throw refuseField('parent_email', withdrawnByParent);
    // Anybody can use up the others: that must not keep the account closed.
    const mails = `parent named by ${user.id}`;
    await limitRequests(database, mails, { limit: 3, seconds: 3600 });
    await limitMailsTo(database, request, parent_email);
    if (isAnother) {
      await inTransaction(database, (transaction) =>
        changeParent(transaction, user.id, parent_email),
      );
    }
    await mailLink(context, user.id, 'parental-consent', mails);
    return {};
  });
}
