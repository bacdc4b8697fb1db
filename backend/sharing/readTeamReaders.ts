import type { TeamReader } from '@/features/sharing/model/shares';
import { heldBackAthletes } from '../sync/heldBackAthletes';
import { membersOf } from '../sync/membersOf';
import { personsOf } from '../sync/personsOf';
import type { Sight } from '../sync/readAsUser';
import type { SharedItem } from './sharedItem';

/** Who sees an athlete only because she is in a team, each with one such team. */
export async function readTeamReaders(
  { transaction }: Pick<Sight, 'transaction'>,
  { id, ownerId }: SharedItem,
): Promise<TeamReader[]> {
  const nobody = '';
  if ((await heldBackAthletes(transaction, nobody, [id])).size > 0) return [];
  const teams = await transaction
    .selectFrom('records as link')
    .innerJoin('records as team', 'team.id', 'link.parent_id')
    .select(['team.id', 'team.owner_id', 'team.data'])
    .distinct()
    .where('team.type', '=', 'team')
    .where('link.type', '=', 'athlete_team')
    .where('link.athlete_id', '=', id)
    .where('link.deleted_at', 'is', null)
    .execute();
  const teamIds = teams.map((team) => team.id);
  const members = await membersOf(transaction, 'team', teamIds);
  const leading = teams.filter((team) =>
    members.some(({ parent_id, athlete_id }) => parent_id === team.id && athlete_id === id),
  );
  const shares = await transaction
    .selectFrom('shares')
    .select(['item_type', 'item_id', 'user_id', 'permission'])
    .where('item_id', 'in', [id, ...teamIds])
    .where('item_type', 'in', ['athlete', 'team'])
    .execute();
  const known = new Set([
    ownerId,
    ...(await personsOf(transaction, [id])).map(({ userId }) => userId),
    // Another athlete may have the id of one of the teams.
    ...shares.flatMap(({ item_type, item_id, user_id }) =>
      item_type === 'athlete' && item_id === id ? user_id : [],
    ),
  ]);
  const readers = new Map<string, Omit<TeamReader, 'name'>>();
  for (const { id: teamId, owner_id, data } of leading) {
    const ofTeam = shares.filter(
      ({ item_type, item_id }) => item_type === 'team' && item_id === teamId,
    );
    for (const { user_id, permission } of [{ user_id: owner_id, permission: 'edit' }, ...ofTeam]) {
      if (known.has(user_id) || readers.get(user_id)?.permission === 'edit') continue;
      const team_name = String(JSON.parse(data).name ?? '');
      readers.set(user_id, {
        user_id,
        team_name,
        permission: permission as TeamReader['permission'],
      });
    }
  }
  if (readers.size === 0) return [];
  const users = await transaction
    .selectFrom('users')
    .select(['id', 'name'])
    .where('id', 'in', [...readers.keys()])
    .orderBy('name')
    .execute();
  return users.map((user) => ({ ...readers.get(user.id)!, name: user.name }));
}
