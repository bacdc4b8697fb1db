import type { Transaction } from 'kysely';
import { readConnections } from '../connections/readConnections';
import type { Tables } from '../database/tables';
import { type Access, rootScope } from './access';

/** The user's shares and connections, each as the JSON text of one list. They always come whole. */
export async function shareLists(
  transaction: Transaction<Tables>,
  { userId, scopes }: Access,
): Promise<string[]> {
  const shares = await transaction
    .selectFrom('shares')
    .innerJoin('records', (join) =>
      join
        .onRef('records.type', '=', 'shares.item_type')
        .onRef('records.id', '=', 'shares.item_id'),
    )
    .select(['shares.id', 'shares.item_type', 'shares.item_id', 'shares.user_id', 'permission'])
    .where((row) =>
      row.or([row('records.owner_id', '=', userId), row('shares.user_id', '=', userId)]),
    )
    .execute();
  const connections = await readConnections(transaction, userId);
  const lists = ['athlete', 'event', 'team', 'equipment'].map((type) => {
    const rows = shares
      .filter(
        ({ item_type, item_id }) => item_type === type && scopes.has(rootScope(type, item_id)),
      )
      .map(({ id, item_id, user_id, permission }) => ({
        id,
        [`${type}_id`]: item_id,
        shared_with_user_id: user_id,
        permission,
      }));
    return `"${type}_shares":${JSON.stringify(rows)}`;
  });
  return [...lists, `"athlete_connections":${JSON.stringify(connections)}`];
}
