import { Readable } from 'node:stream';
import { z } from 'zod';
import { requireSession } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import { recordTurns } from '../http/accountTurns';
import { notFound, Refusal, requestLanguage } from '../http/refusal';
import { todayOf } from '../http/todayOf';
import type { Api } from '../http/validation';
import { piecesOf } from '../sync/answerPieces';
import { changeAsUser } from '../sync/changeAsUser';
import { readAsUser } from '../sync/readAsUser';
import { applyTemplate } from './applyTemplate';
import { readAssignments } from './assignments';
import {
  deleteTemplate,
  findTemplate,
  readTemplates,
  requireOwnTemplate,
  saveTemplate,
  sentTemplate,
} from './templates';

const id = z.string().min(1).max(100);
const params = z.object({ id });
const target = z.object({ athlete_id: id, start_date: z.iso.date() });

/** Patterns of diary days that coaches keep, and the athletes who follow them. */
export function addDiaryTemplates(api: Api, database: Database): void {
  api.get('/diary-templates', async (request, reply) => {
    const { userId } = await requireSession(database, request);
    const templates = await recordTurns.run(userId, () => readTemplates(database, userId));
    function* texts() {
      yield '{"data":[';
      for (const [place, template] of templates.entries()) {
        yield (place > 0 ? ',' : '') + JSON.stringify(template);
      }
      yield ']}';
    }
    return reply.type('application/json').send(Readable.from(piecesOf(database, userId, texts())));
  });

  api.post('/diary-templates', { schema: { body: sentTemplate } }, async (request) => ({
    data: await changeAsUser(database, request, (turn) => saveTemplate(turn, request.body)),
  }));

  const change = { schema: { params, body: sentTemplate } };
  api.put('/diary-templates/:id', change, async (request) => {
    const template = { ...request.body, id: request.params.id };
    const saved = await changeAsUser(database, request, async (turn) => {
      await requireOwnTemplate(turn, template.id);
      return saveTemplate(turn, template);
    });
    return { data: saved };
  });

  api.delete('/diary-templates/:id', { schema: { params } }, async (request, reply) => {
    await changeAsUser(database, request, (turn) => deleteTemplate(turn, request.params.id));
    return reply.status(204).send();
  });

  const apply = { schema: { params, body: target } };
  api.post('/diary-templates/:id/apply', apply, async (request) => {
    const outcome = await changeAsUser(database, request, async (turn) => {
      const { transaction, session } = turn;
      const template = await findTemplate(transaction, session.userId, request.params.id);
      return applyTemplate(turn, template, request.body, requestLanguage(request));
    });
    return { data: outcome };
  });

  api.get('/diary-templates/:id/athletes', { schema: { params } }, async (request) => {
    const { userId } = await requireSession(database, request);
    const assignments = await readAsUser(database, userId, async (sight) => {
      const template = await findTemplate(sight.transaction, userId, request.params.id);
      return readAssignments(sight, template, todayOf(request));
    });
    return { data: assignments };
  });

  const ofAthlete = { schema: { params: params.extend({ athleteId: id }) } };
  api.delete('/diary-templates/:id/athletes/:athleteId', ofAthlete, async (request, reply) => {
    const { id, athleteId } = request.params;
    await changeAsUser(database, request, async (turn) => {
      await requireOwnTemplate(turn, id);
      const { numDeletedRows } = await turn.transaction
        .deleteFrom('diary_template_assignments')
        .where('template_id', '=', id)
        .where('athlete_id', '=', athleteId)
        .executeTakeFirst();
      if (numDeletedRows === 0n) throw new Refusal(404, notFound);
    });
    return reply.status(204).send();
  });
}
