import type { FastifyReply, FastifyRequest } from 'fastify';
import type { DiscoveredAthlete } from '@/features/sharing/model/athleteConnection';
import { requireSession } from '../accounts/sessions';
import { findUser, preferencesOf } from '../accounts/users';
import type { Database } from '../database/openDatabase';
import type { Api } from '../http/validation';
import { ChangeCollector } from './collectChanges';
import { emailLookup } from './placement';
import { readAsUser, type Sight } from './readAsUser';

/** Single lists, for screens that want one without a whole synchronisation. */
export function addCollectionRoutes(api: Api, database: Database): void {
  const answerList = (type: string) => async (request: FastifyRequest, reply: FastifyReply) => {
    const { userId } = await requireSession(database, request);
    const list = await readAsUser(database, userId, async (sight) => {
      const { my_athlete_id } = await findUser(sight.transaction, userId);
      return new ChangeCollector(sight, null, my_athlete_id).list(type);
    });
    return reply.type('application/json').send(`{"data":${list}}`);
  };
  api.get('/athletes', answerList('athlete'));
  api.get('/shooting-sessions', answerList('shooting_session'));
  api.get('/equipment', answerList('equipment'));

  api.get('/my-connections', async (request) => {
    const { userId } = await requireSession(database, request);
    const data = await database
      .selectFrom('connections')
      .selectAll()
      .where('user_id', '=', userId)
      .execute();
    return { data };
  });

  api.get('/my-connections/discover', async (request) => {
    const { userId } = await requireSession(database, request);
    return { data: await readAsUser(database, userId, findOwnProfiles) };
  });
}

/** Athletes whom coaches keep under the user's e-mail address, which the user has confirmed. */
async function findOwnProfiles({ transaction, access }: Sight): Promise<DiscoveredAthlete[]> {
  const user = await findUser(transaction, access.userId);
  if (!preferencesOf(user).email_verified) return [];
  const rows = await transaction
    .selectFrom('records')
    .innerJoin('users', 'users.id', 'records.owner_id')
    .select(['records.id', 'records.data', 'users.name'])
    .where('records.type', '=', 'athlete')
    .where('records.lookup', '=', emailLookup(user.email))
    .where('records.deleted_at', 'is', null)
    .where('records.owner_id', '!=', access.userId)
    .execute();
  return rows
    .filter(({ id }) => access.level('athlete', id) !== 'self')
    .map(({ id, data, name }) => {
      const { firstname = null, lastname = null } = JSON.parse(data);
      return { id, firstname, lastname, coach_name: name };
    });
}
