/** @jest-environment node */
import { makeAthlete, makeDailySleep, makeFitnessMetric } from '@/testing/factories';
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
        health_source_id: `watch::2026-01-0${day}`,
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

  test.each([{ measured_at: '2026-01-04T06:00:00.000Z' }, { metric_type: 'body_fat' } as const])(
    'a weight that was corrected to %j comes back from no other phone',
    async (changes) => {
      const { phone, newPhone } = await phoneAndBrowser(`Vera ${Object.keys(changes)}`);
      const { athlete_id } = phone.state.dailySleeps[0]!;
      const weigh = ({ storage }: Device) => {
        const source = { health_source_id: `${Math.random()}`, source: 'health_connect' } as const;
        const weight = makeFitnessMetric({
          ...{ id: `${Math.random()}`, athlete_id, metric_type: 'weight', value: 61 },
          ...{ ...source, measured_at: '2026-01-05T06:00:00.000Z' },
        });
        return storage.importHealthRecords({ fitnessMetrics: [weight] }, { isWanted: () => true });
      };
      await weigh(phone);
      await phone.sync();
      const shown = phone.state.fitnessMetrics[0]!;
      await phone.saveMetric(athlete_id, { id: shown.id, userId: '1', shown, changes });
      await phone.sync();
      for (const device of [phone, await newPhone()]) {
        await weigh(device);
        expect(device.state.fitnessMetrics).toMatchObject([{ value: 61, ...changes }]);
      }
    },
  );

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
