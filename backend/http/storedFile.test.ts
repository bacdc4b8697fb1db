/** @jest-environment node */
import { randomBytes } from 'node:crypto';
import { get, type IncomingMessage } from 'node:http';
import { buffer } from 'node:stream/consumers';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  async function load(name: string, bytes: Buffer): Promise<IncomingMessage> {
    const photo = { name, record_id: 'rifle', media_type: 'image/jpeg', created_at: '' };
    const contents = bytes.toString('base64');
    await server.database
      .insertInto('photos')
      .values({ ...photo, contents })
      .execute();
    return new Promise((resolve) => get(`${server.url}/api/photos/${name}`, resolve));
  }

  test('a long file arrives whole', async () => {
    const bytes = randomBytes(2_000_003);
    expect(bytes.equals(await buffer(await load('long', bytes)))).toBe(true);
  });

  test('for whoever doesn’t read on, the server keeps nothing in memory', async () => {
    const answer = await load('longest', randomBytes(10 * 1024 * 1024));
    // More than the network holds by itself is still in the database.
    await new Promise((resolve) => setTimeout(resolve, 500));
    await server.database.deleteFrom('photos').where('name', '=', 'longest').execute();
    await expect(buffer(answer)).rejects.toThrow('aborted');
  });
});
