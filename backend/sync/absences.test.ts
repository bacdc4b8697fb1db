/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

const list = 'athlete_availabilities';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  }, 60_000);

  /** Jana owns the profile, Klára is the athlete, Petr and Ida are coaches; Petr says that she is ill. */
  async function recordIllness() {
    const names = ['Jana', 'Klara', 'Petr', 'Ida'];
    const users = await Promise.all(names.map((name) => createUser(server, name)));
    const devices = await Promise.all(users.map((user) => signIn(server, user)));
    const [jana, klara, petr, ida] = devices as [Device, Device, Device, Device];
    const athlete = { id: randomUUID(), firstname: 'Klára' };
    await jana.sync({ athletes: [athlete] });
    await connectAthlete(server, athlete.id, users[1]!);
    for (const coach of [users[2]!, users[3]!]) {
      await shareItem(server, 'athlete', athlete.id, coach, 'edit');
    }
    const illness = {
      id: randomUUID(),
      athlete_id: athlete.id,
      state: 'ill',
      starts_on: '2026-01-10',
      ends_on: null,
      note: 'flu',
    };
    await petr.sync({ [list]: [illness] });
    return { illness, athlete, users, jana, klara, petr, ida };
  }
  type Device = Awaited<ReturnType<typeof signIn>>;

  const seenBy = async (device: Device) => {
    device.forget();
    const [row] = (await device.sync()).changes[list] ?? [];
    return row && [row.state, row.note];
  };

  test('only the athlete and whoever recorded it read the reason, everywhere', async () => {
    const { illness, jana, klara, petr, ida } = await recordIllness();
    const hidden = ['unavailable', null];
    expect(await Promise.all([klara, petr, jana, ida].map(seenBy))).toEqual([
      ['ill', 'flu'],
      ['ill', 'flu'],
      hidden,
      hidden,
    ]);
    const exported = async (device: Device) =>
      JSON.stringify((await device.call('GET /auth/export-data')).body);
    expect(await exported(jana)).not.toContain('flu');
    expect(await exported(klara)).toContain('flu');

    const old = { ...illness, revision: 0, starts_on: '2026-01-09' };
    const { conflicts } = await ida.sync({ [list]: [old] });
    expect(JSON.stringify(conflicts.map(({ server }) => server))).not.toContain('flu');
    await petr.sync({ [list]: [{ id: illness.id, deleted: true }] });
    expect(JSON.stringify((await jana.sync()).changes)).not.toMatch(/flu|"ill"/);
  });

  test('a coach who knows no reason ends the absence, and deletes nothing', async () => {
    const { illness, jana, klara } = await recordIllness();
    const row = (await jana.sync()).changes[list]![0]!;
    expect((await jana.sync({ [list]: [{ ...row, ends_on: '2026-01-12' }] })).reasons).toEqual([]);
    const [told] = (await klara.sync()).changes[list]!;
    expect(told).toMatchObject({ state: 'ill', note: 'flu', ends_on: '2026-01-12' });
    const removal = { id: illness.id, deleted: true };
    expect((await jana.sync({ [list]: [removal] })).reasons).toEqual(['unauthorized']);
    expect(await seenBy(klara)).toEqual(['ill', 'flu']);
  });

  test('the reason comes and goes with being the athlete', async () => {
    const { athlete, users, jana } = await recordIllness();
    await jana.sync();
    const markMe = (my_athlete_id: string | null) =>
      server.database
        .updateTable('users')
        .set({ my_athlete_id })
        .where('id', '=', users[0]!.id)
        .execute();
    await server.database.deleteFrom('connections').execute();
    await markMe(athlete.id);
    expect((await jana.sync()).changes[list]?.[0]).toMatchObject({ state: 'ill', note: 'flu' });
    await markMe(null);
    expect((await jana.sync()).changes[list]?.[0]).toMatchObject({ state: 'unavailable' });
  });

  test('an absence has a state and real days', async () => {
    const { illness, petr } = await recordIllness();
    const faults = [{ state: 5 }, { starts_on: 'today' }, { ends_on: '2026-02-30' }];
    for (const fault of faults) {
      await expect(petr.sync({ [list]: [{ ...illness, ...fault }] })).rejects.toThrow('422');
    }
  });
});
