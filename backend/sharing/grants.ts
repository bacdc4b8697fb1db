import { randomUUID } from 'node:crypto';
import type { SharePermission } from '@/shared/records';
import type { Turn } from '../sync/changeAsUser';
import { ChangeSet } from '../sync/changeSet';
import { membersOf } from '../sync/membersOf';
import { findItemToShare, findShare, type SharedItem } from './sharedItem';

type Place = Pick<Turn, 'transaction' | 'clock'>;
type ItemKey = Pick<SharedItem, 'type' | 'id'>;

/** Gives the permission that the account had before. */
export async function grant(
  place: Place,
  { type, id }: ItemKey,
  userId: string,
  permission: SharePermission,
): Promise<SharePermission | null> {
  const { transaction } = place;
  const before = await findShare({ transaction, userId }, type, id);
  if (!before) {
    if (type === 'team') await removeLeftMembers(place, id, userId);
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

/**
 * Whoever leaves a team takes along the athletes whom they had put into it. Nobody asks them before it is shared with
 * them again: that must not bring the athletes back.
 */
async function removeLeftMembers(
  { transaction, clock }: Place,
  teamId: string,
  userId: string,
): Promise<void> {
  const entered = await transaction
    .selectFrom('records')
    .select(['id', 'athlete_id'])
    .where('type', '=', 'athlete_team')
    .where('parent_id', '=', teamId)
    .where('owner_id', '=', userId)
    .where('deleted_at', 'is', null)
    .execute();
  if (entered.length === 0) return;
  const members = await membersOf(transaction, 'team', [teamId]);
  const present = new Set(members.map(({ athlete_id }) => athlete_id));
  const left = entered.filter(({ athlete_id }) => !present.has(athlete_id));
  const records = new ChangeSet(transaction, clock, '');
  await records.load(left.map(({ id }) => id));
  await records.bury(...left.map(({ id }) => records.find('athlete_team', id)!));
  await records.save();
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
