import { randomUUID } from 'node:crypto';
import type { SharePermission } from '@/shared/records';
import type { Turn } from '../sync/changeAsUser';
import { findItemToShare, findShare, type SharedItem } from './sharedItem';

type Place = Pick<Turn, 'transaction'>;
type ItemKey = Pick<SharedItem, 'type' | 'id'>;

/** Gives the permission that the account had before. */
export async function grant(
  { transaction }: Place,
  { type, id }: ItemKey,
  userId: string,
  permission: SharePermission,
): Promise<SharePermission | null> {
  const before = await findShare({ transaction, userId }, type, id);
  if (!before) {
    const share = { id: randomUUID(), item_type: type, item_id: id, user_id: userId, permission };
    await transaction.insertInto('shares').values(share).execute();
  } else if (before.permission !== permission) {
    await transaction
      .updateTable('shares')
      .set({ permission })
      .where('id', '=', before.id)
      .execute();
  }
  return (before?.permission as SharePermission | undefined) ?? null;
}

/** What a code or an invitation gives takes nothing away that the account has already. */
export async function grantAtLeast(
  place: Place,
  item: ItemKey,
  userId: string,
  permission: SharePermission,
): Promise<SharePermission> {
  const before = await grant(place, item, userId, permission);
  if (before !== 'edit') return permission;
  await grant(place, item, userId, before);
  return before;
}

/** Whoever was invited to an address has proved that it is theirs. */
export async function acceptInvitations(
  place: Place,
  { id: userId, email }: { id: string; email: string },
): Promise<void> {
  const invitations = await place.transaction
    .deleteFrom('pending_shares')
    .where('email', '=', email)
    .returningAll()
    .execute();
  const now = new Date().toISOString();
  for (const { item_type, item_id, permission, user_id, expires_at } of invitations) {
    if (expires_at <= now) continue;
    const asked = { ...place, userId: user_id };
    const item = await findItemToShare(asked, item_type, item_id);
    if (!item || item.ownerId === userId) continue;
    await grantAtLeast(place, item, userId, permission as SharePermission);
  }
}
