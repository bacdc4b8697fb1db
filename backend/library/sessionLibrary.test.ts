/** @jest-environment node */
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { createUser, signIn } from '../testing/signIn';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  test('a title is kept once for each type, whatever device sends it', async () => {
    const { call } = await signIn(server, await createUser(server, 'Jana'));
    const item = { session_type: 'race', title: 'Sprint', duration_minutes: 30, intensity: null };
    const first = await call('POST /session-library', { ...item, id: 'a' });
    expect(first.body.data).toMatchObject({ ...item, id: 'a' });
    const same = { ...item, id: 'b', title: ' SPRINT ', intensity: 9 };
    expect((await call('POST /session-library', same)).body.data).toMatchObject({ id: 'a' });
    await call('POST /session-library', { ...item, id: 'c', session_type: 'test' });

    const list = async () => (await call('GET /session-library')).body.data;
    expect(await list()).toMatchObject([{ id: 'c' }, { id: 'a', title: 'SPRINT', intensity: 9 }]);
    expect((await call('DELETE /session-library/a')).status).toBe(204);
    expect((await call('DELETE /session-library/a')).status).toBe(404);
    expect(await list()).toMatchObject([{ id: 'c' }]);
  });
});
