import type { Transaction } from 'kysely';
import type { ConsentType } from '@/features/account/model/consents';
import type { Tables } from '../database/tables';
import type { Turn } from '../sync/changeAsUser';
import { ChangeSet } from '../sync/changeSet';
import { eraseRecords } from '../sync/eraseRecords';
import { hasLimit } from '../sync/hasLimit';
import { endedStatuses, withholdingPurposes } from '../sync/heldBackAthletes';
import { formerProfiles, ownProfiles } from '../sync/ownProfiles';
import { typesUnder } from '../sync/recordKinds';

type Place = Pick<Turn, 'transaction' | 'clock'>;
type Profile = Awaited<ReturnType<typeof findProfiles>>[number];

/**
 * What a profile keeps of the person who leaves it: health records that the person made, those that its owner made, and
 * whatever else only the connection hides from the owner. A weight never stays, nor does anything stay shared.
 */
const kept = {
  /** The connection goes on hiding it, as an ended one. */
  connectionEnded: {
    personsHealth: true,
    ownersHealth: () => true,
    hiddenRest: true,
  },
  consentWithdrawn: {
    personsHealth: false,
    ownersHealth: ({ isFormer }: Profile) => isFormer,
    hiddenRest: true,
  },
  accountDeleted: {
    personsHealth: false,
    ownersHealth: ({ isWithheld }: Profile) => !isWithheld,
    hiddenRest: false,
  },
};

interface Limits {
  /** The person stays in all others. */
  profileId?: string;
  /** What needs another one stays. */
  consent?: ConsentType;
  /** By profile that was the person's own, its next owner. */
  heirs?: ReadonlyMap<string, string>;
}

/** All that ends between a person and the profiles that are them, or were, ends here. */
export async function leaveProfiles(
  place: Place,
  personId: string,
  way: keyof typeof kept,
  { profileId, consent, heirs }: Limits,
): Promise<void> {
  const { transaction, clock } = place;
  const { personsHealth, ownersHealth, hiddenRest } = kept[way];
  const found = await findProfiles(transaction, personId);
  const profiles = found.filter(({ id }) => !profileId || id === profileId);
  const types = typesUnder(consent);
  if (!personsHealth) {
    // Also what the person recorded in profiles that never were them.
    await eraseRecords(transaction, clock, ({ and, eb }) =>
      and([eb('type', 'in', types), eb('person_id', '=', personId)]),
    );
    for (const profile of profiles) {
      const { id, owner_id, isWithheld } = profile;
      await eraseRecords(transaction, clock, ({ and, eb, not, or }) => {
        const isHealth = eb('type', 'in', types);
        const isOwners = eb('owner_id', '=', heirs?.get(id) ?? owner_id);
        const isPersons = eb('owner_id', '=', personId);
        // They tell why the person was away.
        const isAbsence = eb('type', '=', 'athlete_availability');
        // A profile of their own people hand over themselves, with all that they wrote.
        const isAllHidden = isWithheld && owner_id !== personId;
        return and([
          eb('athlete_id', '=', id),
          or([
            ownersHealth(profile) ? and([isHealth, not(isOwners)]) : isHealth,
            ...(hiddenRest ? [] : [isAllHidden ? isPersons : and([isPersons, isAbsence])]),
          ]),
        ]);
      });
    }
  }
  if (consent === 'cycle_data') return;
  for (const { id } of profiles) await endSharing(place, id, consent);
  const weighed = personsHealth ? [] : await findWeighed(transaction, personId);
  await eraseWeight(place, [...profiles, ...weighed]);
}

/** All profiles that are the person or were, of whatever owner. */
async function findProfiles(transaction: Transaction<Tables>, personId: string) {
  const isAllWithheld = await hasLimit(transaction, personId, ...withholdingPurposes);
  const own = ownProfiles(transaction, personId);
  const profiles = await transaction
    .selectFrom('records')
    .leftJoin('connections', (join) =>
      join
        .onRef('connections.athlete_id', '=', 'records.id')
        .on('connections.user_id', '=', personId)
        .on('connections.status', 'in', endedStatuses),
    )
    .select(['records.id', 'records.owner_id', 'connections.status'])
    .where('records.type', '=', 'athlete')
    .where('records.id', 'in', own.union(formerProfiles(transaction, personId)))
    .execute();
  return profiles.map(({ id, owner_id, status }) => ({
    id,
    owner_id,
    isFormer: status !== null,
    isWithheld: isAllWithheld || status === 'withheld',
  }));
}

/** What others may see is for the athlete to say: who has just come said nothing yet, and who leaves takes it back. */
export async function endSharing(
  { transaction, clock }: Place,
  athleteId: string,
  consent?: ConsentType,
): Promise<void> {
  const records = new ChangeSet(transaction, clock, '');
  await records.load([athleteId]);
  const athlete = records.find('athlete', athleteId)!;
  if (athlete.deleted_at) return;
  records.sendAgain({ ...athlete, data: { ...athlete.data, health_sharing_settings: null } });
  const settings = records.find('cycle_settings', athleteId);
  if (!consent && settings?.data.share_phases_with_coach) {
    records.put({ ...settings, data: { ...settings.data, share_phases_with_coach: false } });
  }
  await records.save();
}

/** Profiles with a weight that the person entered of themselves. */
const findWeighed = (transaction: Transaction<Tables>, personId: string) =>
  transaction
    .selectFrom('records')
    .select('id')
    .where('type', '=', 'athlete')
    .where('person_id', '=', personId)
    .execute();

/** It stands in the athlete's own record, which stays. */
async function eraseWeight(
  { transaction, clock }: Place,
  profiles: readonly { id: string }[],
): Promise<void> {
  const records = new ChangeSet(transaction, clock, '');
  await records.load(profiles.map(({ id }) => id));
  for (const { id } of profiles) {
    const athlete = records.find('athlete', id)!;
    if (athlete.data.weight == null) continue;
    const data = { ...athlete.data, weight: null };
    // With a new revision, or a device's edit of something else would bring it back.
    records.sendAgain({ ...athlete, data, person_id: null, revision: clock.revision });
  }
  await records.save();
}
