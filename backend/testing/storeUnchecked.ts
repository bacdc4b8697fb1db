import type { Server } from '../createServer';

/** As it may lie in the database since before the server looked at the fields. */
export async function storeUnchecked(
  { database }: Server,
  record: Record<string, unknown> & { id: string },
): Promise<void> {
  await database
    .updateTable('records')
    .set({ data: JSON.stringify(record), day: null })
    .where('id', '=', record.id)
    .execute();
}
