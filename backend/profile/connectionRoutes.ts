import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import type { DiscoveredAthlete } from '@/features/sharing/model/athleteConnection';
import { requireSession } from '../accounts/sessions';
import { findUser, preferencesOf } from '../accounts/users';
import type { Database } from '../database/openDatabase';
import { notFound, Refusal } from '../http/refusal';
import type { Api } from '../http/validation';
import { changeAsUser } from '../sync/changeAsUser';
import { emailLookup } from '../sync/placement';
import { fullName, readConnections } from '../sync/readConnections';

const connectionRequest = z.object({ athlete_id: z.string().min(1).max(100) });

/** The athlete's side: whoever a coach keeps a profile of can ask to be connected with it. */
export function addConnections(api: Api, database: Database): void {
  api.get('/my-connections', async (request) => {
    const { userId } = await requireSession(database, request);
    return { data: await readConnections(database, userId) };
  });

  api.get('/my-connections/discover', async (request) => {
    const { userId } = await requireSession(database, request);
    return { data: await findOfferedProfiles(database, userId) };
  });

  api.post('/my-connections/request', { schema: { body: connectionRequest } }, async (request) => {
    const { athlete_id } = request.body;
    return changeAsUser(database, request, async ({ transaction, session: { userId } }) => {
      const offered = await findOfferedProfiles(transaction, userId);
      if (offered.some(({ id }) => id === athlete_id)) {
        const connection = { id: randomUUID(), athlete_id, user_id: userId };
        await transaction
          .insertInto('connections')
          .values({ ...connection, status: 'pending', initiated_by: 'athlete' })
          .execute();
      }
      // There already when the first answer was lost.
      const connections = await readConnections(transaction, userId);
      const data = connections.find((connection) => connection.athlete_id === athlete_id);
      if (!data) throw new Refusal(404, notFound);
      return { data };
    });
  });
}

/** Athletes whom coaches keep under the user's e-mail address, which the user has confirmed. */
async function findOfferedProfiles(
  database: Database,
  userId: string,
): Promise<DiscoveredAthlete[]> {
  const user = await findUser(database, userId);
  if (!preferencesOf(user).email_verified) return [];
  const rows = await database
    .selectFrom('records')
    .innerJoin('users', 'users.id', 'records.owner_id')
    .select(['records.id', 'records.data', 'users.name as coach_name'])
    .where('records.type', '=', 'athlete')
    .where('records.lookup', '=', emailLookup(user.email))
    .where('records.deleted_at', 'is', null)
    .where('records.owner_id', '!=', userId)
    // A profile has one connection at most.
    .where(({ not, exists, selectFrom }) =>
      not(exists(selectFrom('connections').select('id').whereRef('athlete_id', '=', 'records.id'))),
    )
    .execute();
  return rows.map(({ id, data, coach_name }) => {
    const { firstname = null, lastname = null } = JSON.parse(data);
    return { id, firstname, lastname, full_name: fullName({ firstname, lastname }), coach_name };
  });
}
