import type { PushContext } from './kinds/kindRules';
import type { StoredRecord } from './records';

/** The user has deleted what somebody else shares with them: it stays, and leaves them. */
export async function endShare(push: PushContext, { type, id, scope }: StoredRecord) {
  push.access.scopes.delete(scope);
  await push.transaction
    .deleteFrom('shares')
    .where('item_type', '=', type)
    .where('item_id', '=', id)
    .where('user_id', '=', push.session.userId)
    .execute();
  if (type === 'equipment') await handBack(push, id);
}

/** Athletes read what they carry, and so would keep it without a share, too. */
async function handBack(
  { transaction, access, records }: PushContext,
  equipmentId: string,
): Promise<void> {
  const links = await transaction
    .selectFrom('records')
    .select(['id', 'athlete_id'])
    .where('type', '=', 'athlete_equipment')
    .where('parent_id', '=', equipmentId)
    .where('deleted_at', 'is', null)
    .execute();
  const own = links.filter(({ athlete_id }) => access.level('athlete', athlete_id) === 'self');
  await records.load(own.map(({ id }) => id));
  await records.bury(...own.map(({ id }) => records.find('athlete_equipment', id)!));
}
