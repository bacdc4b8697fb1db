import type { Turn } from '../sync/changeAsUser';
import { ChangeSet } from '../sync/changeSet';

/**
 * Whoever coaches an athlete reads the events that she takes part in. Those of her own that are still to come no longer
 * concern a coach whom she has left, and she would not see herself on their start lists to take herself off.
 */
export async function leaveOwnEvents(
  { transaction, clock, session }: Turn,
  athleteId: string,
  personId: string,
): Promise<void> {
  const entries = await transaction
    .selectFrom('records as entry')
    .innerJoin('records as event', (join) =>
      join.onRef('event.id', '=', 'entry.parent_id').on('event.type', '=', 'event'),
    )
    .select(['entry.id', 'event.data'])
    .where('entry.type', '=', 'event_athlete')
    .where('entry.athlete_id', '=', athleteId)
    .where('entry.deleted_at', 'is', null)
    .where('event.owner_id', '=', personId)
    .execute();
  const isComing = ({ event_date, end_date }: Record<string, unknown>) =>
    String(end_date || event_date) >= clock.time.slice(0, 10);
  const left = entries.filter(({ data }) => isComing(JSON.parse(data)));
  const records = new ChangeSet(transaction, clock, session.deviceId);
  await records.load(left.map(({ id }) => id));
  await records.bury(...left.map(({ id }) => records.find('event_athlete', id)!));
  await records.save();
}
