import { z } from 'zod';
import { requireSession } from '../accounts/sessions';
import type { SignInContext } from '../accounts/signInContext';
import { notFound, Refusal } from '../http/refusal';
import type { Api } from '../http/validation';
import { changeAsUser } from '../sync/changeAsUser';
import { connect, endConnection } from './changeConnection';
import { answeredToCoach, connectionOf, requireOwnAthlete } from './coachConnection';

const params = z.object({ id: z.string().min(1).max(100) });

/** The coach's side, for the owner of a profile alone. */
export function addProfileConnections(api: Api, { database, secretKey }: SignInContext): void {
  api.get('/athletes/:id/connection', { schema: { params } }, async (request) => {
    const { userId } = await requireSession(database, request);
    return database.transaction().execute(async (transaction) => {
      await requireOwnAthlete({ transaction, userId }, request.params.id);
      const row = await connectionOf(transaction, request.params.id);
      return { connection: row && answeredToCoach(row, secretKey) };
    });
  });

  api.post('/athletes/:id/connection/approve', { schema: { params } }, async (request) =>
    changeAsUser(database, request, async (turn) => {
      const { transaction, session } = turn;
      const { id } = request.params;
      await requireOwnAthlete({ transaction, userId: session.userId }, id);
      const row = await connectionOf(transaction, id);
      // Approved already when the first answer was lost.
      if (row?.initiated_by !== 'athlete') throw new Refusal(404, notFound);
      if (row.status === 'pending') await connect(turn, row, row.user_id!);
      return { data: answeredToCoach((await connectionOf(transaction, id))!, secretKey) };
    }),
  );

  const takeBack = {
    invite: 'coach',
    reject: 'athlete',
  } as const;
  for (const [action, initiator] of Object.entries(takeBack)) {
    const address = `/athletes/:id/connection/${action}`;
    api.delete(address, { schema: { params } }, async (request, reply) => {
      await changeAsUser(database, request, async (turn) => {
        const { transaction, session } = turn;
        const { id } = request.params;
        await requireOwnAthlete({ transaction, userId: session.userId }, id);
        const row = await connectionOf(transaction, id);
        if (row?.status === 'pending' && row.initiated_by === initiator) {
          await endConnection(turn, row);
        }
      });
      return reply.status(204).send();
    });
  }
}
