import type { Transaction } from 'kysely';
import { deleteSessions } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import { limitChange } from '../http/largeReads';
import { Refusal, type Texts } from '../http/refusal';
import { rootScope, userScope } from '../sync/access';
import { ownedBy } from '../sync/accessQueries';
import type { Turn } from '../sync/changeAsUser';
import { ChangeSet } from '../sync/changeSet';
import { eraseRecords, isBuried } from '../sync/eraseRecords';
import { eraseYears } from '../sync/eraseYears';
import { handOver, leaveAllPlans } from '../sync/handOver';
import { inSteps } from '../sync/inSteps';
import { ownProfiles, unmarkDeletedAthletes } from '../sync/ownProfiles';
import { noteViewers } from '../sync/readAsUser';
import { healthTypes, longTypes, rootTypes } from '../sync/recordKinds';
import { leaveProfiles } from './leaveProfiles';
import { readHeirs } from './readHeirs';

export interface OwnershipTransfer {
  athlete_id: string;
  new_owner_id: string;
}

const chooseAgain: Texts = {
  en: 'Who has access to your athletes has changed. Please choose again who takes them over.',
  cs: 'Přístup k vašim sportovcům se změnil. Vyberte prosím znovu, kdo je převezme.',
  de: 'Der Zugriff auf Ihre Athleten hat sich geändert. Bitte wählen Sie noch einmal, wer sie übernimmt.',
  pl: 'Dostęp do Twoich zawodników się zmienił. Wybierz ponownie, kto ich przejmie.',
  fr: 'L’accès à vos athlètes a changé. Choisissez à nouveau qui les reprend.',
};

/** All tables whose rows belong to a user. */
export const usersTables = [
  'sessions',
  'known_devices',
  'account_tokens',
  'parental_consents',
  'two_factor',
  'recovery_codes',
  'consents',
  'consent_changes',
  'processing_limits',
  'views',
  'shares',
  'pending_shares',
  'share_codes',
  'connections',
  'library_sessions',
  'diary_comment_notices',
  'diary_templates',
  'diary_template_assignments',
  'exported_documents',
  'live_maps',
  'live_map_riders',
] as const;

/** Most of what `deleteAccount` erases, so that nobody waits for it. If that is refused, nothing is gone. */
export const eraseYearsOfAccount = (
  database: Database,
  userId: string,
  transfers: readonly OwnershipTransfer[],
) =>
  inSteps(database, userId, async (place) => {
    const { transaction } = place;
    const heirs = await chooseHeirs(transaction, userId, transfers);
    const owned = await transaction
      .selectFrom('records')
      .select('id')
      .where('owner_id', '=', userId)
      .where('type', '=', 'athlete')
      .execute();
    const leaving = owned.flatMap(({ id }) => (heirs.has(id) ? [] : id));
    if (await eraseYears(place, { athleteIds: leaving, types: longTypes })) return true;
    const own = await ownProfiles(transaction, userId).execute();
    const athleteIds = own.map(({ id }) => id);
    return eraseYears(place, { athleteIds, types: healthTypes, personId: userId });
  });

/** What others keep stays, whoever wrote it. Of everything else only the ids do, for the devices. */
export async function deleteAccount(
  turn: Turn,
  transfers: readonly OwnershipTransfer[],
): Promise<void> {
  const { transaction, clock, session } = turn;
  const { userId } = session;
  const heirs = await chooseHeirs(transaction, userId, transfers);
  const items = await ownedBy(transaction, userId);
  await leaveProfiles(turn, userId, 'accountDeleted', { heirs });
  await handOverAthletes(turn, heirs);
  await leaveAllPlans(turn, userId);
  const owned = transaction
    .selectFrom('records')
    .where('owner_id', '=', userId)
    .where('type', 'in', [...rootTypes]);
  const athletes = owned.where('type', '=', 'athlete').select('id');
  await eraseRecords(transaction, clock, ({ and, eb, or }) =>
    or([
      eb('scope', 'in', owned.select('scope')),
      // Two indexes find what is left of their years, and pass over what is erased already.
      and([eb('athlete_id', 'in', athletes), eb('deleted_at', 'is', null)]),
      and([eb('athlete_id', 'in', athletes), isBuried]),
      eb('scope', '=', userScope(userId)),
      // Together, since all that the user ever wrote is read for it.
      and([
        eb('owner_id', '=', userId),
        or([
          // Private notes about athletes who stay: nobody else could ever read them.
          eb('scope', 'like', `diary:%:${userId}`),
          eb('deleted_at', 'is not', null),
        ]),
      ]),
    ]),
  );
  await detachFromEvents(turn);
  await unmarkDeletedAthletes(transaction);
  await transaction
    .deleteFrom('photos')
    .where('record_id', 'in', owned.where('type', '=', 'equipment').select('id'))
    .execute();
  await deleteSessions(transaction, 'ACCOUNT_DELETED', ({ eb }) => eb('user_id', '=', userId));
  for (const table of usersTables) {
    await transaction.deleteFrom(table).where('user_id', '=', userId).execute();
  }
  await transaction.deleteFrom('users').where('id', '=', userId).execute();
  // Teams and events have shown them athletes of others, too.
  await noteViewers(
    turn,
    items.map(({ type, id }) => rootScope(type, id)),
  );
}

