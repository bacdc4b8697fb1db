import type { Database } from '../database/openDatabase';

/** Whether the user has restricted one of these purposes, or objected to it. */
export async function hasLimit(
  database: Database,
  userId: string,
  ...purposes: readonly string[]
): Promise<boolean> {
  const limit = await database
    .selectFrom('processing_limits')
    .select('since')
    .where('user_id', '=', userId)
    .where('purpose', 'in', purposes)
    .executeTakeFirst();
  return limit !== undefined;
}
