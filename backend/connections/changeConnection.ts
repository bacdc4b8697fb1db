import type { Transaction } from 'kysely';
import { findUser } from '../accounts/users';
import { asRegular, isGuest } from '../athletes/promoteGuest';
import type { Tables } from '../database/tables';
import { Refusal, type Texts } from '../http/refusal';
import { endSharing, leaveProfiles } from '../profile/leaveProfiles';
import { setMyAthlete } from '../profile/myAthleteRoutes';
import { rootScope } from '../sync/access';
import type { Turn } from '../sync/changeAsUser';
import { ChangeSet } from '../sync/changeSet';
import { hasLimit } from '../sync/hasLimit';
import { endedStatuses, withholdingPurposes } from '../sync/heldBackAthletes';
import { noteViewers, noteViews } from '../sync/readAsUser';
import { healthTypes } from '../sync/recordKinds';
import { leaveOwnEvents } from './leaveOwnEvents';
import { type ConnectionRow, connectionsIn } from './readConnections';

const somebodyElses: Texts = {
  en: 'This profile still keeps what another person withholds. Nobody else can be connected with it.',
  cs: 'Profil stále chrání údaje jiného člověka. Nikdo další se s ním nemůže propojit.',
  de: 'Dieses Profil schützt noch Daten einer anderen Person. Niemand sonst kann damit verbunden werden.',
  pl: 'Ten profil nadal chroni dane innej osoby. Nikt inny nie może się z nim połączyć.',
  fr: 'Ce profil protège encore les données d’une autre personne. Personne d’autre ne peut y être relié.',
};

/** What the person wrote there tells the coach the reason of an absence, and the load. */
const tellingTypes = ['athlete_availability', 'diary_entry'];

/** What becomes of a connection: it stays where the coach would see more of the person without it than now. */
async function findEndedStatus(
  transaction: Transaction<Tables>,
  athleteId: string,
  personId: string,
): Promise<string | null> {
  const records = await transaction
    .selectFrom('records')
    .innerJoin('records as athlete', 'athlete.id', 'records.athlete_id')
    .select(['records.type', 'records.owner_id', 'athlete.owner_id as coach_id'])
    .distinct()
    .where('athlete.type', '=', 'athlete')
    .where('records.athlete_id', '=', athleteId)
    .where('records.deleted_at', 'is', null)
    .execute();
  if (await hasLimit(transaction, personId, ...withholdingPurposes)) {
    // Once she ends the restriction, for another coach perhaps, this one must not get what she wrote meanwhile. Where
    // she wrote nothing, his assistants see the profile again.
    return records.some(({ owner_id }) => owner_id === personId) ? 'withheld' : 'ended';
  }
  const isHidden = records.some(({ type, owner_id, coach_id }) =>
    healthTypes.includes(type)
      ? owner_id !== coach_id
      : owner_id === personId && tellingTypes.includes(type),
  );
  return isHidden ? 'ended' : null;
}

/** Refuses a profile that still withholds what is another person's. Gives the former connection. */
export async function findFormer(
  { transaction }: Pick<Turn, 'transaction'>,
  athleteId: string,
  userId: string | null,
): Promise<{ id: string } | undefined> {
  const former = await transaction
    .selectFrom('connections')
    .select(['id', 'user_id', 'status'])
    .where('athlete_id', '=', athleteId)
    .where('status', 'in', endedStatuses)
    .executeTakeFirst();
  if (!former || former.user_id === userId) return former;
  const isWithheld = former.status === 'withheld';
  if (isWithheld || (await findEndedStatus(transaction, athleteId, former.user_id!))) {
    throw new Refusal(409, somebodyElses);
  }
  await transaction.deleteFrom('connections').where('id', '=', former.id).execute();
  return undefined;
}

