import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createServer } from '../backend/createServer';
import { createUser, signIn } from '../backend/testing/signIn';
import { makeSquad } from './squad';

/** A backend that holds the squad of one user, and serves one page with the script. */
export async function serveSquad(script: string) {
  const dataDir = mkdtempSync(join(tmpdir(), 'kestrova-bench-'));
  const clientDir = mkdtempSync(join(tmpdir(), 'kestrova-bench-page-'));
  writeFileSync(join(clientDir, 'bench.js'), script);
  writeFileSync(join(clientDir, 'index.html'), '<!doctype html><script src="/bench.js"></script>');
  const server = await createServer({
    host: '127.0.0.1',
    port: 0,
    appVersions: { minimum: '1.0.0', latest: '1.0.0' },
    dataDir,
    clientDir,
  });
  const user = await createUser(server, 'Coach');
  const device = await signIn(server, user);
  const { athletes, shootingSessions, shots, diaryEntries } = makeSquad();
  const shotsOf = Map.groupBy(shots, (shot) => shot.shooting_session_id);
  const rows = (list: readonly object[]) => list as (Record<string, unknown> & { id: string })[];
  await device.sync({ athletes: rows(athletes) });
  const sessions = shootingSessions.map((row) => ({ ...row, shots: shotsOf.get(row.id) }));
  // The server takes no more records at once.
  for (let start = 0; start < diaryEntries.length; start += 1000) {
    await device.sync({ diary_entries: rows(diaryEntries.slice(start, start + 1000)) });
    await device.sync({ shooting_sessions: rows(sessions.slice(start, start + 1000)) });
  }
  return {
    url: server.url,
    email: user.email,
    async close() {
      await server.close();
      for (const folder of [dataDir, clientDir]) rmSync(folder, { recursive: true, force: true });
    },
  };
}
