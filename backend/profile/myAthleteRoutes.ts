import { randomUUID } from 'node:crypto';
import type { Transaction } from 'kysely';
import type { Session } from '../accounts/sessions';
import { changePreferences, findUser, preferencesOf } from '../accounts/users';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import { notFound, Refusal, type Texts } from '../http/refusal';
import type { Api } from '../http/validation';
import { hasShareToEdit } from '../sharing/sharedItem';
import { changeAsUser } from '../sync/changeAsUser';
import { ChangeSet } from '../sync/changeSet';
import type { Clock } from '../sync/clock';
import { loadAccess } from '../sync/loadAccess';
import { profilesOfSelf } from '../sync/ownProfiles';

const notYours: Texts = {
  en: 'Only an athlete whom you own or may edit can stand for you.',
  cs: 'Jako sebe můžete označit jen sportovce, kterého vlastníte nebo smíte upravovat.',
  de: 'Als sich selbst können Sie nur Athleten markieren, die Ihnen gehören oder die Sie bearbeiten dürfen.',
  pl: 'Jako siebie możesz oznaczyć tylko zawodnika, który należy do Ciebie lub którego możesz edytować.',
  fr: 'Vous ne pouvez vous identifier qu’à un athlète qui vous appartient ou que vous pouvez modifier.',
};

/** Which athlete stands for the user. */
export function addMyAthlete(api: Api, database: Database): void {
  api.put('/athletes/:id/set-my-athlete', async (request, reply) => {
    const { id } = request.params as { id: string };
    await changeAsUser(database, request, async ({ transaction, clock, session }) => {
      const athlete = await transaction
        .selectFrom('records')
        .select('id')
        .where('type', '=', 'athlete')
        .where('id', '=', id)
        .where('deleted_at', 'is', null)
        .executeTakeFirst();
      if (!athlete) throw new Refusal(404, notFound);
      if (!(await mayBeMarked(transaction, session, id))) throw new Refusal(403, notYours);
      await setMyAthlete(transaction, clock, session, id);
    });
    return reply.status(204).send();
  });

  api.delete('/user/my-athlete', async (request, reply) => {
    await changeAsUser(database, request, ({ transaction, clock, session }) =>
      setMyAthlete(transaction, clock, session, null),
    );
    return reply.status(204).send();
  });
}

/** A team's right to edit is not enough. */
async function mayBeMarked(
  transaction: Transaction<Tables>,
  { userId }: Session,
  athleteId: string,
): Promise<boolean> {
  const access = await loadAccess(transaction, userId);
  const level = access.level('athlete', athleteId);
  if (level === 'own' || level === 'coach') return true;
  return access.canEdit('athlete', athleteId) && hasShareToEdit({ transaction, userId }, athleteId);
}

export async function setMyAthlete(
  transaction: Transaction<Tables>,
  clock: Clock,
  { userId, deviceId }: Session,
  my_athlete_id: string | null,
): Promise<void> {
  const user = await findUser(transaction, userId);
  const before = user.my_athlete_id;
  if (before === my_athlete_id) return;
  await transaction.updateTable('users').set({ my_athlete_id }).where('id', '=', userId).execute();
  // After a delete the next one is another one.
  if (my_athlete_id && preferencesOf(user).next_profile_id === my_athlete_id) {
    await changePreferences(transaction, userId, { next_profile_id: randomUUID() });
  }
  // Both look different now on the user's other devices.
  if (my_athlete_id) await claimOwnRecords(transaction, userId, my_athlete_id);
  const records = new ChangeSet(transaction, clock, deviceId);
  await records.load([before, my_athlete_id].flatMap((id) => id ?? []));
  for (const id of [before, my_athlete_id]) {
    const athlete = records.find('athlete', id);
    if (athlete) records.sendAgain(athlete);
  }
  await records.save();
}

/**
 * What the user recorded there before, as without a network, tells of themselves, too. Coaches may have marked one of
 * their athletes by mistake: of them only what comes from now on does.
 */
async function claimOwnRecords(
  transaction: Transaction<Tables>,
  userId: string,
  athleteId: string,
): Promise<void> {
  const other = await transaction
    .selectFrom('records')
    .select('id')
    .where('type', '=', 'athlete')
    .where('owner_id', '=', userId)
    .where('id', '!=', athleteId)
    .executeTakeFirst();
  if (other) return;
  const own = profilesOfSelf(transaction, userId);
  await transaction
    .updateTable('records')
    .set({ person_id: userId })
    .where('owner_id', '=', userId)
    .where(({ and, eb, or }) =>
      or([eb('athlete_id', 'in', own), and([eb('type', '=', 'athlete'), eb('id', 'in', own)])]),
    )
    .execute();
}
