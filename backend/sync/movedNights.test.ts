/** @jest-environment node */
import { makeAthlete, makeDailySleep } from '@/testing/factories';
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

  /** A phone that has imported two nights, and the same user's browser, which has no health store. */
  async function phoneAndBrowser(name: string) {
    const { email } = await createUser(server, name);
    const [phone, browser] = [openDevice(server), openDevice(server)];
    await phone.signIn(email);
    const athlete = makeAthlete({ id: name });
    await phone.storage.addAthlete(athlete);
    await importAll(phone, name);
    await phone.sync();
    await browser.signIn(email);
    await browser.sync();
    const newPhone = async () => {
      const other = openDevice(server);
      await other.signIn(email);
      await other.sync();
      return other;
    };
    return { phone, browser, newPhone };
  }

  const importAll = (device: Device, athlete_id: string) => {
    const dailySleeps = [5, 6].map((day) =>
      makeDailySleep({
        id: `${Math.random()}`,
        athlete_id,
        date: `2026-01-0${day}`,
        sleep_hours: day,
        health_source_id: `watch${day}::2026-01-0${day}`,
      }),
    );
    return device.storage.importHealthRecords({ dailySleeps }, { isWanted: () => true });
  };

  const nightsOn = ({ state }: Device) =>
    state.dailySleeps.map(({ date, sleep_hours }) => `${date.slice(-1)}: ${sleep_hours} h`).sort();

  async function moveFifth({ state, saveNight }: Device, changes: object): Promise<void> {
    const shown = state.dailySleeps.find((night) => night.sleep_hours === 5)!;
    const { id, athlete_id } = shown;
    await saveNight(athlete_id, { id, userId: '1', shown, changes });
  }

  test('a night that was moved in the browser stays where it is on every phone', async () => {
    const { phone, browser, newPhone } = await phoneAndBrowser('Ida');
    await moveFifth(browser, { date: '2026-01-06' });
    await browser.sync();
    await phone.sync();
    for (const device of [phone, await newPhone()]) {
      await importAll(device, 'Ida');
      expect(nightsOn(device)).toEqual(['6: 5 h']);
    }
  });

  test('what was deleted before it was ever sent comes from no other phone', async () => {
    const { email } = await createUser(server, 'Petra');
    const [phone, other] = [openDevice(server), openDevice(server)];
    await phone.signIn(email);
    await phone.storage.addAthlete(makeAthlete({ id: 'Petra' }));
    await importAll(phone, 'Petra');
    const [fifth] = phone.state.dailySleeps;
    await phone.storage.deleteDailySleep(fifth!.id);
    await phone.sync();
    await other.signIn(email);
    await other.sync();
    await importAll(other, 'Petra');
    expect(nightsOn(other)).toEqual(['6: 6 h']);
  });

  test.each(['at once', 'later'])(
    'a slip in the date that is mended %s costs no night',
    async (when) => {
      const name = `Eva ${when}`;
      const { phone, browser, newPhone } = await phoneAndBrowser(name);
      await moveFifth(browser, { date: '2026-01-06' });
      if (when === 'later') {
        await browser.sync();
        await phone.sync();
      }
      await moveFifth(browser, { date: '2026-01-05' });
      await browser.sync();
      const other = await newPhone();
      await phone.sync();
      for (const device of [phone, other]) {
        await importAll(device, name);
        expect(nightsOn(device)).toEqual(['5: 5 h', '6: 6 h']);
      }
    },
  );
});
