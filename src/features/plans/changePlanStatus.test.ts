import { loadStoredData } from '@/data/loadStoredData';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { makePlanCompletion, makeTrainingPlan } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { queuedIn } from '@/testing/openTestStorage';
import { changePlanStatus } from './changePlanStatus';
import { deletePlan } from './deletePlan';

const plan = makeTrainingPlan({ id: 'next', status: 'paused', revision: 3 });
const running = makeTrainingPlan({ id: 'running', revision: 4 });
const log = makePlanCompletion({ planned_session_id: plan.weeks![0]!.plannedSessions![0]!.id });
const call = { status: 'PUT /training-plans/next/status', delete: 'DELETE /training-plans/next' };

beforeEach(async () => {
  await startAnew();
  await storage.setTrainingPlans([plan, running]);
  await storage.setPlanCompletions([log]);
  await loadStoredData();
  appStore.setState({ isOnline: true });
});

const statuses = async () => (await storage.getTrainingPlans()).map(({ status }) => status);

test('an activation that the server took stands here as there, with nothing to send', async () => {
  server.answers[call.status] = ({ body }) => ({
    data: [
      { ...plan, ...body, revision: 8 },
      { ...running, status: 'archived', revision: 8 },
    ],
  });
  expect(await changePlanStatus(plan.id, 'active')).toBe('server');
  expect(await statuses()).toEqual(['active', 'archived']);
  expect(await queuedIn(storage)).toEqual([]);
});

test.each([403, 404, 409, 422])('a refusal with %s changes nothing', async (status) => {
  server.answers[call.status] = () => new Refusal(status);
  await expect(changePlanStatus(plan.id, 'active')).rejects.toMatchObject({ status });
  expect(await statuses()).toEqual(['paused', 'active']);
  expect(await queuedIn(storage)).toEqual([]);
});

test.each(['offline', 'server', 'waiting'])(
  'without the server (%s) the activation waits on the device',
  async (reason) => {
    if (reason === 'offline') appStore.setState({ isOnline: false });
    if (reason === 'server') server.answers[call.status] = () => new Refusal(503);
    // An older edit of the plan that gives way would bring its status back.
    if (reason === 'waiting') await storage.updateTrainingPlan(running.id, { name: 'Old' });
    expect(await changePlanStatus(plan.id, 'active')).toBe('device');
    expect(await statuses()).toEqual(['active', 'archived']);
    expect(await queuedIn(storage)).toEqual([
      'update training_plan running',
      'update training_plan next',
    ]);
    expect(server.heard('/status')).toHaveLength(reason === 'server' ? 1 : 0);
  },
);

test.each([
  { answer: {}, queued: [] },
  { answer: new Refusal(404), queued: [] },
  { answer: new Refusal(500), queued: ['delete training_plan next'] },
])('a deleted plan takes its logs along: $answer', async ({ answer, queued }) => {
  server.answers[call.delete] = () => answer;
  await deletePlan(plan.id);
  expect(await storage.getTrainingPlans()).toEqual([running]);
  expect(await storage.getPlanCompletions()).toEqual([]);
  expect(await queuedIn(storage)).toEqual(queued);
});

test('a plan that the user may not delete stays', async () => {
  server.answers[call.delete] = () => new Refusal(403);
  await expect(deletePlan(plan.id)).rejects.toMatchObject({ status: 403 });
  expect(await storage.getTrainingPlans()).toEqual([plan, running]);
});
