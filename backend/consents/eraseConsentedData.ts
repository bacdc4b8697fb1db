import type { Transaction } from 'kysely';
import type { ConsentType } from '@/features/account/model/consents';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import { leaveProfiles } from '../profile/leaveProfiles';
import type { Clock } from '../sync/clock';
import { eraseYears } from '../sync/eraseYears';
import { inSteps } from '../sync/inSteps';
import { ownProfiles } from '../sync/ownProfiles';
import { typesUnder } from '../sync/recordKinds';

/** Most of what `eraseConsentedData` erases, so that nobody waits for it. */
export const eraseConsentedYears = (database: Database, userId: string, consent: ConsentType) =>
  inSteps(database, userId, async (place) => {
    const own = await ownProfiles(place.transaction, userId).execute();
    return eraseYears(place, { athleteIds: own.map(({ id }) => id), types: typesUnder(consent) });
  });

/** All in the user's own profiles, and what the user recorded of themselves in any other: the rest is others'. */
export const eraseConsentedData = (
  transaction: Transaction<Tables>,
  clock: Clock,
  userId: string,
  consent: ConsentType,
) => leaveProfiles({ transaction, clock }, userId, 'consentWithdrawn', { consent });
