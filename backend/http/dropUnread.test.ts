/** @jest-environment node */
import { once } from 'node:events';
import { get, type IncomingMessage } from 'node:http';
import { setTimeout } from 'node:timers/promises';
import * as apiSettings from '@/server/apiSettings';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { createUser, signIn } from '../testing/signIn';

const database = freshDatabase('SQLite');
let server: Server;
beforeAll(async () => {
  Object.assign(apiSettings, { API_TIMEOUT_MS: 1000 });
  server = await database.startServer();
});

test('a long answer may take its time, but not stand still', async () => {
  const phone = await signIn(server, await createUser(server, 'Jana'));
  const athlete = newRow();
  // More than what the network holds on its way.
  const content = 'x'.repeat(10_000);
  const entries = Array.from({ length: 1500 }, () => newRow({ athlete_id: athlete.id, content }));
  await phone.sync({ athletes: [athlete], diary_entries: entries.slice(0, 750) });
  await phone.sync({ diary_entries: entries.slice(750) });
  const ask = async (): Promise<IncomingMessage> => {
    const headers = { Authorization: `Bearer ${phone.token}` };
    const [answer] = await once(get(`${server.url}/api/auth/export-data`, { headers }), 'response');
    return answer;
  };

  let size = 0;
  const begun = performance.now();
  for await (const chunk of await ask()) {
    size += chunk.length;
    await setTimeout(12);
  }
  expect(size).toBeGreaterThan(15_000_000);
  expect(performance.now() - begun).toBeGreaterThan(2 * apiSettings.API_TIMEOUT_MS);

  const unread = await ask();
  await setTimeout(3 * apiSettings.API_TIMEOUT_MS);
  await expect(once(unread.resume(), 'end')).rejects.toThrow('aborted');
});
