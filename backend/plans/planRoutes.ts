import { z } from 'zod';
import type { PlanStatus } from '@/features/plans/model/trainingPlan';
import { drawsDocument } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import { requestLanguage } from '../http/refusal';
import { todayOf } from '../http/todayOf';
import type { Api } from '../http/validation';
import { changeAsUser } from '../sync/changeAsUser';
import { readAsCaller } from '../sync/readAsCaller';
import { changePlanStatus, deletePlan } from './changePlan';
import { planPdf } from './planPdf';
import { readPlan } from './readPlan';

const params = z.object({ id: z.string().min(1).max(100) });
const statuses = ['draft', 'active', 'paused', 'completed', 'archived'] satisfies PlanStatus[];
const body = z.object({ status: z.enum(statuses) });

export function addTrainingPlans(api: Api, database: Database): void {
  api.put('/training-plans/:id/status', { schema: { params, body } }, async (request) => {
    const { id } = request.params;
    const { status } = request.body;
    return {
      data: await changeAsUser(database, request, (turn) => changePlanStatus(turn, id, status)),
    };
  });

  api.delete('/training-plans/:id', { schema: { params } }, async (request, reply) => {
    await changeAsUser(database, request, (turn) => deletePlan(turn, request.params.id));
    return reply.status(204).send();
  });

  const exported = { schema: { params }, ...drawsDocument(database) };
  api.get('/training-plans/:id/export-pdf', exported, async (request, reply) => {
    const plan = await readAsCaller(database, request, (sight) =>
      readPlan(sight, request.params.id),
    );
    const pdf = await planPdf(plan, requestLanguage(request), todayOf(request));
    return reply.type('application/pdf').send(pdf);
  });
}
