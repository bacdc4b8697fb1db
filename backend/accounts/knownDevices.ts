import type { FastifyRequest } from 'fastify';
import type { Database } from '../database/openDatabase';

const YEAR_MS = 365 * 24 * 3_600_000;

/** What the device says of itself; the app keeps one for each installation. */
export const deviceIdOf = ({ headers }: FastifyRequest): string | undefined =>
  headers['x-device-id']?.toString().slice(0, 200) || undefined;

export async function noteDevice(
  database: Database,
  user_id: string,
  device_id: string,
): Promise<void> {
  const now = Date.now();
  const signed_in_at = new Date(now).toISOString();
  await database
    .deleteFrom('known_devices')
    .where('user_id', '=', user_id)
    .where('signed_in_at', '<', new Date(now - YEAR_MS).toISOString())
    .execute();
  await database
    .insertInto('known_devices')
    .values({ user_id, device_id, signed_in_at })
    .onConflict((conflict) =>
      conflict.columns(['user_id', 'device_id']).doUpdateSet({ signed_in_at }),
    )
    .execute();
}

export async function isKnownToOthers(
  database: Database,
  userId: string,
  deviceId: string,
): Promise<boolean> {
  const other = await database
    .selectFrom('known_devices')
    .select('user_id')
    .where('device_id', '=', deviceId)
    .where('user_id', '!=', userId)
    .executeTakeFirst();
  return other !== undefined;
}

/** Nobody but the account's owner knows the id of a device that has signed in to it. */
export async function isKnownDevice(
  database: Database,
  email: string,
  deviceId: string | undefined,
): Promise<boolean> {
  if (!deviceId) return false;
  const known = await database
    .selectFrom('known_devices')
    .innerJoin('users', 'users.id', 'known_devices.user_id')
    .select('device_id')
    .where('users.email', '=', email)
    .where('device_id', '=', deviceId)
    .executeTakeFirst();
  return known !== undefined;
}
