/** @jest-environment node */
import { setTimeout as pause } from 'node:timers/promises';
import { sql } from 'kysely';
import type { Server } from '../createServer';
import { callApi } from '../testing/callApi';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { inTransaction } from './transaction';

describe.each(engines)('on %s', (engine) => {
  const fresh = freshDatabase(engine);
  let servers: Server[];

  test('servers that start at once share one database', async () => {
    servers = await Promise.all([1, 2, 3].map(() => fresh.startServer()));
    const migrations = await servers[0]!.database.selectFrom('migrations').selectAll().execute();
    expect(new Set(migrations.map(({ name }) => name)).size).toBe(migrations.length);
  });

  test('transactions that get in each other’s way are all done in the end', async () => {
    const counters = ['left', 'right'];
    await servers[0]!.database
      .insertInto('request_limits')
      .values(counters.map((name) => ({ name, count: 0, ends_at: '' })))
      .execute();
    // Each holds the row that the other one wants next.
    const countBoth = ({ database }: Server, names: string[]) =>
      inTransaction(database, async (transaction) => {
        for (const name of names) {
          await transaction
            .updateTable('request_limits')
            .set((row) => ({ count: row('count', '+', 1) }))
            .where('name', '=', name)
            .execute();
          await pause(50);
        }
      });
    await Promise.all([
      countBoth(servers[0]!, counters),
      countBoth(servers[1]!, counters.toReversed()),
    ]);
    const rows = await servers[0]!.database.selectFrom('request_limits').select('count').execute();
    expect(rows).toEqual([{ count: 2 }, { count: 2 }]);
  });
});

const lost = freshDatabase('PostgreSQL');

test('a connection that is lost within a transaction ends nothing but this one', async () => {
  const { database } = await lost.startServer();
  const cut = database.transaction().execute(async (transaction) => {
    const { rows } = await sql<{ pid: number }>`select pg_backend_pid() as pid`.execute(
      transaction,
    );
    await sql`select pg_terminate_backend(${rows[0]!.pid})`.execute(database);
    await pause(500);
    await sql`select 1`.execute(transaction);
  });
  await expect(cut).rejects.toThrow();
  expect((await sql`select 1`.execute(database)).rows).toHaveLength(1);
});

const single = freshDatabase('SQLite');

test('a busy database is answered with 503', async () => {
  const [busy, asked] = [await single.startServer(), await single.startServer()];
  await inTransaction(busy.database, async () => {
    expect(await callApi(asked, 'POST /errors')).toMatchObject({
      status: 503,
      body: { message: expect.stringContaining('busy') },
    });
  });
});
