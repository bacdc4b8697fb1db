import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';
import { withholdingStatuses } from './heldBackAthletes';
import { batchesOf } from './records';

/** Who the athletes are, as far as they are anybody: the connected user, else an owner who says so. */
export async function personsOf(
  transaction: Transaction<Tables>,
  athleteIds: readonly string[],
): Promise<{ athleteId: string; userId: string }[]> {
  const persons: { athleteId: string; userId: string }[] = [];
  for (const batch of batchesOf(athleteIds)) {
    const rows = await transaction
      .selectFrom('records as athlete')
      .leftJoin('connections', (join) =>
        join
          .onRef('connections.athlete_id', '=', 'athlete.id')
          .on('connections.status', 'in', withholdingStatuses),
      )
      .leftJoin('users as owner', (join) =>
        join
          .onRef('owner.id', '=', 'athlete.owner_id')
          .onRef('owner.my_athlete_id', '=', 'athlete.id'),
      )
      .select(['athlete.id', 'connections.user_id as connected', 'owner.id as owner'])
      .where('athlete.type', '=', 'athlete')
      .where('athlete.id', 'in', batch)
      .execute();
    for (const { id, connected, owner } of rows) {
      const userId = connected ?? owner;
      if (userId) persons.push({ athleteId: id, userId });
    }
  }
  return persons;
}
