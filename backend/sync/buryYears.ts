import type { Database } from '../database/openDatabase';
import type { Turn } from './changeAsUser';
import { inSteps } from './inSteps';
import { type Item, longTypes } from './recordKinds';
import { batchesOf } from './records';

/** Records. An athlete may have hundreds of thousands, and nobody else is answered while some are buried. */
const STEP = 500;

type Step = Pick<Turn, 'transaction' | 'clock'> & { deviceId: string };

/** Of what grows with the years of these athletes the next ones, as `ChangeSet.put` would do it; says if there were any. */
export async function buryYears(
  { transaction, clock, deviceId }: Step,
  athleteIds: readonly string[],
): Promise<boolean> {
  if (athleteIds.length === 0) return false;
  const next = await transaction
    .selectFrom('records')
    .select(['type', 'id'])
    .where('athlete_id', 'in', athleteIds)
    .where('type', 'in', longTypes)
    .where('deleted_at', 'is', null)
    .limit(STEP)
    .execute();
  const { time, revision } = clock;
  for (const [type, records] of Map.groupBy(next, (record) => record.type)) {
    for (const batch of batchesOf(records.map(({ id }) => id))) {
      await transaction
        .updateTable('records')
        .set(({ eb, ref }) => ({
          deleted_at: time,
          changed_at: time,
          revision,
          device_id: deviceId,
          others_revision: eb
            .case()
            .when('device_id', '=', deviceId)
            .then(ref('others_revision'))
            .else(ref('revision'))
            .end(),
        }))
        .where('type', '=', type)
        .where('id', 'in', batch)
        .execute();
    }
  }
  return next.length > 0;
}

/** What one change left of the years of those whom it deleted. A repeated request goes on where the first one ended. */
export async function buryRest(
  database: Database,
  { userId, deviceId }: Turn['session'],
  athletes: readonly Item[],
): Promise<void> {
  const deleted = athletes.flatMap(({ id, deleted }) => (deleted ? id : []));
  for (const ids of batchesOf(deleted)) {
    await inSteps(database, userId, async ({ transaction, clock }) => {
      const gone = await transaction
        .selectFrom('records')
        .select('id')
        .where('type', '=', 'athlete')
        .where('id', 'in', ids)
        .where('deleted_at', 'is not', null)
        .execute();
      const athleteIds = gone.map(({ id }) => id);
      return buryYears({ transaction, clock, deviceId }, athleteIds);
    });
  }
}
