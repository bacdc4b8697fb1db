/** @jest-environment node */
import type { Server } from '../createServer';
import { callApi } from '../testing/callApi';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { createUser, password, signIn } from '../testing/signIn';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  test('devices are listed and signed out', async () => {
    const user = await createUser(server, 'Iva');
    const named = {
      'X-Device-Id': 'a/b',
      'X-Device-Name': 'Ivin%20telefon',
      'X-Platform': 'android',
    };
    await callApi(server, 'POST /auth/login', { email: user.email, password }, named);
    const [phone, tablet, laptop] = [
      await signIn(server, user),
      await signIn(server, user),
      await signIn(server, user),
    ];
    const stranger = await signIn(server, await createUser(server, 'Petr'));
    const { data } = (await phone.call('GET /auth/devices')).body;
    expect(data).toHaveLength(4);
    expect(data.filter((each: { is_current: boolean }) => each.is_current)).toHaveLength(1);
    expect(data).toContainEqual({
      id: 'a/b',
      name: 'Ivin telefon',
      platform: 'android',
      is_current: false,
      last_used_at: expect.any(String),
    });
    const long = '2026-01-01T00:00:00.000Z';
    await server.database.updateTable('sessions').set({ last_used_at: long }).execute();
    const [latest] = (await phone.call('GET /auth/devices')).body.data;
    expect(latest).toMatchObject({
      is_current: true,
      last_used_at: expect.not.stringContaining(long),
    });

    expect((await stranger.call('DELETE /auth/devices/a%2Fb%00')).status).toBe(200);
    expect((await phone.call('GET /auth/devices')).body.data).toHaveLength(4);
    await phone.call('DELETE /auth/devices/a%2Fb');
    expect((await phone.call('GET /auth/devices')).body.data).toHaveLength(3);
    await phone.call('DELETE /auth/devices/others');
    expect((await phone.call('GET /auth/user')).status).toBe(200);
    for (const device of [tablet, laptop]) {
      // They forget what they keep.
      expect(await device.call('GET /auth/user')).toMatchObject({
        status: 401,
        body: { error_code: 'SIGNED_OUT' },
      });
    }
    expect((await stranger.call('GET /auth/user')).status).toBe(200);
  });
});
