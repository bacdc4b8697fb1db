/*
 * Sets up the local servers that measurements in a browser run against. A bare script gets a page
 * of its own, either as a folder or from a tiny server, while startServer runs the real backend on
 * a fresh data folder. serveSquad builds on startServer and fills the backend through the same
 * sync calls that a device makes. Whoever starts a server has to call its close when done.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { createServer as createPageServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { json } from 'node:stream/consumers';
import { createServer } from '../backend/createServer';
import { createUser, signIn } from '../backend/testing/signIn';
import { makeSquad } from './squad';

/** A folder with one page that runs the script. */
export function makePage(script: string): string {
  const folder = mkdtempSync(join(tmpdir(), 'kestrova-bench-page-'));
  writeFileSync(join(folder, 'bench.js'), script);
  // The script's path is absolute, so the folder has to be served as the root.
  writeFileSync(join(folder, 'index.html'), '<!doctype html><script src="/bench.js"></script>');
  return folder;
}

/** One page that runs the script; of what is posted the records are kept, and that is all. */
export async function servePage(script: string) {
  const records = new Map<string, string>();
  const server = createPageServer(async (request, response) => {
    const isScript = request.url === '/bench.js';
    response.setHeader('content-type', isScript ? 'text/javascript' : 'text/html; charset=utf-8');
    if (request.method === 'POST') {
      // The body must be an array of records with ids; one posted again replaces the earlier one.
      for (const record of (await json(request)) as { id: string }[]) {
        records.set(record.id, JSON.stringify(record));
      }
    }
    response.end(isScript ? script : '<!doctype html><script src="/bench.js"></script>');
  });
  // Port 0 lets the system pick a free port, which is known only once the server listens.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const url = `http://localhost:${(server.address() as AddressInfo).port}`;
  return { url, close: () => new Promise((resolve) => server.close(resolve)) };
}

export async function startServer(clientDir: string) {
  const dataDir = mkdtempSync(join(tmpdir(), 'kestrova-bench-'));
  const server = await createServer({
    host: '127.0.0.1',
    port: 0,
    appVersions: { minimum: '1.0.0', latest: '1.0.0' },
    dataDir,
    clientDir,
  });
  return {
    server,
    async close() {
      await server.close();
      // Only after the server has closed, as it works in this folder until then.
      rmSync(dataDir, { recursive: true, force: true });
    },
  };
}

/** A backend that holds the squad of one user and nothing of another. */
export async function serveSquad(clientDir: string) {
  const { server, close } = await startServer(clientDir);
  const user = await createUser(server, 'Coach');
  const newcomer = await createUser(server, 'Newcomer');
  // Who has no athletes yet would be asked for the first one.
  await (await signIn(server, newcomer)).call('POST /user/setup/complete', {});
  const device = await signIn(server, user);
  const { athletes, shootingSessions, shots, diaryEntries } = makeSquad();
  const shotsOf = Map.groupBy(shots, (shot) => shot.shooting_session_id);
  // Only a cast for the types of sync; nothing is checked or copied.
  const rows = (list: readonly object[]) => list as (Record<string, unknown> & { id: string })[];
  await device.sync({ athletes: rows(athletes) });
  const sessions = shootingSessions.map((row) => ({ ...row, shots: shotsOf.get(row.id) }));
  // The server takes no more records at once.
  for (let start = 0; start < diaryEntries.length; start += 1000) {
    await device.sync({ diary_entries: rows(diaryEntries.slice(start, start + 1000)) });
    // Goes in step with the diary entries, whose number sets the rounds: with 2,500 entries there
    // are three, which carry up to 3,000 sessions. Once the sessions run out, the slice is empty.
    await device.sync({ shooting_sessions: rows(sessions.slice(start, start + 1000)) });
  }
  return {
    server,
    url: server.url,
    email: user.email,
    newcomerEmail: newcomer.email,
    close,
  };
}
