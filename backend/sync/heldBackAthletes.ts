import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';
import { batchesOf } from './records';

/** After its end, a connection goes on withholding what it withheld: as "withheld" all that the person wrote. */
export const endedStatuses = ['ended', 'withheld'];
export const withholdingStatuses = ['accepted', ...endedStatuses];

/** With a limit on one of these a person's data are kept from everybody else. */
export const withholdingPurposes = ['sharing', 'coach_access', 'coach_sharing'];

/**
 * Those of the athletes whose data somebody else keeps from being shared: the owner, or the person who
 * the athlete is.
 */
export async function heldBackAthletes(
  transaction: Transaction<Tables>,
  userId: string,
  athleteIds: Iterable<string>,
): Promise<Set<string>> {
  const heldBack = new Set<string>();
  const anyLimit = await transaction
    .selectFrom('processing_limits')
    .select('since')
    .where('purpose', 'in', withholdingPurposes)
    .limit(1)
    .executeTakeFirst();
  const left = transaction
    .selectFrom('connections')
    .select('athlete_id')
    .where('status', '=', 'withheld')
    .where('user_id', '!=', userId);
  // Each synchronisation asks, and hardly anybody limits anything.
  if (!anyLimit && !(await left.limit(1).executeTakeFirst())) return heldBack;
  for (const batch of batchesOf(athleteIds)) {
    for (const { athlete_id } of await left.where('athlete_id', 'in', batch).execute()) {
      heldBack.add(athlete_id);
    }
    const rows = await transaction
      .selectFrom('records as athlete')
      .innerJoin('users as owner', 'owner.id', 'athlete.owner_id')
      .leftJoin('connections', (join) =>
        join
          .onRef('connections.athlete_id', '=', 'athlete.id')
          .on('connections.status', 'in', withholdingStatuses),
      )
      .innerJoin('processing_limits as limit', (join) =>
        join.on(({ eb, or, ref }) =>
          or([
            eb('limit.user_id', '=', ref('athlete.owner_id')),
            eb('limit.user_id', '=', ref('connections.user_id')),
          ]),
        ),
      )
      .select([
        'athlete.id',
        'limit.purpose',
        'limit.user_id as limited_by',
        'connections.user_id as connected',
        'owner.my_athlete_id as owners_profile',
      ])
      .where('athlete.type', '=', 'athlete')
      .where('athlete.id', 'in', batch)
      .where('limit.user_id', '!=', userId)
      .where('limit.purpose', 'in', withholdingPurposes)
      .execute();
    for (const { id, purpose, limited_by, connected, owners_profile } of rows) {
      const isPerson = connected ? connected === limited_by : owners_profile === id;
      if (isPerson || purpose === 'sharing') heldBack.add(id);
    }
  }
  return heldBack;
}
