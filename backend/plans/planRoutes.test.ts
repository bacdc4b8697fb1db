/** @jest-environment node */
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { moveClock } from '../testing/moveClock';
import { newRow } from '../testing/newRow';
import { shareItem } from '../testing/sharing';
import { createUser, signIn, signInTwo } from '../testing/signIn';

const database = freshDatabase('SQLite');
let server: Server;
beforeAll(async () => {
  server = await database.startServer();
});

type Caller = Awaited<ReturnType<typeof signIn>>;
const setStatus = ({ call }: Caller, { id }: { id: string }, status: string) =>
  call(`PUT /training-plans/${id}/status`, { status });
const remove = ({ call }: Caller, { id }: { id: string }) => call(`DELETE /training-plans/${id}`);

/** A coach's plans for an athlete whom an assistant may edit and somebody else only sees. */
async function writePlans() {
  const { phone, laptop, other } = await signInTwo(server);
  const viewer = await createUser(server, 'Ida');
  const tablet = await signIn(server, viewer);
  const athlete = newRow({ firstname: 'Eva' });
  const planWith = (fields: object) =>
    newRow({ athlete_id: athlete.id, start_date: '2026-01-05', weeks: [], ...fields });
  const plans = {
    draft: planWith({ status: 'draft' }),
    active: planWith({ status: 'active' }),
    paused: planWith({ status: 'paused' }),
    undated: planWith({ status: 'draft', start_date: null }),
    template: planWith({ status: 'active', athlete_id: null, is_template: true }),
  };
  await phone.sync({ athletes: [athlete], training_plans: Object.values(plans) });
  await shareItem(server, 'athlete', athlete.id, other, 'edit');
  await shareItem(server, 'athlete', athlete.id, viewer);
  return { phone, laptop, tablet, plans };
}

test('an activated plan takes the place of the athlete’s active one, on all devices', async () => {
  const { phone, laptop, plans } = await writePlans();
  const { draft, active } = plans;
  await phone.sync();
  const { status, body } = await setStatus(laptop, draft, 'active');
  expect(status).toBe(200);
  const news = [
    { id: draft.id, status: 'active' },
    { id: active.id, status: 'archived' },
  ].map((plan) => expect.objectContaining(plan));
  expect(body.data).toHaveLength(2);
  expect(body.data).toEqual(expect.arrayContaining(news));
  const { changes } = await phone.sync();
  expect(changes.training_plans).toHaveLength(2);
  expect(changes.training_plans).toEqual(expect.arrayContaining(news));
  expect((await setStatus(laptop, draft, 'active')).status).toBe(200);
});

test('who may change a status, and to what', async () => {
  const { phone, laptop, tablet, plans } = await writePlans();
  const { draft, undated, template } = plans;
  expect((await setStatus(tablet, draft, 'active')).status).toBe(403);
  expect((await setStatus(laptop, template, 'archived')).status).toBe(404);
  expect((await setStatus(laptop, newRow({}), 'active')).status).toBe(404);
  expect((await setStatus(phone, template, 'archived')).status).toBe(422);
  expect((await setStatus(phone, undated, 'active')).status).toBe(422);
  expect((await setStatus(phone, draft, 'gone')).status).toBe(422);
  expect((await setStatus(phone, draft, 'paused')).status).toBe(409);
});

test('only its owner deletes a plan, once or twice', async () => {
  const { phone, laptop, tablet, plans } = await writePlans();
  const { draft, template } = plans;
  expect((await remove(tablet, draft)).status).toBe(403);
  expect((await remove(laptop, draft)).status).toBe(403);
  expect((await remove(laptop, template)).status).toBe(404);
  expect((await remove(phone, draft)).status).toBe(204);
  expect((await remove(phone, draft)).status).toBe(204);
  expect((await setStatus(phone, draft, 'active')).body).toMatchObject({
    error_code: 'RECORD_GONE',
  });
  const { changes } = await laptop.sync();
  const gone = { id: draft.id, deleted_at: expect.any(String) };
  expect(changes.training_plans).toContainEqual(expect.objectContaining(gone));
});

test('a plan stops when it is stopped, also after the server’s clock was once ahead', async () => {
  const { phone, plans } = await writePlans();
  moveClock(300 * 24 * 3_600_000);
  await phone.sync({ athletes: [newRow({ firstname: 'Ida' })] }).finally(jest.useRealTimers);
  const { body } = await setStatus(phone, plans.active, 'paused');
  expect(Date.parse(body.data[0].ended_at)).toBeLessThanOrEqual(Date.now());
  const again = await setStatus(phone, plans.active, 'active');
  expect(Date.parse(again.body.data[0].pauses[0].until)).toBeLessThanOrEqual(Date.now());
});
