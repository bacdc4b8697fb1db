/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { makeAthlete, makeBbtReading } from '@/testing/factories';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { type Device, openDevice } from '../testing/openDevice';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

type Row = Record<string, unknown> & { id: string };
type Caller = Awaited<ReturnType<typeof signIn>>;

const lists = ['female_cycles', 'female_cycle_bbt', 'cycle_settings'];
const phases = ['cycle_settings', 'female_cycles'];

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  }, 60_000);

  const liveIds = (changes: Record<string, unknown>, list: string) =>
    ((changes[list] ?? []) as Row[]).flatMap((row) =>
      row.deleted_at || row.share_revoked ? [] : row.id,
    );
  const seenBy = async (caller: Caller) => {
    caller.forget();
    const { changes } = await caller.sync();
    return lists.filter((list) => liveIds(changes, list).length > 0).sort();
  };

  /** An athlete of a coach, with an editor and a viewer; with a connection she is somebody else. */
  async function begin(isConnected: boolean) {
    const athlete = newRow({ firstname: 'Eva', gender: 'female' });
    const callers: Record<string, Caller> = {};
    for (const name of ['owner', 'editor', 'viewer', 'athlete']) {
      const user = await createUser(server, name);
      const caller = await signIn(server, user);
      callers[name] = caller;
      if (name === 'owner') await caller.sync({ athletes: [athlete] });
      if (name === 'editor') await shareItem(server, 'athlete', athlete.id, user, 'edit');
      if (name === 'viewer') await shareItem(server, 'athlete', athlete.id, user, 'view');
      if (name === 'athlete' && isConnected) await connectAthlete(server, athlete.id, user);
    }
    const athlete_id = athlete.id;
    const settings = { id: athlete_id, athlete_id, share_phases_with_coach: true };
    return { ...callers, athlete_id, settings } as Record<string, Caller> & {
      athlete_id: string;
      settings: typeof settings;
    };
  }

  test.each([
    { isConnected: false, isShared: false },
    { isConnected: false, isShared: true },
    { isConnected: true, isShared: false },
    { isConnected: true, isShared: true },
  ])('a cycle is hers alone, connected $isConnected, shared $isShared', async (given) => {
    const { athlete_id, settings, ...callers } = await begin(given.isConnected);
    const cycle = newRow({ athlete_id, start_date: '2026-01-10', end_date: null });
    const reading = newRow({ athlete_id, date: '2026-01-11', temperature: 36.5, source: 'manual' });
    const records: Record<string, Row> = {
      female_cycles: cycle,
      female_cycle_bbt: reading,
      cycle_settings: { ...settings, share_phases_with_coach: given.isShared },
    };
    const hers = given.isConnected ? 'athlete' : 'owner';
    const sent = Object.entries(records).map(([list, row]) => [list, [row]]);
    expect((await callers[hers]!.sync(Object.fromEntries(sent))).reasons).toEqual([]);

    const others = ['owner', 'editor', 'viewer'].filter((name) => name !== hers);
    for (const name of others) {
      const caller = callers[name]!;
      expect([name, await seenBy(caller)]).toEqual([name, given.isShared ? phases : []]);
      for (const [list, row] of Object.entries(records)) {
        const change = { ...row, notes: name, revision: 2_000_000_000 };
        for (const item of [change, { ...row, id: randomUUID() }, { ...row, deleted: true }]) {
          if (list === 'cycle_settings' && item !== change) continue;
          const { reasons } = await caller.sync({ [list]: [item] } as never);
          expect([name, list, reasons]).toEqual([name, list, ['unauthorized_athlete']]);
        }
      }
    }
    expect(await seenBy(callers[hers]!)).toEqual([...lists].sort());

    const off = { ...settings, share_phases_with_coach: false, revision: 2_000_000_000 };
    await callers[hers]!.sync({ cycle_settings: [off] });
    for (const name of others) {
      // What lies on their devices goes with the next synchronisation.
      const { changes } = await callers[name]!.sync();
      const gone = phases.filter((list) => changes[list]?.some((row) => row.deleted_at));
      expect([name, gone]).toEqual([name, given.isShared ? phases : []]);
      expect(await seenBy(callers[name]!)).toEqual([]);
    }
  });

  test('phases can be shared again after the consent was withdrawn and given anew', async () => {
    const { settings, owner, viewer } = await begin(false);
    await owner!.call(`PUT /athletes/${settings.id}/set-my-athlete`);
    const { changes } = await owner!.sync({ cycle_settings: [settings] });
    const [{ revision }] = changes.cycle_settings as [Row];
    await owner!.call('POST /consent/withdraw', {
      consent_type: 'cycle_data',
      confirm_data_deletion: true,
    });
    await owner!.call('POST /consent/grant', { consents: [{ type: 'cycle_data' }] });
    // From a device that hasn't heard of it.
    const late = { ...settings, revision } as never;
    expect((await owner!.sync({ cycle_settings: [late] })).reasons).toEqual([]);
    expect(await seenBy(viewer!)).toEqual([]);

    expect((await owner!.sync({ cycle_settings: [settings] })).reasons).toEqual([]);
    expect(await seenBy(owner!)).toEqual(['cycle_settings']);
    expect(await seenBy(viewer!)).toEqual(['cycle_settings']);
  });

  test('what a coach had shared ends with her connection, and nobody else can share it again', async () => {
    const { athlete_id, settings, owner, editor } = await begin(false);
    await owner!.sync({
      cycle_settings: [settings],
      female_cycles: [newRow({ athlete_id, start_date: '2026-01-10' })],
    });
    expect(await seenBy(editor!)).toEqual(phases);
    const eva = await createUser(server, 'Eva');
    await connectAthlete(server, athlete_id, eva);
    const hers = newRow({ athlete_id, start_date: '2026-02-10' });
    const phone = await signIn(server, eva);
    await phone.sync({ female_cycles: [hers] });
    expect(await seenBy(editor!)).toEqual([]);
    const { reasons } = await owner!.sync({
      cycle_settings: [{ ...settings, revision: 2_000_000_000 }],
    });
    expect(reasons).toEqual(['unauthorized_athlete']);
    // He may take back what he recorded himself.
    owner!.forget();
    const { changes } = await owner!.sync();
    const own = liveIds(changes, 'female_cycles');
    expect(own).toHaveLength(1);
    expect(own).not.toContain(hers.id);
    const removal = { id: own[0]!, deleted: true } as never;
    expect((await owner!.sync({ female_cycles: [removal] })).reasons).toEqual([]);
    phone.forget();
    expect(liveIds((await phone.sync()).changes, 'female_cycles')).toEqual([hers.id]);
  });

  describe('on two devices', () => {
    let phone: Device;
    let tablet: Device;
    const athlete = makeAthlete({ gender: 'female' });

    beforeEach(async () => {
      const { email } = await createUser(server, 'Eva');
      athlete.id = randomUUID();
      [phone, tablet] = [openDevice(server), openDevice(server)];
      for (const device of [phone, tablet]) await device.signIn(email);
      await phone.storage.addAthlete({ ...athlete, user_id: phone.state.user!.id });
      for (const day of ['2026-01-01', '2026-01-29']) await phone.logPeriodStart(athlete.id, day);
      await exchange();
    });

    async function exchange() {
      const conflicts = [];
      for (const device of [phone, tablet, phone]) {
        conflicts.push(...(await device.sync()).conflicts);
        expect(await device.pending()).toEqual([]);
      }
      return conflicts;
    }
    const cycles = ({ state }: Device) =>
      state
        .getCyclesForAthlete(athlete.id)
        .map(({ start_date, period_end_date, end_date }) =>
          [start_date, period_end_date, end_date].map((day) => day?.slice(5) ?? '-').join(' '),
        );

    test('the same start is one cycle, with what both say of it', async () => {
      await phone.logPeriodStart(athlete.id, '2026-02-26');
      await tablet.logPeriodStart(athlete.id, '2026-02-26');
      await tablet.logPeriodEnd(athlete.id, '2026-03-02');
      expect(await exchange()).toEqual([]);
      for (const device of [phone, tablet]) {
        expect(cycles(device)).toEqual(['02-26 03-02 -', '01-29 - 02-25', '01-01 - 01-28']);
      }
    });

    test('neighbours that both have moved are no question, and fit once they are looked at', async () => {
      await phone.logPeriodStart(athlete.id, '2026-02-26');
      await tablet.logPeriodStart(athlete.id, '2026-02-20');
      await tablet.logPeriodEnd(athlete.id, '2026-01-05');
      expect(await exchange()).toEqual([]);
      await phone.repairCycles(athlete.id);
      expect(await exchange()).toEqual([]);
      for (const device of [phone, tablet]) {
        expect(cycles(device)).toEqual([
          '02-26 - -',
          '02-20 - 02-25',
          '01-29 - 02-19',
          '01-01 01-05 01-28',
        ]);
      }
    });

    test.each(['deleted first', 'deleted last'])(
      'a start by mistake is gone, and its temperatures stay, %s',
      async (order) => {
        const [mistake] = phone.state.getCyclesForAthlete(athlete.id);
        const changes = { date: '2026-01-30', temperature: 36.5, measurement_time: null };
        await phone.saveReading(athlete.id, { id: randomUUID(), userId: '', changes });
        await exchange();
        const [first, last] = order === 'deleted first' ? [phone, tablet] : [tablet, phone];
        await phone.deleteCycle(mistake!);
        // It ends the cycle before, and that alone.
        await tablet.logPeriodStart(athlete.id, '2026-02-26');
        for (const device of [first, last, first])
          expect((await device.sync()).conflicts).toEqual([]);
        await first.repairCycles(athlete.id);
        expect(await exchange()).toEqual([]);
        for (const device of [phone, tablet]) {
          expect(cycles(device)).toEqual(['02-26 - -', '01-01 - 02-25']);
          expect(device.state.femaleCycleBbtReadings).toMatchObject([
            { date: '2026-01-30', cycle_id: null },
          ]);
        }
      },
    );

    test('an imported temperature that was deleted or corrected before it was sent comes from no other device', async () => {
      const importOn = ({ storage }: Device) => {
        const femaleCycleBbt = [5, 6, 7].map((day) =>
          makeBbtReading({
            ...{ id: randomUUID(), athlete_id: athlete.id, cycle_id: null },
            ...{ date: `2026-01-0${day}`, temperature: 36 + day / 10, source: 'health_connect' },
          }),
        );
        return storage.importHealthRecords({ femaleCycleBbt }, { isWanted: () => true });
      };
      const readings = ({ state }: Device) =>
        state.femaleCycleBbtReadings.map(({ date, temperature }) => `${date} ${temperature}`);
      await importOn(phone);
      const [fifth, sixth] = [...phone.state.femaleCycleBbtReadings].sort((a, b) =>
        a.date.localeCompare(b.date),
      );
      await phone.deleteReading(fifth!);
      const edit = { id: sixth!.id, userId: '', shown: sixth! };
      await phone.saveReading(athlete.id, { ...edit, changes: { temperature: 36.1 } });
      expect(await exchange()).toEqual([]);
      await importOn(tablet);
      expect(await exchange()).toEqual([]);
      for (const device of [phone, tablet]) {
        expect(readings(device).sort()).toEqual(['2026-01-06 36.1', '2026-01-07 36.7']);
      }
    });
  });
});
