import type { Transaction } from 'kysely';
import type { ConsentType } from '@/features/account/model/consents';
import type { Tables } from '../database/tables';
import type { Clock } from '../sync/clock';
import { eraseRecords } from '../sync/eraseRecords';
import { ownProfiles } from '../sync/ownProfiles';
import { recordKinds } from '../sync/recordKinds';

/** The records that may only be kept with this consent. */
export function typesUnder(consent: ConsentType): string[] {
  return recordKinds.filter((kind) => kind.consent === consent).map(({ type }) => type);
}

/** Of the user's own profiles only: the records of others are theirs. */
export async function eraseConsentedData(
  transaction: Transaction<Tables>,
  clock: Clock,
  userId: string,
  consent: ConsentType,
): Promise<void> {
  await eraseRecords(transaction, clock, ({ and, eb }) =>
    and([
      eb('athlete_id', 'in', ownProfiles(transaction, userId)),
      eb('type', 'in', typesUnder(consent)),
    ]),
  );
  if (consent !== 'health_data') return;
  const profiles = await ownProfiles(transaction, userId).execute();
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
