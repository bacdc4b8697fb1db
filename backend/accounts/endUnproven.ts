import { randomUUID } from 'node:crypto';
import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';
import { acceptInvitations } from '../sharing/grants';
import type { Turn } from '../sync/changeAsUser';
import { forgetParent } from './parentalConsent';
import { endTwoFactor } from './twoFactor';
import { changePreferences, findUser } from './users';

/** Whoever reads the mails to an address has proved that it is theirs. */
export async function confirmAddress(turn: Omit<Turn, 'session'>, userId: string): Promise<void> {
  await changePreferences(turn.transaction, userId, { email_verified: true });
  await acceptInvitations(turn, await findUser(turn.transaction, userId));
}

/** Anybody can register with somebody else's address. Its owner takes over what little they could do with it. */
export async function endUnproven(transaction: Transaction<Tables>, userId: string): Promise<void> {
  await endTwoFactor(transaction, userId);
  await forgetParent(transaction, userId);
  await transaction.deleteFrom('known_devices').where('user_id', '=', userId).execute();
  // Who knows it could take the id of the profile that the owner's first device makes.
  await changePreferences(transaction, userId, { next_profile_id: randomUUID() });
}