/** By athlete who stays: the new owner. */
async function chooseHeirs(
  transaction: Transaction<Tables>,
  userId: string,
  transfers: readonly OwnershipTransfer[],
): Promise<Map<string, string>> {
  const athletes = await readHeirs(transaction, userId);
  const heirs = new Map<string, string>();
  for (const { athlete_id, new_owner_id } of transfers) {
    const athlete = athletes.find(({ id }) => id === athlete_id);
    const isOffered = athlete?.shared_with.some(({ user_id }) => user_id === new_owner_id);
    if (!isOffered || athlete?.new_owner) {
      throw new Refusal(422, chooseAgain, { errors: { ownership_transfers: [chooseAgain] } });
    }
    heirs.set(athlete_id, new_owner_id);
  }
  for (const { id, new_owner } of athletes) if (new_owner) heirs.set(id, new_owner.user_id);
  return heirs;
}

async function handOverAthletes(
  { transaction, clock, session }: Turn,
  heirs: ReadonlyMap<string, string>,
): Promise<void> {
  if (heirs.size === 0) return;
  const records = new ChangeSet(transaction, clock, session.deviceId);
  await records.load(heirs.keys());
  for (const [id, heir] of heirs) await handOver(transaction, records, id, heir);
  const carried = await carriedBy(transaction, session.userId, [...heirs.keys()]);
  await records.load(carried.keys());
  for (const [id, athleteId] of carried) {
    records.sendAgain({ ...records.find('equipment', id)!, owner_id: heirs.get(athleteId)! });
  }
  await records.save();
}

/** By item of the user's equipment the athlete who got it last: a rifle stays with its rounds and services. */
async function carriedBy(
  transaction: Transaction<Tables>,
  userId: string,
  athleteIds: readonly string[],
): Promise<Map<string, string>> {
  const rows = await transaction
    .selectFrom('records as place')
    .innerJoin('records as item', (join) =>
      join.onRef('item.id', '=', 'place.parent_id').on('item.type', '=', 'equipment'),
    )
    .select(['item.id', 'place.athlete_id'])
    .where('item.owner_id', '=', userId)
    .where('item.deleted_at', 'is', null)
    .where('place.type', '=', 'athlete_equipment')
    .where('place.athlete_id', 'in', athleteIds)
    .where('place.deleted_at', 'is', null)
    .orderBy('place.revision')
    .execute();
  return new Map(rows.map(({ id, athlete_id }) => [id, athlete_id!]));
}

/** Shooting sessions of athletes who stay go on without the user's events. */
async function detachFromEvents({ transaction, clock, session }: Turn): Promise<void> {
  const events = await transaction
    .selectFrom('records as event')
    .innerJoin('records as shooting', 'shooting.second_parent_id', 'event.id')
    .select('event.id')
    .distinct()
    .where('event.owner_id', '=', session.userId)
    .where('event.type', '=', 'event')
    .where('event.deleted_at', '=', clock.time)
    .where('shooting.type', '=', 'shooting_session')
    .where('shooting.deleted_at', 'is', null)
    .execute();
  for (const { id } of events) {
    // One after the other: together, the shootings of years may be more than a change has room for.
    limitChange(transaction);
    const records = new ChangeSet(transaction, clock, session.deviceId);
    await records.load([id]);
    await records.bury(records.find('event', id)!);
    await records.save();
  }
}
