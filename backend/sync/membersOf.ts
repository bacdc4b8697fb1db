import type { Database } from '../database/openDatabase';
import { batchesOf } from './records';

const membershipTypes = { team: 'athlete_team', event: 'event_athlete' } as const;

/**
 * Athletes in these teams or events, as far as the owner there or whoever entered them may pass them on.
 * Who has left passes nobody on. An event's guests stay in it, also former ones.
 */
export async function membersOf(
  database: Database,
  type: keyof typeof membershipTypes,
  ids: Iterable<string>,
) {
  const members: { parent_id: string | null; athlete_id: string | null }[] = [];
  for (const batch of batchesOf(ids)) {
    members.push(...(await membersIn(database, type, batch).execute()));
  }
  return members;
}

function membersIn(database: Database, type: keyof typeof membershipTypes, ids: string[]) {
  return database
    .selectFrom('records as member')
    .innerJoin('records as place', (join) =>
      join.onRef('place.id', '=', 'member.parent_id').on('place.type', '=', type),
    )
    .innerJoin('records as athlete', (join) =>
      join.onRef('athlete.id', '=', 'member.athlete_id').on('athlete.type', '=', 'athlete'),
    )
    .leftJoin('shares', (join) =>
      join
        .onRef('shares.item_id', '=', 'athlete.id')
        .on('shares.item_type', '=', 'athlete')
        .on('shares.permission', '=', 'edit'),
    )
    .select(['member.parent_id', 'member.athlete_id'])
    .distinct()
    .where('member.type', '=', membershipTypes[type])
    .where('member.deleted_at', 'is', null)
    .where('member.parent_id', 'in', ids)
    .where(({ and, eb, exists, ref, or, selectFrom }) =>
      or([
        ...(type === 'event' ? [eb('athlete.parent_id', '=', ref('place.id'))] : []),
        ...(['athlete.owner_id', 'shares.user_id'] as const).flatMap((entitled) => [
          eb(entitled, '=', ref('place.owner_id')),
          and([
            eb(entitled, '=', ref('member.owner_id')),
            exists(
              selectFrom('shares as present')
                .select('present.id')
                .where('present.item_type', '=', type)
                .whereRef('present.item_id', '=', 'place.id')
                .whereRef('present.user_id', '=', 'member.owner_id'),
            ),
          ]),
        ]),
      ]),
    );
}
