/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { type RecordKind, recordKinds } from '@/shared/recordKinds';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { allKinds, oneOfEachKind } from '../testing/oneOfEachKind';
import { createUser, signIn } from '../testing/signIn';
import { storeUnchecked } from '../testing/storeUnchecked';

const database = freshDatabase('SQLite');
let server: Server;
beforeAll(async () => {
  server = await database.startServer();
});

const signInJana = async () => signIn(server, await createUser(server, 'Jana'));

/** By one character, for any field. */
const tooLong = 'x'.repeat(100_001);

/** Not taken from devices, whatever they hold. */
const ignored = ['user_id', 'is_dirty', 'synced_at'];

test.each(allKinds.filter((name) => name !== 'cycleSettings'))(
  'no field of %s takes what screens could not show',
  async (name) => {
    const phone = await signInJana();
    const { list }: RecordKind = recordKinds[name];
    const record = oneOfEachKind[name];
    for (const field of Object.keys(record).filter((each) => !ignored.includes(each))) {
      for (const value of [{ a: { b: 1 } }, tooLong]) {
        const changes = { [list]: [{ ...record, id: randomUUID(), [field]: value }] };
        const { status, body } = await phone.call('POST /sync', { request_id: 'x', changes });
        expect([status, Object.keys(body.errors)]).toEqual([422, [`changes.${list}.0.${field}`]]);
      }
    }
  },
);

test.each([
  ['events', { name: undefined }],
  ['events', { event_date: 'soon' }],
  ['events', { event_date: '0001-01-01' }],
  ['events', { made_by_a_newer_app: tooLong }],
  ['zeroing_groups', { rows: 1e9 }],
  ['shooting_sessions', { shots: [{ id: 'shot', target_number: '1' }] }],
  ['training_plans', { weeks: [{ id: 'w', planned_sessions: [{ id: 's', title: { a: 1 } }] }] }],
  ['equipment', { custom_fields: { Stock: { toString: 5 } } }],
  ['athletes', { links: [{ url: 5 }] }],
])('%s with %j are refused', async (list, fields) => {
  const row = { id: randomUUID(), event_id: null, athlete_id: null, ...fields };
  await expect((await signInJana()).sync({ [list]: [row] })).rejects.toThrow('422');
});

test('choices and fields of newer apps pass, and so does what lies in the database already', async () => {
  const phone = await signInJana();
  const event = { id: randomUUID(), event_type: 'night_race', floodlights: [{ colour: 'red' }] };
  const plan = { id: randomUUID(), weeks: [{ id: randomUUID(), week_number: 1 }] };
  await phone.sync({ events: [event], training_plans: [plan] });
  const wrong = {
    events: { ...event, name: 5 },
    training_plans: { ...plan, weeks: [{ ...plan.weeks[0]!, notes: 5 }] },
  };
  for (const record of Object.values(wrong)) await storeUnchecked(server, record);
  const next = { id: randomUUID(), week_number: 2 };
  const { reasons } = await phone.sync({
    events: [{ ...wrong.events, notes: 'snow' }],
    training_plans: [{ ...wrong.training_plans, weeks: [next, ...wrong.training_plans.weeks] }],
  });
  expect(reasons).toEqual([]);
});