/** Coach and athlete agree: the profile is this user from now on. */
export async function connect(turn: Turn, row: ConnectionRow, userId: string): Promise<void> {
  const { transaction, clock, session } = turn;
  const { id, athlete_id } = row;
  const former = await findFormer(turn, athlete_id, userId);
  if (former) await transaction.deleteFrom('connections').where('id', '=', former.id).execute();
  await transaction
    .updateTable('connections')
    .set({ status: 'accepted', user_id: userId, expires_at: null })
    .where('id', '=', id)
    .execute();
  await endGuesthood(turn, athlete_id);
  // What the coach had set is not the athlete's leave.
  await endSharing(turn, athlete_id);
  const { my_athlete_id } = await findUser(transaction, userId);
  if (my_athlete_id) await archiveOwn(turn, userId, clock.time);
  else await setMyAthlete(transaction, clock, { ...session, userId }, athlete_id);
}

/** Whoever sees the event would read all that the athlete writes from now on. */
async function endGuesthood(turn: Turn, athleteId: string): Promise<void> {
  const { transaction, clock, session } = turn;
  const records = new ChangeSet(transaction, clock, session.deviceId);
  await records.load([athleteId]);
  const athlete = records.find('athlete', athleteId)!;
  if (!isGuest(athlete)) return;
  records.sendAgain(asRegular(athlete, clock.time));
  await records.save();
  await noteViewers(turn, [rootScope('athlete', athleteId)]);
}

/**
 * The set-up has everybody make a profile. While it is empty it only stands beside the coach's, under the same name:
 * half of the athlete's shots would go where no coach sees them. What a device has yet to send there brings it back.
 */
async function archiveOwn(
  { transaction, clock, session }: Turn,
  userId: string,
  archived_at: string | null,
): Promise<void> {
  const { my_athlete_id } = await findUser(transaction, userId);
  const records = new ChangeSet(transaction, clock, session.deviceId);
  await records.load([my_athlete_id].flatMap((id) => id ?? []));
  const profile = records.find('athlete', my_athlete_id);
  if (profile?.owner_id !== userId || !archived_at === !profile.data.archived_at) return;
  if (archived_at && !(await isEmpty(transaction, profile.id))) return;
  records.put({ ...profile, data: { ...profile.data, archived_at } });
  await records.save();
}

/** Not read as a whole: there may be years in it. */
async function isEmpty(transaction: Transaction<Tables>, athleteId: string): Promise<boolean> {
  const record = await transaction
    .selectFrom('records')
    .select('id')
    .where('athlete_id', '=', athleteId)
    .where('deleted_at', 'is', null)
    .limit(1)
    .executeTakeFirst();
  return record === undefined;
}

/** Either side ends it. The athlete's health data are hidden from then on, also those that were shared. */
export async function endConnection(turn: Turn, row: ConnectionRow): Promise<void> {
  const { transaction, clock, session } = turn;
  const { id, athlete_id, user_id: userId } = row;
  const removal = transaction.deleteFrom('connections').where('id', '=', id);
  if (row.status !== 'accepted') {
    await removal.execute();
    return;
  }
  await leaveOwnEvents(turn, athlete_id, userId!);
  await leaveProfiles(turn, userId!, 'connectionEnded', { profileId: athlete_id });
  const status = await findEndedStatus(transaction, athlete_id, userId!);
  if (status) {
    const nothing = { email: null, token: null, token_hash: null, expires_at: null };
    await transaction
      .updateTable('connections')
      .set({ status, ...nothing })
      .where('id', '=', id)
      .execute();
  } else await removal.execute();
  await noteViews(turn, row.owner_id);
  const other = await connectionsIn(transaction)
    .where('connections.user_id', '=', userId)
    .where('connections.status', '=', 'accepted')
    .executeTakeFirst();
  const { my_athlete_id } = await findUser(transaction, userId!);
  if (my_athlete_id === athlete_id) {
    // Whoever has changed coaches goes on as the profile that the new one keeps.
    const next = other?.athlete_id ?? null;
    await setMyAthlete(transaction, clock, { ...session, userId: userId! }, next);
  } else if (!other) await archiveOwn(turn, userId!, null);
  await noteViews(turn, userId!);
}

/** An invitation that nobody took makes room for the next one. */
export async function forgetExpired(
  { transaction }: Pick<Turn, 'transaction'>,
  athleteId: string,
): Promise<void> {
  await transaction
    .deleteFrom('connections')
    .where('athlete_id', '=', athleteId)
    .where('status', '=', 'pending')
    .where('expires_at', '<=', new Date().toISOString())
    .execute();
}
