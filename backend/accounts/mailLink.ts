import { logger } from '@/shared/logger';
import { uncountRequest } from '../http/limitRequests';
import { accountMails, agreedParent } from '../mail/accountMails';
import { mailedName } from '../mail/mailedText';
import { findParentalConsent } from './parentalConsent';
import type { SignInContext } from './signInContext';
import { issueToken, redeemToken } from './tokens';
import { findUser, preferencesOf } from './users';

/**
 * Sends the user, or a minor's parent, a new link. A mail that can't be sent is taken off what was counted
 * under `countedAs`: the app repeats a failed request by itself, and the user may ask again later.
 */
export async function mailLink(
  { database, sendMail, publicUrl }: SignInContext,
  userId: string,
  purpose: keyof typeof accountMails,
  countedAs?: string,
): Promise<void> {
  const user = await findUser(database, userId);
  const parent = await findParentalConsent(database, userId);
  const token = await issueToken(database, userId, purpose);
  // The app itself opens those of a new password, the server all others.
  const path =
    purpose === 'reset-password'
      ? `/reset-password/${token}?email=${encodeURIComponent(user.email)}`
      : `/api/${purpose}/${token}`;
  const isForParent = purpose === 'parental-consent';
  const letters = isForParent && parent!.approved_at ? agreedParent : accountMails[purpose];
  const { subject, text } = letters[preferencesOf(user).language ?? 'en'];
  const mail = {
    to: isForParent ? parent!.parent_email : user.email,
    subject,
    text: text({ name: mailedName(user.name), link: publicUrl() + path }),
  };
  try {
    await sendMail(mail);
  } catch (failure) {
    // Nobody has it: so the account's screen can tell that no link is on its way.
    await redeemToken(database, token, purpose);
    if (countedAs) await uncountRequest(database, [countedAs]);
    throw failure;
  }
}

/** Most callers don't wait for it: how long an answer takes must not tell whether an address has an account. */
export async function mailLinkUnnoticed(...what: Parameters<typeof mailLink>): Promise<void> {
  await mailLink(...what).catch((error) => logger.error('[Mail] No link sent:', error));
}
