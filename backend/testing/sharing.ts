import { randomUUID } from 'node:crypto';
import type { SharePermission } from '@/shared/records';
import type { Server } from '../createServer';

/** As if the owner had shared the item. */
export async function shareItem(
  { database }: Server,
  item_type: string,
  item_id: string,
  user: { id: string },
  permission: SharePermission = 'view',
): Promise<void> {
  await database
    .insertInto('shares')
    .values({ id: randomUUID(), item_type, item_id, user_id: user.id, permission })
    .execute();
}

/** As if coach and athlete had agreed that the profile is this user. */
export async function connectAthlete(
  { database }: Server,
  athlete_id: string,
  user: { id: string },
): Promise<void> {
  const connection = { id: randomUUID(), athlete_id, user_id: user.id };
  await database
    .insertInto('connections')
    .values({ ...connection, status: 'accepted', initiated_by: 'coach' })
    .execute();
}
