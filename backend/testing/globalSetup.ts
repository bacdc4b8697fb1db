import { once } from 'node:events';
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { type Postgres, startPostgres } from './startPostgres';

declare global {
  var postgresDesk: { server: Server; postgres?: Promise<Postgres> };
}

/**
 * Jest's workers ask here for the address of the one PostgreSQL server of their run. The first to ask
 * starts it, so that runs without such tests do without it.
 */
export default async function globalSetup() {
  const server = createServer(async (_, response) => {
    try {
      globalThis.postgresDesk.postgres ??= startPostgres();
      response.end((await globalThis.postgresDesk.postgres).url);
    } catch (error) {
      response.writeHead(500).end(String(error));
    }
  });
  globalThis.postgresDesk = { server };
  await once(server.listen(0, '127.0.0.1'), 'listening');
  process.env.POSTGRES_DESK = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
}
