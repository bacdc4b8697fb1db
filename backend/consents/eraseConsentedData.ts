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

/** Of the user's own profile only: the records of others are theirs. */
export async function eraseConsentedData(
  transaction: Transaction<Tables>,
  clock: Clock,
  userId: string,
  consent: ConsentType,
): Promise<void> {
  const marked = transaction.selectFrom('users').select('my_athlete_id').where('id', '=', userId);
  await eraseRecords(transaction, clock, ({ and, eb }) =>
    and([
      eb('athlete_id', '=', marked),
      eb('athlete_id', 'in', ownProfiles(transaction, userId)),
      eb('type', 'in', typesUnder(consent)),
    ]),
  );
}
