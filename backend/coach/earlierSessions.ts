import { diaryScope, rootScope } from '../sync/access';
import type { Sight } from '../sync/readAsUser';
import { batchesOf } from '../sync/records';

/** By athlete, the day before this one on which they last trained or shot, however long ago. */
export async function readEarlierSessions(
  { transaction, access }: Sight,
  athleteIds: readonly string[],
  before: string,
): Promise<ReadonlyMap<string, string>> {
  const days = new Map<string, string>();
  for (const batch of batchesOf(athleteIds)) {
    const scopes = batch
      .flatMap((id) => [
        rootScope('athlete', id),
        diaryScope(id, 'coach'),
        diaryScope(id, 'private', access.userId),
      ])
      .filter((scope) => access.scopes.has(scope));
    const rows = await transaction
      .selectFrom('records as athlete')
      .select(({ selectFrom }) => {
        const latest = selectFrom('records as session')
          .select('session.day')
          .whereRef('session.athlete_id', '=', 'athlete.id')
          .where('session.day', '<', before)
          .where('session.deleted_at', 'is', null)
          .where('session.scope', 'in', scopes)
          .orderBy('session.day', 'desc')
          .limit(1);
        return [
          'athlete.id',
          latest.where('session.type', '=', 'shooting_session').as('shot'),
          latest
            .where('session.type', '=', 'diary_entry')
            .where(({ or, eb }) =>
              or([
                eb('session.data', 'like', '%"entry_type":"training"%'),
                eb('session.data', 'like', '%"entry_type":"race"%'),
              ]),
            )
            .as('trained'),
        ];
      })
      .where('athlete.type', '=', 'athlete')
      .where('athlete.id', 'in', batch)
      .execute();
    for (const { id, shot, trained } of rows) {
      const day = latestOf([shot, trained]);
      if (day) days.set(id, day);
    }
  }
  return days;
}

/** Undefined when there is none. */
export const latestOf = (days: readonly (string | null | undefined)[]): string | undefined =>
  days
    .flatMap((day) => day ?? [])
    .sort()
    .at(-1);
