import { findUser } from '../accounts/users';
import type { Database } from '../database/openDatabase';
import type { Access } from './access';
import { endedStatuses, withholdingStatuses } from './heldBackAthletes';

/**
 * A query for the athletes who are the user: those that coaches connected with the account, and the marked one of
 * the user's own, unless another person is connected. A mark alone proves nothing.
 */
export function ownProfiles(database: Database, userId: string) {
  const marked = markedProfile(database, userId).where('records.owner_id', '=', userId);
  return connectedProfiles(database, userId).union(marked);
}

/** A query for the athletes of whom the user speaks as of themselves, whoever's profiles they are. */
export function profilesOfSelf(database: Database, userId: string) {
  return connectedProfiles(database, userId).union(markedProfile(database, userId));
}

const connectedProfiles = (database: Database, userId: string) =>
  database
    .selectFrom('connections')
    .select('athlete_id as id')
    .where('status', '=', 'accepted')
    .where('user_id', '=', userId);

/** Any editor can mark an athlete: whom her owner says to be is nobody else. */
const markedProfile = (database: Database, userId: string) =>
  database
    .selectFrom('users')
    .innerJoin('records', 'records.id', 'users.my_athlete_id')
    .innerJoin('users as owner', 'owner.id', 'records.owner_id')
    .select('records.id')
    .where('users.id', '=', userId)
    .where('records.type', '=', 'athlete')
    .where(({ eb, or, ref }) =>
      or([
        eb('owner.id', '=', userId),
        eb('owner.my_athlete_id', 'is', null),
        eb('owner.my_athlete_id', '!=', ref('records.id')),
      ]),
    )
    .where(({ not, exists, selectFrom }) =>
      not(
        exists(
          selectFrom('connections')
            .select('id')
            .whereRef('athlete_id', '=', 'records.id')
            .where('status', 'in', withholdingStatuses),
        ),
      ),
    );

/** A query for the profiles that the user was once connected with, and where something of theirs still lies. */
export function formerProfiles(database: Database, userId: string) {
  return database
    .selectFrom('connections')
    .select('athlete_id as id')
    .where('status', 'in', endedStatuses)
    .where('user_id', '=', userId);
}

/** Nobody is an athlete who is gone. */
export async function unmarkDeletedAthletes(database: Database): Promise<void> {
  await database
    .updateTable('users')
    .set({ my_athlete_id: null })
    .where(({ exists, selectFrom }) =>
      exists(
        selectFrom('records')
          .select('id')
          .whereRef('id', '=', 'users.my_athlete_id')
          .where('type', '=', 'athlete')
          .where('deleted_at', 'is not', null),
      ),
    )
    .execute();
}

/** Nor one whom the user no longer sees: nothing could be opened, and the mark not be removed. */
export async function unmarkUnseenAthlete(database: Database, access: Access): Promise<void> {
  const { my_athlete_id } = await findUser(database, access.userId);
  if (!my_athlete_id || access.level('athlete', my_athlete_id)) return;
  await database
    .updateTable('users')
    .set({ my_athlete_id: null })
    .where('id', '=', access.userId)
    .execute();
}
