/** @jest-environment node */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import type { Server } from './createServer';
import { callApi } from './testing/callApi';
import { freshDatabase } from './testing/freshDatabase';

const database = freshDatabase('SQLite');
let server: Server;

beforeAll(async () => {
  server = await database.startServer();
});

test.each([
  { route: 'GET /nowhere', status: 404 },
  { route: 'DELETE /nowhere', body: { password: 'x' }, status: 404 },
  // The app names the JSON type also where it sends no body.
  { route: 'DELETE /nowhere', status: 404 },
  { route: 'POST /errors', status: 422 },
  { route: 'POST /errors', headers: { 'Content-Type': 'text/plain' }, body: 'x', status: 422 },
  { route: 'POST /errors', headers: { 'Content-Type': 'text/csv' }, body: 'x', status: 415 },
  { route: 'POST /errors', body: 'x'.repeat(16 * 1024 * 1024), status: 413 },
])('$route is refused with $status and a message', async ({ route, body, headers, status }) => {
  const answer = await callApi(server, route, body, headers);
  expect(answer.status).toBe(status);
  expect(answer.body.message).toMatch(/^\w.*\.$/);
  expect(answer.headers.get('Access-Control-Allow-Origin')).toBe('*');
});

test.each([
  { language: 'cs-CZ,cs;q=0.9,en;q=0.8', text: 'Tento údaj je povinný.' },
  { language: 'it,fr;q=0.5', text: 'Ce champ est obligatoire.' },
  { language: 'it', text: 'This is required.' },
])('wrong fields are named in the language of $language', async ({ language, text }) => {
  const report = { message: 'x'.repeat(5001), severity: 'error', timestamp: 'yesterday' };
  const { body } = await callApi(server, 'POST /errors', report, { 'Accept-Language': language });
  expect(body.errors).toEqual({
    error_type: [text],
    message: [expect.stringContaining('5000')],
    timestamp: [expect.any(String)],
  });
});

test('a page elsewhere may ask, and send the headers of the app', async () => {
  const { status, headers } = await callApi(server, 'OPTIONS /sync', undefined, {
    'Access-Control-Request-Method': 'POST',
    'Access-Control-Request-Headers': 'authorization,x-export-mode',
  });
  expect(status).toBe(204);
  expect(headers.get('Access-Control-Allow-Headers')).toMatch(/Authorization.*X-Export-Mode/);
  expect(headers.get('Access-Control-Allow-Methods')).toContain('DELETE');
});

test('a failure inside is answered without its details', async () => {
  const broken = await database.startServer();
  await broken.database.destroy();
  const { status, body } = await callApi(broken, 'POST /errors', {});
  expect(status).toBe(500);
  expect(body).toEqual({ message: expect.not.stringMatching(/driver|destroyed/) });
});

test('the program prints its address, answers there and stops when told to', async () => {
  const program = spawn(process.execPath, ['--import', 'tsx', 'backend/main.ts'], {
    env: { ...process.env, ...database.environment, PORT: '0', CLIENT_DIR: '' },
  });
  const [output] = await once(program.stdout, 'data');
  const [url] = String(output).match(/http:\S+/)!;
  expect((await fetch(`${url}/api/app/version`)).status).toBe(200);
  program.kill('SIGTERM');
  expect(await once(program, 'exit')).toEqual([0, null]);
});
