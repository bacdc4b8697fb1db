import type { ExpressionBuilder, Transaction } from 'kysely';
import type { ConsentType } from '@/features/account/model/consents';
import type { Tables } from '../database/tables';
import type { Clock } from '../sync/clock';
import { eraseRecords } from '../sync/eraseRecords';
import { formerProfiles, ownProfiles } from '../sync/ownProfiles';
import { recordKinds } from '../sync/recordKinds';

/** The records that may only be kept with this consent. */
export function typesUnder(consent: ConsentType): string[] {
  return recordKinds.filter((kind) => kind.consent === consent).map(({ type }) => type);
}

/** Phones import their own user's values alone: these are the user's, whoever's profile they lie in. */
export const importedBy =
  (userId: string) =>
  ({ and, eb }: ExpressionBuilder<Tables, 'records'>) =>
    and([eb('owner_id', '=', userId), eb('data', 'like', '%"health_source_id":"%')]);

/** All in the user's own profiles, and what the user recorded in former ones: the rest is others'. */
export async function eraseConsentedData(
  transaction: Transaction<Tables>,
  clock: Clock,
  userId: string,
  consent: ConsentType,
): Promise<void> {
  const own = ownProfiles(transaction, userId);
  const former = formerProfiles(transaction, userId);
  await eraseRecords(transaction, clock, (row) => {
    const { and, eb, or } = row;
    return and([
      eb('type', 'in', typesUnder(consent)),
      or([
        importedBy(userId)(row),
        eb('athlete_id', 'in', own),
        and([eb('athlete_id', 'in', former), eb('owner_id', '=', userId)]),
      ]),
    ]);
  });
  if (consent !== 'health_data') return;
  const profiles = await own.union(former).execute();
  await eraseWeight(
    transaction,
    clock,
    profiles.map(({ id }) => id),
  );
}

/** It stands in the athlete's own record, which stays. */
export async function eraseWeight(
  transaction: Transaction<Tables>,
  { time, revision }: Clock,
  athleteIds: readonly string[],
): Promise<void> {
  if (athleteIds.length === 0) return;
  const profiles = await transaction
    .selectFrom('records')
    .select(['id', 'data'])
    .where('type', '=', 'athlete')
    .where('id', 'in', athleteIds)
    .where('deleted_at', 'is', null)
    .execute();
  for (const { id, data } of profiles) {
    const weightless = { ...JSON.parse(data), weight: null };
    await transaction
      .updateTable('records')
      .set({ data: JSON.stringify(weightless), changed_at: time, revision })
      .where('type', '=', 'athlete')
      .where('id', '=', id)
      .execute();
  }
}
