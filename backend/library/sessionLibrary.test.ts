/** @jest-environment node */
import { libraryLimit } from '@/features/plans/model/librarySession';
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

  test('two devices save the same title at once', async () => {
    const eva = await createUser(server, 'Eva');
    const devices = [await signIn(server, eva), await signIn(server, eva)];
    const titles = Array.from({ length: 10 }, (_, index) => `Sprint ${index}`);
    const answers = await Promise.all(
      titles.flatMap((title) =>
        devices.map(({ call }, device) =>
          call('POST /session-library', { id: `${title} ${device}`, session_type: 'race', title }),
        ),
      ),
    );
    expect(new Set(answers.map(({ status }) => status))).toEqual(new Set([200]));
    expect((await devices[0]!.call('GET /session-library')).body.data).toHaveLength(10);
  });

  test('a library ends somewhere, and what is in it can still be changed', async () => {
    const { call } = await signIn(server, await createUser(server, 'Petr'));
    const { most } = libraryLimit;
    libraryLimit.most = 2;
    const save = async (id: string, title = id) =>
      (await call('POST /session-library', { id, session_type: 'race', title })).status;
    expect([await save('a'), await save('b'), await save('c')]).toEqual([200, 200, 422]);
    expect(await save('a', 'Sprint')).toBe(200);
    libraryLimit.most = most;
  });
});
