import { randomUUID } from 'node:crypto';
import { endConnection } from '../connections/changeConnection';
import { connectionsIn } from '../connections/readConnections';
import type { Database } from '../database/openDatabase';
import { acceptInvitations } from '../sharing/grants';
import { rootScope } from '../sync/access';
import { ownedBy } from '../sync/accessQueries';
import type { Turn } from '../sync/changeAsUser';
import { noteViewers, noteViews } from '../sync/readAsUser';
import { forgetParent } from './parentalConsent';
import { endTwoFactor } from './twoFactor';
import { changePreferences, findUser, preferencesOf } from './users';

/** The app lets nobody in before the address is confirmed: whoever has made something there knows other ways. */
export async function isUsedUnproven(
  database: Database,
  user: { id: string; preferences: string },
): Promise<boolean> {
  return !preferencesOf(user).email_verified && (await ownedBy(database, user.id)).length > 0;
}

/** Whoever reads the mails to an address has proved that it is theirs. */
export async function confirmAddress(turn: Omit<Turn, 'session'>, userId: string): Promise<void> {
  await changePreferences(turn.transaction, userId, { email_verified: true });
  await acceptInvitations(turn, await findUser(turn.transaction, userId));
}

/**
 * Anybody can register with somebody else's address. Its owner takes over an account in which nobody else has a hand,
 * whatever was set up there before.
 */
export async function endUnproven(turn: Omit<Turn, 'session'>, userId: string): Promise<void> {
  const { transaction } = turn;
  await endTwoFactor(transaction, userId);
  await forgetParent(transaction, userId);
  for (const table of ['known_devices', 'pending_shares', 'share_codes', 'live_maps'] as const) {
    await transaction.deleteFrom(table).where('user_id', '=', userId).execute();
  }
  const connections = await connectionsIn(transaction)
    .where(({ eb, or }) =>
      or([eb('connections.user_id', '=', userId), eb('athlete.owner_id', '=', userId)]),
    )
    .execute();
  const session = { userId, deviceId: '', tokenHash: '' };
  for (const row of connections) await endConnection({ ...turn, session }, row);
  await endShares(turn, userId);
  // Who knows it could take the id of the profile that the owner's first device makes.
  await changePreferences(transaction, userId, { next_profile_id: randomUUID() });
}

/** Of what is the user's, and with the user. */
async function endShares(turn: Omit<Turn, 'session'>, userId: string): Promise<void> {
  const ended = await turn.transaction
    .deleteFrom('shares')
    .where(({ eb, exists, or, selectFrom }) =>
      or([
        eb('user_id', '=', userId),
        exists(
          selectFrom('records')
            .select('records.id')
            .whereRef('records.type', '=', 'shares.item_type')
            .whereRef('records.id', '=', 'shares.item_id')
            .where('records.owner_id', '=', userId),
        ),
      ]),
    )
    .returning(['item_type', 'item_id', 'user_id'])
    .execute();
  for (const reader of new Set(ended.map(({ user_id }) => user_id))) await noteViews(turn, reader);
  const scopes = ended.map(({ item_type, item_id }) => rootScope(item_type, item_id));
  await noteViewers(turn, scopes);
}
