import type { DeletionPreview } from '@/features/account/model/deletionPreview';
import type { Database } from '../database/openDatabase';
import { membersOf } from '../sync/membersOf';
import { batchesOf } from '../sync/records';

interface Person {
  user_id: string;
  name: string;
  email: string;
}

/** One of the user's athletes, and who could keep them when the user leaves. */
interface LeftAthlete {
  id: string;
  firstname: string;
  lastname: string;
  is_guest: boolean;
  /** The athlete, who has an account. */
  new_owner?: Person;
  shared_with: Person[];
}

export async function readHeirs(database: Database, userId: string): Promise<LeftAthlete[]> {
  const owned = await database
    .selectFrom('records')
    .select(['id', 'data'])
    .where('owner_id', '=', userId)
    .where('type', '=', 'athlete')
    .where('deleted_at', 'is', null)
    .execute();
  const athletes = new Map<string, LeftAthlete>();
  for (const { id, data } of owned) {
    const { firstname, lastname, is_guest } = JSON.parse(data);
    athletes.set(id, {
      id,
      firstname: firstname ?? '',
      lastname: lastname ?? '',
      is_guest: is_guest === true,
      shared_with: [],
    });
  }
  for (const batch of batchesOf(athletes.keys())) {
    for (const { athlete_id, ...person } of await connectedWith(database, batch)) {
      if (person.user_id !== userId) athletes.get(athlete_id)!.new_owner = person;
    }
    const sharers = [
      ...(await sharedWith(database, 'athlete', batch)),
      ...(await sharedThroughTeams(database, batch)),
    ];
    for (const { item_id, ...person } of sharers) {
      if (person.user_id === userId) continue;
      const people = athletes.get(item_id)!.shared_with;
      if (people.every(({ user_id }) => user_id !== person.user_id)) people.push(person);
    }
  }
  return [...athletes.values()];
}

export function previewDeletion(athletes: readonly LeftAthlete[]): DeletionPreview {
  const preview: DeletionPreview = {
    auto_transfer: [],
    needs_selection: [],
    will_be_deleted: [],
    total_athletes: athletes.length,
  };
  for (const { new_owner, shared_with, is_guest, ...athlete } of athletes) {
    if (new_owner) preview.auto_transfer.push({ ...athlete, new_owner });
    else if (shared_with.length > 0) preview.needs_selection.push({ ...athlete, shared_with });
    else preview.will_be_deleted.push({ ...athlete, is_guest });
  }
  return preview;
}

function connectedWith(database: Database, athleteIds: readonly string[]) {
  return database
    .selectFrom('connections')
    .innerJoin('users', 'users.id', 'connections.user_id')
    .select(['athlete_id', 'users.id as user_id', 'name', 'users.email'])
    .where('athlete_id', 'in', athleteIds)
    .where('status', '=', 'accepted')
    .execute();
}

function sharedWith(database: Database, type: string, itemIds: readonly string[]) {
  return database
    .selectFrom('shares')
    .innerJoin('users', 'users.id', 'shares.user_id')
    .select(['item_id', 'users.id as user_id', 'name', 'email'])
    .where('item_type', '=', type)
    .where('item_id', 'in', itemIds)
    .execute();
}

/** Whoever sees an athlete in a team can go on without the user, too. */
async function sharedThroughTeams(database: Database, athleteIds: readonly string[]) {
  const memberships = await database
    .selectFrom('records')
    .select('parent_id')
    .distinct()
    .where('type', '=', 'athlete_team')
    .where('athlete_id', 'in', athleteIds)
    .where('deleted_at', 'is', null)
    .execute();
  const teamIds = memberships.map(({ parent_id }) => parent_id!);
  if (teamIds.length === 0) return [];
  const owners = await database
    .selectFrom('records')
    .innerJoin('users', 'users.id', 'records.owner_id')
    .select(['records.id as item_id', 'users.id as user_id', 'name', 'email'])
    .where('records.type', '=', 'team')
    .where('records.id', 'in', teamIds)
    .execute();
  const people = Map.groupBy(
    [...owners, ...(await sharedWith(database, 'team', teamIds))],
    ({ item_id }) => item_id,
  );
  return (await membersOf(database, 'team', teamIds))
    .filter(({ athlete_id }) => athleteIds.includes(athlete_id!))
    .flatMap(({ parent_id, athlete_id }) =>
      (people.get(parent_id!) ?? []).map((person) => ({ ...person, item_id: athlete_id! })),
    );
}
