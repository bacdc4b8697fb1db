/** @jest-environment node */
import { once } from 'node:events';
import { request } from 'node:http';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { createUser, signIn } from '../testing/signIn';

const database = freshDatabase('SQLite');
let server: Server;
let Authorization: string;
beforeAll(async () => {
  server = await database.startServer();
  Authorization = `Bearer ${(await signIn(server, await createUser(server, 'Jana'))).token}`;
});

async function post(path: string, body: string, headers: Record<string, string> = {}) {
  const answer = await fetch(`${server.url}/api${path}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...headers },
    body,
  });
  return { status: answer.status, body: await answer.json() };
}

const nested = (depth: number, inside = '') => '['.repeat(depth) + inside + ']'.repeat(depth);
const sync = (changes: string) =>
  `{"request_id": "1", "last_synced_at": null, "changes": ${changes}}`;

test.each([
  { what: 'half a body', body: '{"message": "\\u0000"' },
  { what: 'nothing but brackets', body: nested(100_000, '"\\u0000"') },
])('$what is refused, and the server goes on', async ({ body }) => {
  expect((await post('/errors', body)).status).toBe(400);
});

test('only who is signed in may send much', async () => {
  const large = sync(`{"notes": "${'x'.repeat(2 ** 20)}"}`);
  expect((await post('/errors', large)).status).toBe(413);
  expect((await post('/sync', large)).status).toBe(401);
  expect((await post('/sync', large, { Authorization })).status).toBe(200);
});

test('a stranger’s long body is refused before it comes', async () => {
  const begun = request(`${server.url}/api/auth/login`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', 'Content-Length': 200_000 },
  });
  begun.on('error', () => {});
  begun.write('{');
  const [answer] = await once(begun, 'response', { signal: AbortSignal.timeout(5000) });
  expect(answer.statusCode).toBe(401);
  begun.destroy();
});

test.each([
  { size: 100, status: 422 },
  // The device's session has ended, and it signs in again.
  { size: 100, status: 422, headers: { Authorization: 'Bearer ended' } },
  { size: 200_000, status: 413 },
])('a stranger’s $size characters without a length are answered by $status', async (sample) => {
  const sent = request(`${server.url}/api/auth/login`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...sample.headers },
  });
  sent.on('error', () => {});
  sent.write('{"email": "jana@example.org", "password": "');
  sent.end(`${'x'.repeat(sample.size)}"}`);
  const [answer] = await once(sent, 'response', { signal: AbortSignal.timeout(5000) });
  expect(answer.statusCode).toBe(sample.status);
});

test('who is signed in can’t hold the server up either', async () => {
  const deep = sync(`{"athletes": ${nested(1_000_000)}}`);
  expect((await post('/sync', deep, { Authorization })).status).toBe(400);
  const wide = sync(`{"notes": [${'[],'.repeat(2_000_000)}[]]}`);
  expect((await post('/sync', wide, { Authorization })).status).toBe(400);
  const names = Array.from({ length: 30_000 }, (_, index) => `"${index}": 1`);
  const named = sync(`{"notes": {${names.join()}}}`);
  expect((await post('/sync', named, { Authorization })).status).toBe(400);
  // Refused by their number, before each of them is looked at.
  const many = sync(`{"athletes": [${'{},'.repeat(400_000)}{}]}`);
  const { status, body } = await post('/sync', many, { Authorization });
  expect(status).toBe(422);
  expect(body).not.toHaveProperty('errors');
});

test('brackets and escapes in texts are nothing but texts', async () => {
  const text = JSON.stringify(`\\u0000 "${'['.repeat(500)}`);
  const athlete = `{"id": "a", "notes": ${text}, "firstname": "E\\u0000va", "lastname": "Malá"}`;
  const { body } = await post('/sync', sync(`{"athletes": [${athlete}]}`), { Authorization });
  const { notes, firstname } = body.server_changes.athletes[0];
  expect({ notes, firstname }).toEqual({ notes: JSON.parse(text), firstname: 'Eva' });
});
