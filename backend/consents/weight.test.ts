/** @jest-environment node */
import { makeAthlete } from '@/testing/factories';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { type Device, openDevice } from '../testing/openDevice';
import { createUser } from '../testing/signIn';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  test('without the health consent a weight stays on the device that it was typed on', async () => {
    const { id: userId, email } = await createUser(server, 'Jana');
    const [phone, tablet] = [openDevice(server), openDevice(server)];
    const athlete = makeAthlete({ weight: 60 });
    const weights = () =>
      [phone, tablet].map(
        ({ state }) => state.athletes.find(({ id }) => id === athlete.id)?.weight,
      );
    const syncBoth = async () => {
      for (const device of [phone, tablet, phone] as Device[]) {
        expect(await device.sync()).toMatchObject({ success: true });
      }
    };
    await phone.signIn(email);
    await phone.storage.addAthlete(athlete);
    await phone.sync();
    await server.database
      .updateTable('users')
      .set({ my_athlete_id: athlete.id })
      .where('id', '=', userId)
      .execute();
    await phone.sync();
    await tablet.signIn(email);
    await syncBoth();
    expect(weights()).toEqual([60, 60]);

    await phone.withdrawConsent('health_data', '[Test]');
    await syncBoth();
    expect(weights()).toEqual([null, null]);
    await phone.storage.updateAthlete(athlete.id, { weight: 62, height: 170 });
    await syncBoth();
    expect(weights()).toEqual([62, null]);
    expect(tablet.state.athletes[0]?.height).toBe(170);
  });
});
