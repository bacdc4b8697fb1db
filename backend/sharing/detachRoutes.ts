import { z } from 'zod';
import type { Database } from '../database/openDatabase';
import { notFound, Refusal } from '../http/refusal';
import type { Api } from '../http/validation';
import { rootScope } from '../sync/access';
import { changeAsUser } from '../sync/changeAsUser';
import { noteViewers, noteViews } from '../sync/readAsUser';
import { sharedItems } from './sharedItem';

const ofItem = z.object({ id: z.string().min(1).max(100) });

/** Whoever something was shared with gives it back. */
export function addDetaching(api: Api, database: Database): void {
  for (const [type, address] of Object.entries(sharedItems)) {
    api.delete(`/${address}/:id/detach`, { schema: { params: ofItem } }, async (request, reply) => {
      await changeAsUser(database, request, async (turn) => {
        const { userId } = turn.session;
        const { numDeletedRows } = await turn.transaction
          .deleteFrom('shares')
          .where('item_type', '=', type)
          .where('item_id', '=', request.params.id)
          .where('user_id', '=', userId)
          .executeTakeFirst();
        if (numDeletedRows === 0n) throw new Refusal(404, notFound);
        await noteViews(turn, userId);
        await noteViewers(turn, [rootScope(type, request.params.id)]);
      });
      return reply.status(204).send();
    });
  }
}
