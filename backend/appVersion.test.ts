/** @jest-environment node */
import type { Server } from './createServer';
import { callApi } from './testing/callApi';
import { freshDatabase } from './testing/freshDatabase';

const database = freshDatabase('SQLite');
let server: Server;

beforeAll(async () => {
  const appVersions = {
    minimum: '1.9',
    latest: '1.11.3',
    updateUrl: 'https://store.example/app',
    requirePlayInstall: true,
  };
  server = await database.startServer({ appVersions });
});

test.each([
  { version: '1.8.12', force_update: true, update_available: true },
  { version: '1.10.0', force_update: false, update_available: true },
  { version: '1.11.3', force_update: false, update_available: false },
  { version: undefined, force_update: false, update_available: false },
])('version $version must update: $force_update', async ({ version, ...expected }) => {
  const headers = version ? { 'X-App-Version': version } : undefined;
  const { status, body } = await callApi(server, 'GET /app/version', undefined, headers);
  expect(status).toBe(200);
  expect(body).toMatchObject({
    ...expected,
    minimum_version: '1.9',
    latest_version: '1.11.3',
    update_url: 'https://store.example/app',
    apk_url: null,
    require_play_install: true,
  });
});

test.each([
  { version: '1.8.12', route: 'GET /nowhere', status: 426 },
  { version: '1.9.0', route: 'GET /nowhere', status: 404 },
  { version: '1.8.12', route: 'POST /errors', status: 422 },
  // Its last changes are welcome: they would be lost with the copy.
  { version: '1.8.12', route: 'POST /sync', status: 401 },
])('version $version gets $status for $route', async ({ version, route, status }) => {
  const answer = await callApi(server, route, undefined, { 'X-App-Version': version });
  expect(answer.status).toBe(status);
  if (status === 426) {
    expect(answer.body).toEqual({
      message: expect.any(String),
      minimum_version: '1.9',
      update_url: 'https://store.example/app',
      apk_url: null,
    });
  }
});
