/*
 * Puts a server under the load of many devices that sync at the same moment, once with SQLite and
 * once with PostgreSQL. Squads are prepared before the clock starts; then each device sends its
 * sessions and pulls, and the times of these requests give the throughput and the slowest answer.
 * At the end the sessions are counted on the server, so that speed bought with lost changes shows
 * up.
 */
import { randomUUID } from 'node:crypto';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { createServer, type Server } from '../backend/createServer';
import type { DatabaseOptions } from '../backend/database/openDatabase';
import { createUser, signIn } from '../backend/testing/signIn';
import { startPostgres } from '../backend/testing/startPostgres';

const users = 10;
const devicesOfUser = 5;
/**
 * 10 users with 5 devices and 100 sessions a device make 5,000 sessions in a run, and 50,000 shots
 * with them.
 */
const changesOfDevice = 100;

export interface Load {
  engine: string;
  requestsPerSecond: number;
  slowestMs: number;
  lostChanges: number;
}

/** After a race: all devices of a club send what they have at once, and ask for the others'. */
async function load(engine: string, options: DatabaseOptions): Promise<Load> {
  // Port 0 lets the system pick a free one.
  const server = await createServer({
    host: '127.0.0.1',
    port: 0,
    appVersions: { minimum: '1.0.0', latest: '1.0.0' },
    ...options,
  });
  try {
    const squads = [];
    for (let user = 0; user < users; user++) squads.push(await makeSquad(server));
    const times: number[] = [];
    const timed = async (request: Promise<unknown>) => {
      const start = performance.now();
      await request;
      times.push(performance.now() - start);
    };
    const start = performance.now();
    // All 50 devices start together, but each waits for its own upload before it pulls. That makes
    // 100 timed requests in a run.
    await Promise.all(
      squads.flatMap(({ devices, athleteId }) =>
        devices.map(async (device) => {
          await timed(device.sync({ shooting_sessions: makeSessions(athleteId) }));
          await timed(device.sync());
        }),
      ),
    );
    const seconds = (performance.now() - start) / 1000;

    // Starts at the 5,000 sessions that were sent. For each squad one device forgets what it has
    // and pulls anew, and what it receives is subtracted; 500 from each of the ten squads leave 0.
    let lostChanges = users * devicesOfUser * changesOfDevice;
    for (const { devices } of squads) {
      devices[0]!.forget();
      lostChanges -= (await devices[0]!.sync()).changes.shooting_sessions!.length;
    }
    const requestsPerSecond = times.length / seconds;
    return { engine, requestsPerSecond, slowestMs: Math.max(...times), lostChanges };
  } finally {
    await server.close();
  }
}

async function makeSquad(server: Server) {
  const user = await createUser(server, 'Coach');
  const devices = [];
  for (let device = 0; device < devicesOfUser; device++) devices.push(await signIn(server, user));
  const athleteId = randomUUID();
  await devices[0]!.sync({ athletes: [{ id: athleteId, firstname: 'Eva', lastname: 'Malá' }] });
  // Every device syncs once after the athlete has been added, so that this isn't left for the
  // timed requests.
  for (const device of devices) await device.sync();
  return { devices, athleteId };
}

function makeSessions(athlete_id: string) {
  return Array.from({ length: changesOfDevice }, () => {
    const id = randomUUID();
    // Two targets of five shots: index 7 becomes shot 3 on target 2.
    const shots = Array.from({ length: 10 }, (_, index) => ({
      id: randomUUID(),
      shooting_session_id: id,
      target_number: 1 + Math.floor(index / 5),
      shot_number: 1 + (index % 5),
      position_x: 50,
      position_y: 50,
    }));
    return { id, athlete_id, session_date: '2026-01-10', type: 'training', shots };
  });
}

export async function loadBothEngines(): Promise<Load[]> {
  const dataDir = mkdtempSync(join(tmpdir(), 'kestrova-load-'));
  const postgres = await startPostgres();
  try {
    const databaseUrl = `${postgres.url}/postgres`;
    // The elements are awaited in turn, so the first server has closed before the second starts
    // and the engines don't compete for the machine.
    return [await load('SQLite', { dataDir }), await load('PostgreSQL', { dataDir, databaseUrl })];
  } finally {
    // Runs after a failed load too, so neither the database server nor the temporary folder is
    // left behind.
    await postgres.stop();
    rmSync(dataDir, { recursive: true, force: true });
  }
}
