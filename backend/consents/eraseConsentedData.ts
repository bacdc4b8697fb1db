import type { OperandValueExpressionOrList, Transaction } from 'kysely';
import type { ConsentType } from '@/features/account/model/consents';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import { ChangeSet } from '../sync/changeSet';
import type { Clock } from '../sync/clock';
import { eraseRecords } from '../sync/eraseRecords';
import { eraseYears } from '../sync/eraseYears';
import { inSteps } from '../sync/inSteps';
import { formerProfiles, ownProfiles } from '../sync/ownProfiles';
import { recordKinds } from '../sync/recordKinds';

/** The records that may only be kept with this consent. */
export function typesUnder(consent: ConsentType): string[] {
  return recordKinds.filter((kind) => kind.consent === consent).map(({ type }) => type);
}

/** Most of what `eraseConsentedData` erases, so that nobody waits for it. */
export const eraseConsentedYears = (database: Database, userId: string, consent: ConsentType) =>
  inSteps(database, userId, async (place) => {
    const own = await ownProfiles(place.transaction, userId).execute();
    return eraseYears(place, { athleteIds: own.map(({ id }) => id), types: typesUnder(consent) });
  });

/** All in the user's own profiles, and what the user recorded of themselves in any other: the rest is others'. */
export async function eraseConsentedData(
  transaction: Transaction<Tables>,
  clock: Clock,
  userId: string,
  consent: ConsentType,
): Promise<void> {
  const own = ownProfiles(transaction, userId);
  const former = formerProfiles(transaction, userId);
  await eraseRecords(transaction, clock, ({ and, eb, or }) =>
    and([
      eb('type', 'in', typesUnder(consent)),
      or([
        eb('person_id', '=', userId),
        eb('athlete_id', 'in', own),
        and([eb('athlete_id', 'in', former), eb('owner_id', '=', userId)]),
      ]),
    ]),
  );
  if (consent !== 'health_data') return;
  await eraseWeight(transaction, clock, own.union(former).union(weighedBy(transaction, userId)));
  const profiles = await own.execute();
  await endHealthSharing(
    transaction,
    clock,
    profiles.map(({ id }) => id),
  );
}

/** Whoever agreed has left, or others would see at once what comes in under a later consent. */
export async function endHealthSharing(
  transaction: Transaction<Tables>,
  clock: Clock,
  ids: readonly string[],
): Promise<void> {
  const records = new ChangeSet(transaction, clock, '');
  await records.load(ids);
  for (const id of ids) {
    const athlete = records.find('athlete', id);
    if (!athlete?.data.health_sharing_settings) continue;
    records.sendAgain({ ...athlete, data: { ...athlete.data, health_sharing_settings: null } });
  }
  await records.save();
}

/** A query for the profiles with a weight that the user entered of themselves. */
export const weighedBy = (transaction: Transaction<Tables>, userId: string) =>
  transaction
    .selectFrom('records')
    .select('id')
    .where('type', '=', 'athlete')
    .where('person_id', '=', userId);

/** It stands in the athlete's own record, which stays. */
export async function eraseWeight(
  transaction: Transaction<Tables>,
  { time, revision }: Clock,
  athleteIds: OperandValueExpressionOrList<Tables, 'records', 'id'>,
): Promise<void> {
  const profiles = await transaction
    .selectFrom('records')
    .select(['id', 'data', 'deleted_at'])
    .where('type', '=', 'athlete')
    .where('id', 'in', athleteIds)
    .execute();
  for (const { id, data, deleted_at } of profiles) {
    const { weight, ...others } = JSON.parse(data);
    if (weight == null) continue;
    await transaction
      .updateTable('records')
      .set({
        data: JSON.stringify({ ...others, weight: null }),
        person_id: null,
        // Nobody has to hear of those that are gone.
        ...(!deleted_at && { changed_at: time, revision }),
      })
      .where('type', '=', 'athlete')
      .where('id', '=', id)
      .execute();
  }
}
