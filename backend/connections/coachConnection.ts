import type { AthleteConnection } from '@/features/sharing/model/athleteConnection';
import { decrypt } from '../accounts/secretKey';
import type { Database } from '../database/openDatabase';
import { notFound, Refusal } from '../http/refusal';
import type { Turn } from '../sync/changeAsUser';
import { loadAccess } from '../sync/loadAccess';
import { notAllowed } from '../sync/rights';
import { answeredConnection, type ConnectionRow, connectionsIn } from './readConnections';

/** A profile has one at most. */
export async function connectionOf(
  source: Database,
  athleteId: string,
): Promise<ConnectionRow | null> {
  const row = await connectionsIn(source)
    .where('connections.athlete_id', '=', athleteId)
    .executeTakeFirst();
  return row ?? null;
}

/** With what the coach's page shows as a code. */
export function answeredToCoach(row: ConnectionRow, secretKey: Buffer): AthleteConnection {
  const token = row.status === 'pending' && row.token && decrypt(row.token, secretKey);
  return { ...answeredConnection(row), ...(token && { invitation_token: token }) };
}

/** Whoever else may edit the profile decides nothing about its connection. */
export async function requireOwnAthlete(
  { transaction, userId }: Pick<Turn, 'transaction'> & { userId: string },
  athleteId: string,
): Promise<void> {
  const athlete = await transaction
    .selectFrom('records')
    .select('owner_id')
    .where('type', '=', 'athlete')
    .where('id', '=', athleteId)
    .where('deleted_at', 'is', null)
    .executeTakeFirst();
  if (athlete?.owner_id === userId) return;
  const isSeen = (await loadAccess(transaction, userId)).level('athlete', athleteId) !== undefined;
  throw isSeen ? new Refusal(403, notAllowed) : new Refusal(404, notFound);
}
