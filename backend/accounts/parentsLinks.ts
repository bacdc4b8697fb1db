import type { FastifyInstance } from 'fastify';
import { isMinor } from '@/features/account/model/ageOfConsent';
import { countRequest } from '../http/limitRequests';
import { workRegularly } from '../workRegularly';
import { mailLinkUnnoticed } from './mailLink';
import { keepParentsLinks } from './parentalConsent';
import type { SignInContext } from './signInContext';
import { hasValidToken } from './tokens';
import { preferencesOf } from './users';

const INTERVAL_MS = 60 * 60 * 1000;

/** Parents can take back what they agreed to, also those who did so when their link still ended after a week. */
export function scheduleParentsLinks(app: FastifyInstance, context: SignInContext): void {
  workRegularly(app, INTERVAL_MS, (closing) => mailMissingLinks(context, closing));
}

/** One mail to each parent who has agreed and has no link any more: it brings one that lasts. */
export async function mailMissingLinks(
  context: SignInContext,
  closing?: AbortSignal,
): Promise<void> {
  const { database } = context;
  const children = await database
    .selectFrom('parental_consents')
    .innerJoin('users', 'users.id', 'parental_consents.user_id')
    .selectAll('users')
    .where('approved_at', 'is not', null)
    .execute();
  for (const child of children) {
    if (closing?.aborted) return;
    const { birth_date } = preferencesOf(child);
    if (!birth_date || !isMinor(birth_date)) continue;
    if (await hasValidToken(database, child.id, 'parental-consent')) continue;
    // Whichever server counts first sends it. An address that takes no mails is tried once a day.
    const turn = `link for the parent of ${child.id}`;
    if ((await countRequest(database, turn, { limit: 1, seconds: 24 * 60 * 60 })) > 0) continue;
    await mailLinkUnnoticed(context, child.id, 'parental-consent');
    await keepParentsLinks(database, child.id);
  }
}
