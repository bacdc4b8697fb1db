import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';
import type { Sharing } from './access';
import { withholdingStatuses } from './heldBackAthletes';
import { batchesOf } from './records';

/**
 * What athletes let this coach see. What a coach has set himself opens nothing to him, and of somebody who is or
 * was connected nobody else can open anything. What was shared ends with the connection.
 */
export async function readSharing(
  transaction: Transaction<Tables>,
  athleteIds: readonly string[],
  coachId: string,
): Promise<Map<string, Sharing>> {
  const sharing = new Map<string, Sharing>();
  for (const batch of batchesOf(athleteIds)) {
    const connected = await transaction
      .selectFrom('connections')
      .select(['athlete_id', 'user_id', 'status'])
      .where('athlete_id', 'in', batch)
      .where('status', 'in', withholdingStatuses)
      .execute();
    const persons = new Map(connected.map(({ athlete_id, user_id }) => [athlete_id, user_id]));
    const isLeave = (athleteId: string, userId: string) =>
      userId === (persons.get(athleteId) ?? userId) && userId !== coachId;
    const rows = await transaction
      .selectFrom('records')
      .select(['type', 'id', 'owner_id', 'data'])
      .where('type', 'in', ['athlete', 'cycle_settings'])
      .where('id', 'in', batch)
      .where('deleted_at', 'is', null)
      .execute();
    const former = new Set(
      connected.flatMap(({ athlete_id, status }) => (status === 'accepted' ? [] : athlete_id)),
    );
    for (const { type, id, owner_id, data } of rows) {
      if (former.has(id)) continue;
      const settings = JSON.parse(data);
      const found =
        type === 'athlete'
          ? { health: settings.health_sharing_settings }
          : { hasPhases: settings.share_phases_with_coach === true && isLeave(id, owner_id) };
      sharing.set(id, { ...sharing.get(id), ...found });
    }
  }
  return sharing;
}
