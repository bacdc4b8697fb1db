import type { Transaction } from 'kysely';
import { findUser } from '../accounts/users';
import { asRegular, isGuest } from '../athletes/promoteGuest';
import { eraseWeight, typesUnder } from '../consents/eraseConsentedData';
import type { Tables } from '../database/tables';
import { Refusal, type Texts } from '../http/refusal';
import { setMyAthlete } from '../profile/myAthleteRoutes';
import { rootScope } from '../sync/access';
import type { Turn } from '../sync/changeAsUser';
import { ChangeSet } from '../sync/changeSet';
import { eraseRecords } from '../sync/eraseRecords';
import { endedStatuses, withholdingPurposes } from '../sync/heldBackAthletes';
import { noteViewers, noteViews } from '../sync/readAsUser';
import { leaveOwnEvents } from './leaveOwnEvents';
import { type ConnectionRow, connectionsIn } from './readConnections';

const somebodyElses: Texts = {
  en: 'This profile still keeps what another person withholds. Nobody else can be connected with it.',
  cs: 'Profil stále chrání údaje jiného člověka. Nikdo další se s ním nemůže propojit.',
  de: 'Dieses Profil schützt noch Daten einer anderen Person. Niemand sonst kann damit verbunden werden.',
  pl: 'Ten profil nadal chroni dane innej osoby. Nikt inny nie może się z nim połączyć.',
  fr: 'Ce profil protège encore les données d’une autre personne. Personne d’autre ne peut y être relié.',
};

const healthTypes = [...typesUnder('health_data'), ...typesUnder('cycle_data')];
/** What the person wrote there tells the coach the reason of an absence, and the load. */
const tellingTypes = ['athlete_availability', 'diary_entry'];

async function withholdsAll(transaction: Transaction<Tables>, personId: string): Promise<boolean> {
  const limit = await transaction
    .selectFrom('processing_limits')
    .select('since')
    .where('user_id', '=', personId)
    .where('purpose', 'in', withholdingPurposes)
    .executeTakeFirst();
  return limit !== undefined;
}

async function hasWritten(
  transaction: Transaction<Tables>,
  athleteId: string,
  personId: string,
): Promise<boolean> {
  const written = await transaction
    .selectFrom('records')
    .select('id')
    .where('athlete_id', '=', athleteId)
    .where('owner_id', '=', personId)
    .where('deleted_at', 'is', null)
    .executeTakeFirst();
  return written !== undefined;
}

/** Whether the coach would see more of the person than now if nothing reminded of the connection. */
async function withholds(
  transaction: Transaction<Tables>,
  athleteId: string,
  personId: string,
): Promise<boolean> {
  const { owner_id } = await transaction
    .selectFrom('records')
    .select('owner_id')
    .where('type', '=', 'athlete')
    .where('id', '=', athleteId)
    .executeTakeFirstOrThrow();
  const withheld = transaction
    .selectFrom('records')
    .select('id')
    .where('athlete_id', '=', athleteId)
    .where('deleted_at', 'is', null)
    .where(({ and, eb, or }) =>
      or([
        and([eb('type', 'in', tellingTypes), eb('owner_id', '=', personId)]),
        and([eb('type', 'in', healthTypes), eb('owner_id', '!=', owner_id)]),
      ]),
    );
  return (await withheld.executeTakeFirst()) !== undefined;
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
  const isAll = former.status === 'withheld' || (await withholdsAll(transaction, former.user_id!));
  if (isAll || (await withholds(transaction, athleteId, former.user_id!))) {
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
  const { my_athlete_id } = await transaction
    .selectFrom('users')
    .select('my_athlete_id')
    .where('id', '=', userId)
    .executeTakeFirstOrThrow();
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
 * half of the athlete's shots would go where no coach sees them.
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
  if (archived_at && (await records.childrenOf([profile])).length > 0) return;
  records.put({ ...profile, data: { ...profile.data, archived_at } });
  await records.save();
}

async function endSharing({ transaction, clock, session }: Turn, athleteId: string): Promise<void> {
  const records = new ChangeSet(transaction, clock, session.deviceId);
  await records.load([athleteId]);
  const athlete = records.find('athlete', athleteId)!;
  records.sendAgain({ ...athlete, data: { ...athlete.data, health_sharing_settings: null } });
  const settings = records.find('cycle_settings', athleteId);
  if (settings?.data.share_phases_with_coach) {
    records.put({ ...settings, data: { ...settings.data, share_phases_with_coach: false } });
  }
  await records.save();
}

/** Either side ends it. The athlete's health data are hidden from then on, also those that were shared. */
export async function endConnection(turn: Turn, row: ConnectionRow): Promise<void> {
  const { transaction, clock, session } = turn;
  const { id, athlete_id, user_id: userId, status } = row;
  if (status === 'accepted') {
    await endSharing(turn, athlete_id);
    await leaveOwnEvents(turn, athlete_id, userId!);
    // Without a connection nothing would hide her weight from the coach, nor lead to what is left of her records.
    await eraseWeight(transaction, clock, [athlete_id]);
    await eraseRecords(transaction, clock, ({ and, eb }) =>
      and([
        eb('athlete_id', '=', athlete_id),
        eb('owner_id', '=', userId),
        eb('type', 'in', healthTypes),
        eb('deleted_at', 'is not', null),
      ]),
    );
  }
  const wasAccepted = status === 'accepted';
  // Once she ends the restriction, for another coach perhaps, this one must not get what she wrote meanwhile.
  const isAll = wasAccepted && (await withholdsAll(transaction, userId!));
  if (isAll || (wasAccepted && (await withholds(transaction, athlete_id, userId!)))) {
    const nothing = { email: null, token: null, token_hash: null, expires_at: null };
    // Nobody else sees the profile while it is withheld: not for good where nothing of hers lies in it.
    const isLasting = isAll && (await hasWritten(transaction, athlete_id, userId!));
    await transaction
      .updateTable('connections')
      .set({ status: isLasting ? 'withheld' : 'ended', ...nothing })
      .where('id', '=', id)
      .execute();
  } else await transaction.deleteFrom('connections').where('id', '=', id).execute();
  if (!wasAccepted) return;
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
