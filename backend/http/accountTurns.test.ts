/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { request } from 'node:http';
import type { Server } from '../createServer';
import { readAsUser } from '../sync/readAsUser';
import { freshDatabase } from '../testing/freshDatabase';
import { createUser, signIn } from '../testing/signIn';
import { AccountTurns } from './accountTurns';
import { stalls } from './endStalled';

const database = freshDatabase('SQLite');
let server: Server;
beforeAll(async () => {
  server = await database.startServer();
});

type Device = Awaited<ReturnType<typeof signIn>>;

/** A synchronisation padded to some megabytes, whose last character is kept back. */
function beginSync({ token }: Device, megabytes: number) {
  const changes = { request_id: randomUUID(), last_synced_at: null, changes: {} };
  const body = JSON.stringify(changes).padEnd(megabytes * 1024 * 1024);
  const sending = request(`${server.url}/api/sync`, {
    method: 'POST',
    headers: {
      Authorization: `Bearer ${token}`,
      'Content-Type': 'application/json',
      'Content-Length': body.length,
    },
  });
  const answer = new Promise<number | undefined>((resolve) => {
    sending.on('response', (response) => resolve(response.resume().statusCode));
    sending.on('error', () => resolve(undefined));
  });
  sending.write(body.slice(0, -1));
  return { answer, end: () => sending.end(body.slice(-1)), leave: () => sending.destroy() };
}

test('of much that one account sends at once, the rest waits, and nobody else', async () => {
  const [jana, petr] = [await createUser(server, 'Jana'), await createUser(server, 'Petr')];
  const [phone, other] = [await signIn(server, jana), await signIn(server, petr)];
  const open = [beginSync(phone, 15), beginSync(phone, 15), beginSync(phone, 15)];
  const [first, second, third] = open as [(typeof open)[0], (typeof open)[0], (typeof open)[0]];
  const answered: string[] = [];
  void second.answer.then(() => answered.push('second'));
  second.end();
  const fromOther = beginSync(other, 15);
  fromOther.end();
  expect(await fromOther.answer).toBe(200);
  expect((await phone.call('GET /athletes')).status).toBe(200);
  expect((await phone.sync()).reasons).toEqual([]);
  expect(answered).toEqual([]);

  // Neither who breaks off in their turn nor who breaks off before keeps the others waiting.
  third.leave();
  first.leave();
  expect(await second.answer).toBe(200);
  const last = beginSync(phone, 15);
  last.end();
  expect(await last.answer).toBe(200);
});

test('of many short requests, whose answers may be long, one account has four answered at once', async () => {
  const phone = await signIn(server, await createUser(server, 'Olga'));
  const open = Array.from({ length: 4 }, () => beginSync(phone, 0));
  const next = beginSync(phone, 0);
  const answered: string[] = [];
  void next.answer.then(() => answered.push('next'));
  next.end();
  for (let count = 0; count < 5; count++) await phone.call('GET /athletes');
  expect(answered).toEqual([]);

  for (const each of open) each.end();
  expect(await Promise.all([next, ...open].map(({ answer }) => answer))).toEqual(
    Array(5).fill(200),
  );
});

test('an upload that stalls keeps the account’s other devices waiting no longer', async () => {
  const phone = await signIn(server, await createUser(server, 'Eva'));
  const { longest } = stalls;
  stalls.longest = 100;
  const stalled = beginSync(phone, 15);
  const next = beginSync(phone, 15);
  next.end();
  expect(await next.answer).toBe(200);
  expect(await stalled.answer).not.toBe(200);
  stalls.longest = longest;
});

test('others are heard between the requests of one account, though each is done at once', async () => {
  const turns = new AccountTurns(2);
  const done: number[] = [];
  const requests: Promise<unknown>[] = [];
  for (let request = 1; request <= 6; request++) {
    requests.push(turns.run('busy', async () => done.push(request)));
    // As when all have come in before the server looks for more.
    for (let step = 0; step < 10; step++) await null;
  }
  expect(done).toEqual([1, 2]);
  await Promise.all(requests);
  expect(done).toEqual([1, 2, 3, 4, 5, 6]);
});

test('after a heavy turn of one account others have time for several steps', async () => {
  const turns = new AccountTurns(1);
  const order: string[] = [];
  const work = async () => {
    order.push('work');
    for (const begun = performance.now(); performance.now() < begun + 50; );
  };
  const all = Promise.all([turns.runWithRest('busy', work), turns.runWithRest('busy', work)]);
  for (let step = 0; step < 4; step++) {
    await new Promise(setImmediate);
    order.push('step');
  }
  await all;
  expect(order).toEqual(['work', 'step', 'step', 'step', 'step', 'work']);
});

test('somebody reads several times before one account’s long reports go on', async () => {
  const [jana, petr] = [await createUser(server, 'Jana'), await createUser(server, 'Petr')];
  const order: string[] = [];
  const report = async () => {
    order.push('report');
    for (const begun = performance.now(); performance.now() < begun + 100; );
  };
  const reports = Array.from({ length: 8 }, () => readAsUser(server.database, jana.id, report));
  for (let count = 0; count < 10; count++) {
    await readAsUser(server.database, petr.id, async () => order.push('other'));
  }
  await Promise.all(reports);
  const before = order.slice(0, order.lastIndexOf('other'));
  expect(before.filter((one) => one === 'report').length).toBeLessThan(6);
});
