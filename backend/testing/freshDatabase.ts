import { randomUUID } from 'node:crypto';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import pg from 'pg';
import { passwordCost } from '../accounts/passwords';
import { createServer, type Server, type ServerOptions } from '../createServer';
import { copySqlite } from '../database/copySqlite';
import type { DatabaseOptions } from '../database/openDatabase';

// The passwords of tests are worth nothing, and hashing them took longer than all else.
passwordCost.N = 2;

export const engines = ['SQLite', 'PostgreSQL'] as const;
type Engine = (typeof engines)[number];

async function createPostgresDatabase(original?: string): Promise<string> {
  const answer = await fetch(process.env.POSTGRES_DESK!);
  const url = await answer.text();
  if (!answer.ok) throw new Error(url);
  const name = `test_${randomUUID().replaceAll('-', '')}`;
  const client = new pg.Client(`${url}/postgres`);
  await client.connect();
  if (original) {
    const template = original.slice(url.length + 1);
    // It copies none that is in use; the servers connect again.
    await client.query(
      'select pg_terminate_backend(pid) from pg_stat_activity where datname = $1',
      [template],
    );
    await client.query(`create database ${name} template ${template}`);
  } else await client.query(`create database ${name}`);
  await client.end();
  return `${url}/${name}`;
}

/** An empty database for the tests around the call, and servers on it, as many as they start. */
export function freshDatabase(engine: Engine) {
  const options: DatabaseOptions = { dataDir: mkdtempSync(join(tmpdir(), 'kestrova-data-')) };
  const servers: Server[] = [];

  beforeAll(async () => {
    if (engine === 'PostgreSQL') options.databaseUrl = await createPostgresDatabase();
  });

  afterAll(async () => {
    await Promise.all(servers.map((server) => server.close()));
    rmSync(options.dataDir, { recursive: true, force: true });
  });

  return {
    /** For a server in a process of its own. */
    environment: { DATA_DIR: options.dataDir },

    /** The database as it is now, for a server that goes on from there. */
    async copy(): Promise<DatabaseOptions> {
      const dataDir = join(options.dataDir, randomUUID());
      if (!options.databaseUrl) copySqlite(options.dataDir, dataDir);
      return {
        dataDir,
        databaseUrl: options.databaseUrl && (await createPostgresDatabase(options.databaseUrl)),
      };
    },

    async startServer(changes: Partial<ServerOptions> = {}): Promise<Server> {
      const server = await createServer({
        host: '127.0.0.1',
        port: 0,
        appVersions: { minimum: '1.0.0', latest: '1.0.0' },
        ...options,
        ...changes,
      });
      servers.push(server);
      return server;
    },
  };
}
