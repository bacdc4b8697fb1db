/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { addDays, toDateString } from '@/shared/days';
import {
  makeAthlete,
  makeDailySleep,
  makeDiaryEntry,
  makeFitnessMetric,
} from '@/testing/factories';
import type { Server } from '../createServer';
import { changeLimit } from '../http/largeReads';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { openDevice } from '../testing/openDevice';
import { createUser, signIn } from '../testing/signIn';

const days = Array.from({ length: 730 }, (_, back) =>
  toDateString(addDays(new Date(2026, 0, 10), -back)),
);
const types = ['resting_hr', 'hrv', 'steps', 'weight'] as const;

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  test('two years imported offline arrive once, with all that the user did meanwhile', async () => {
    const { email } = await createUser(server, 'Jana');
    const phone = openDevice(server);
    await phone.signIn(email);
    const [ida, eva, petr] = ['ida', 'eva', 'petr'].map((id) => makeAthlete({ id, firstname: id }));
    for (const athlete of [ida!, eva!, petr!]) await phone.storage.addAthlete(athlete);
    await phone.syncManager.forceSync();

    phone.faults.isOffline = true;
    await phone.storage.updateAthlete('eva', { firstname: 'Evička' });
    const unsent = { athlete_id: 'ida', is_dirty: true, synced_at: null };
    for (let start = 0; start < days.length; start += 30) {
      const month = days.slice(start, start + 30);
      const read = {
        dailySleeps: month.map((date) =>
          makeDailySleep({ ...unsent, id: `night ${date}`, date, health_source_id: `n::${date}` }),
        ),
        fitnessMetrics: types.flatMap((metric_type) =>
          month.map((date) =>
            makeFitnessMetric({
              ...unsent,
              id: `${metric_type} ${date}`,
              metric_type,
              measured_at: `${date}T11:00:00.000Z`,
              health_source_id: `${metric_type}_${date}`,
            }),
          ),
        ),
      };
      await phone.storage.importHealthRecords(read, { isWanted: () => true });
    }
    await phone.storage.deleteRecord('athletes', 'petr');
    expect(await phone.syncManager.forceSync()).toMatchObject({ success: false });

    phone.faults.isOffline = false;
    expect(await phone.syncManager.forceSync()).toEqual({ success: true, conflicts: [] });
    expect(await phone.pending()).toEqual([]);
    expect(await phone.storage.getTrimmedChangesBackup()).toEqual([]);
    expect(phone.state.refusedChanges).toEqual([]);

    const tablet = openDevice(server);
    await tablet.signIn(email);
    await tablet.sync();
    const { athletes, dailySleeps, fitnessMetrics } = tablet.state;
    expect(athletes.map(({ firstname }) => firstname).sort()).toEqual(['Evička', 'ida']);
    expect(dailySleeps.map(({ date }) => date).sort()).toEqual([...days].sort());
    expect(new Set(fitnessMetrics.map(({ health_source_id }) => health_source_id)).size).toBe(
      fitnessMetrics.length,
    );
    expect(fitnessMetrics).toHaveLength(days.length * types.length);
  }, 120_000);

  test('what is too much for one change goes in smaller requests', async () => {
    const phone = openDevice(server);
    await phone.signIn((await createUser(server, 'Ota')).email);
    const athlete = makeAthlete({ id: randomUUID() });
    await phone.storage.addAthlete(athlete);
    const entries = Array.from({ length: 4 }, () =>
      makeDiaryEntry({ id: randomUUID(), athlete_id: athlete.id, content: 'x'.repeat(90_000) }),
    );
    for (const entry of entries) await phone.storage.addRecord('diaryEntries', entry);
    await phone.sync();
    for (const { id } of entries) await phone.storage.updateDiaryEntry(id, { title: 'Hills' });
    const usual = { ...changeLimit };
    changeLimit.bytes = 200_000;
    const outcome = await phone.sync().finally(() => Object.assign(changeLimit, usual));
    expect([outcome.success, (await phone.pending()).length]).toEqual([true, 0]);
  });

  test('however many values an athlete has, new ones keep nobody waiting', async () => {
    const { sync } = await signIn(server, await createUser(server, 'Iva'));
    /** Of processor time. */
    async function millisecondsFor(athlete_id: string, dayOf: (place: number) => string) {
      const fitness_metrics = Array.from({ length: 300 }, (_, place) => ({
        ...{ id: randomUUID(), athlete_id, metric_type: 'hrv', measured_at: dayOf(place) },
      }));
      const before = process.cpuUsage();
      await sync({ fitness_metrics });
      const { user, system } = process.cpuUsage(before);
      return (user + system) / 1000;
    }
    const ofManyDays = (place: number) => days[place]!;
    const ofOneDay = () => days[0]!;
    await sync({ athletes: [{ id: 'few' }, { id: 'many' }] });
    await millisecondsFor('few', ofManyDays);
    const few = await millisecondsFor('few', ofManyDays);

    await sync({ fitness_metrics: [{ id: 'first', athlete_id: 'many', measured_at: days[0] }] });
    const first = await server.database
      .selectFrom('records')
      .selectAll()
      .where('id', '=', 'first')
      .executeTakeFirstOrThrow();
    for (let start = 0; start < 8000; start += 500) {
      const rows = Array.from({ length: 500 }, (_, place) => ({
        ...first,
        id: `${start + place}`,
      }));
      await server.database.insertInto('records').values(rows).execute();
    }
    expect(await millisecondsFor('many', ofManyDays)).toBeLessThan(few * 5);
    expect(await millisecondsFor('many', ofOneDay)).toBeLessThan(few * 10);
  });
});
