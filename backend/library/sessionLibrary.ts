import { z } from 'zod';
import { type LibrarySession, libraryLimit } from '@/features/plans/model/librarySession';
import { ALL_SESSION_TYPES } from '@/features/plans/model/plannedSessionType';
import { requireSession } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import { notFound, Refusal } from '../http/refusal';
import { type Api, tooManyKept } from '../http/validation';
import { changeAsUser } from '../sync/changeAsUser';

const librarySession = z.object({
  id: z.string().min(1).max(100),
  session_type: z.enum(ALL_SESSION_TYPES),
  title: z.string().trim().min(1).max(200),
  duration_minutes: z.number().nullable().default(null),
  intensity: z.number().nullable().default(null),
});

/** Planned sessions that a coach keeps for other plans, one for each type and title. */
export function addSessionLibrary(api: Api, database: Database): void {
  api.get('/session-library', async (request) => {
    const { userId } = await requireSession(database, request);
    const rows = await database
      .selectFrom('library_sessions')
      .select('data')
      .where('user_id', '=', userId)
      .execute();
    const newestFirst = (a: LibrarySession, b: LibrarySession) =>
      a.created_at! < b.created_at! ? 1 : -1;
    return { data: rows.map(({ data }): LibrarySession => JSON.parse(data)).sort(newestFirst) };
  });

  api.post('/session-library', { schema: { body: librarySession } }, async (request) => {
    const title_key = `${request.body.session_type} ${request.body.title.toLowerCase()}`;
    // In turn: of two at once PostgreSQL would refuse the second one's title.
    return changeAsUser(database, request, async ({ transaction, session: { userId } }) => {
      const mine = transaction
        .selectFrom('library_sessions')
        .select(['id', 'data'])
        .where('user_id', '=', userId);
      const same = await mine.where('title_key', '=', title_key).executeTakeFirst();
      const known = same ?? (await mine.where('id', '=', request.body.id).executeTakeFirst());
      if (!known) await requireRoom(transaction, userId);
      const item: LibrarySession = {
        ...request.body,
        id: known?.id ?? request.body.id,
        created_at: known ? JSON.parse(known.data).created_at : new Date().toISOString(),
      };
      const data = JSON.stringify(item);
      if (item.id !== request.body.id) await remove(transaction, userId, request.body.id);
      await transaction
        .insertInto('library_sessions')
        .values({ user_id: userId, id: item.id, title_key, data })
        .onConflict((conflict) =>
          conflict.columns(['user_id', 'id']).doUpdateSet({ title_key, data }),
        )
        .execute();
      return { data: item };
    });
  });

  api.delete('/session-library/:id', async (request, reply) => {
    const { userId } = await requireSession(database, request);
    const { id } = request.params as { id: string };
    if (!(await remove(database, userId, id))) throw new Refusal(404, notFound);
    return reply.status(204).send();
  });
}

async function requireRoom(database: Database, userId: string): Promise<void> {
  const { count } = await database
    .selectFrom('library_sessions')
    .select(({ fn }) => fn.countAll<number>().as('count'))
    .where('user_id', '=', userId)
    .executeTakeFirstOrThrow();
  if (count >= libraryLimit.most) throw new Refusal(422, tooManyKept);
}

async function remove(database: Database, userId: string, id: string): Promise<boolean> {
  const { numDeletedRows } = await database
    .deleteFrom('library_sessions')
    .where('user_id', '=', userId)
    .where('id', '=', id)
    .executeTakeFirst();
  return numDeletedRows > 0n;
}
