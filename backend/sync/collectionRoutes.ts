import { Readable } from 'node:stream';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { requireSession } from '../accounts/sessions';
import { findUser } from '../accounts/users';
import type { Database } from '../database/openDatabase';
import type { Api } from '../http/validation';
import { type AnswerPart, piecesOf } from './answerPieces';
import { ChangeCollector } from './collectChanges';
import { readAsUser } from './readAsUser';

/** Single lists, for screens that want one without a whole synchronisation. */
export function addCollectionRoutes(api: Api, database: Database): void {
  const answerList = (type: string) => async (request: FastifyRequest, reply: FastifyReply) => {
    const { userId } = await requireSession(database, request);
    const list = await readAsUser(database, userId, async (sight) => {
      const { my_athlete_id } = await findUser(sight.transaction, userId);
      return new ChangeCollector(sight, null, my_athlete_id).list(type);
    });
    return reply
      .type('application/json')
      .send(Readable.from(piecesOf(database, userId, answered(list))));
  };
  api.get('/athletes', answerList('athlete'));
  api.get('/shooting-sessions', answerList('shooting_session'));
  api.get('/equipment', answerList('equipment'));
}

function* answered(list: Iterable<AnswerPart>): Generator<AnswerPart> {
  yield '{"data":[';
  yield* list;
  yield ']}';
}
