/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { ALL_METRIC_TYPES } from '@/features/health/model/fitnessMetric';
import { HEALTH_SHARING_KEYS } from '@/features/health/model/healthSharing';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, password, signIn, signInTwo } from '../testing/signIn';

const removal = (row: object) => ({ ...row, deleted: true }) as never;
const withId = (id: string) => expect.objectContaining({ id });
const isLive = (row: Record<string, unknown>) => !row.deleted_at && !row.share_revoked;

/** A coach keeps the profile of somebody who has an account, and is a coach like any other. */
describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  }, 60_000);

  /** The coach has recorded a night and a weight; then the athlete gets her connection. */
  async function begin() {
    const { coach, other: eva, phone, laptop } = await signInTwo(server);
    const athlete = newRow({ firstname: 'Eva', gender: 'female' });
    const athlete_id = athlete.id;
    const weight = { metric_type: 'weight', measured_at: '2026-01-09T07:00', athlete_id };
    const night = newRow({ athlete_id, date: '2026-01-09', source: 'manual' });
    const value = newRow({ ...weight, value: 61 });
    const cycles = { share_phases_with_coach: true, athlete_id, id: athlete_id };
    await phone.sync({
      athletes: [athlete],
      daily_sleeps: [night],
      fitness_metrics: [value],
      cycle_settings: [cycles],
    });
    await connectAthlete(server, athlete.id, eva);
    await laptop.sync();
    return { coach, eva, phone, laptop, athlete, athlete_id, night, value, weight };
  }

  /** Ids of the live records that a new device of the user gets, by list. */
  async function seenBy(user: { email: string }, list: string) {
    const { changes } = await (await signIn(server, user)).sync();
    return (changes[list] ?? []).filter(isLive).map(({ id }) => id);
  }

  test('the coach gets what he recorded, and of her records what she shares', async () => {
    const { coach, phone, laptop, athlete, athlete_id, night, value, weight } = await begin();
    const [hers, later] = [
      newRow({ athlete_id, date: '2026-01-10', source: 'manual' }),
      newRow({ ...weight, value: 60 }),
    ];
    const cycle = newRow({ athlete_id, start_date: '2026-01-10' });
    await laptop.sync({
      daily_sleeps: [hers],
      fitness_metrics: [later],
      female_cycles: [cycle],
    });
    const { changes } = await phone.sync();
    expect(changes.athletes).toMatchObject([{ id: athlete_id, is_owner: true, has_account: true }]);
    const sent = Object.values(changes).flat().filter(isLive);
    for (const { id } of [hers, later, cycle]) expect(sent).not.toContainEqual(withId(id));
    expect(await seenBy(coach, 'daily_sleeps')).toEqual([night.id]);
    expect(await seenBy(coach, 'fitness_metrics')).toEqual([value.id]);
    expect(await seenBy(coach, 'female_cycles')).toEqual([]);

    // Only she says what is shared, and nothing of his takes the place of what he doesn't see.
    const sharing = { ...athlete, health_sharing_settings: { share_sleep: true } };
    const { reasons } = await phone.sync({
      athletes: [sharing],
      daily_sleeps: [newRow({ athlete_id, date: '2026-01-10', source: 'manual' })],
    });
    expect(reasons).toEqual(['unauthorized_athlete']);
    expect(await seenBy(coach, 'daily_sleeps')).toEqual([night.id]);
    await laptop.sync({ athletes: [sharing] });
    expect((await phone.sync()).changes.daily_sleeps!.filter(isLive).map(({ id }) => id)).toEqual(
      expect.arrayContaining([hers.id]),
    );
  });

  test('a weight that she keeps to herself stands in nobody else’s copy of her profile', async () => {
    const { coach, phone, laptop, athlete } = await begin();
    const [colleague, assistant] = [
      await createUser(server, 'Ida'),
      await createUser(server, 'Iva'),
    ];
    const team = newRow({ name: 'Seniors' });
    await phone.sync({
      teams: [team],
      athlete_teams: [newRow({ athlete_id: athlete.id, team_id: team.id })],
    });
    await shareItem(server, 'team', team.id, colleague);
    await shareItem(server, 'athlete', athlete.id, assistant, 'edit');
    const weightsSeen = async () => {
      const rows = [coach, assistant, colleague].map(async (user) => {
        const { changes } = await (await signIn(server, user)).sync();
        return changes.athletes!.find(({ id }) => id === athlete.id)!;
      });
      return (await Promise.all(rows)).map(({ weight }) => weight);
    };
    await laptop.sync({ athletes: [{ ...athlete, weight: 58 }] });
    expect(await weightsSeen()).toEqual([null, null, null]);

    // Who doesn't see it neither empties it nor is asked about it.
    await phone.sync();
    const edit = { ...athlete, height: 170, weight: 60, revision: 1 };
    const { conflicts } = await phone.sync({
      athletes: [{ ...edit, former: { height: [null], weight: [null] } }],
    });
    expect(conflicts).toEqual([]);
    const [hers] = (await laptop.sync()).changes.athletes!;
    expect(hers).toMatchObject({ weight: 58, height: 170 });

    await laptop.sync({
      athletes: [{ ...hers!, health_sharing_settings: { share_weight: true } }],
    });
    // Those who only look at a team are no coaches.
    expect(await weightsSeen()).toEqual([58, 58, null]);
  });

  test('nor does it in a copy that either of them keeps of the profile', async () => {
    const { phone, laptop, athlete } = await begin();
    const { revision } = (await laptop.call('GET /athletes')).body.data[0];
    await laptop.sync({ athletes: [{ ...athlete, weight: 57, revision }] });
    const both = { type: 'athlete', id: athlete.id, resolution: 'keep_both' };
    for (const device of [phone, laptop]) {
      await device.call('POST /sync/resolve-conflict', { ...both, request_id: randomUUID() });
    }
    const { data } = (await phone.call('GET /athletes')).body;
    expect(data.map(({ weight }: { weight: unknown }) => weight)).toEqual([null, null, null]);
  });

  test('of an athlete without an account, colleagues read the weight that is shared', async () => {
    const { phone, other, laptop } = await signInTwo(server);
    const athlete = newRow({ firstname: 'Ida', weight: 60 });
    await phone.sync({ athletes: [athlete] });
    await shareItem(server, 'athlete', athlete.id, other, 'edit');
    const heard = async () => (await laptop.sync()).changes.athletes;
    expect(await heard()).toMatchObject([{ weight: null, has_full_access: false }]);
    await phone.sync({
      athletes: [{ ...athlete, health_sharing_settings: { share_weight: true } }],
    });
    expect(await heard()).toMatchObject([{ weight: 60 }]);

    await laptop.call('POST /consent/withdraw', {
      ...{ consent_type: 'health_data', confirm_data_deletion: true },
    });
    expect(await heard()).toMatchObject([{ weight: null }]);
    await laptop.call('POST /consent/grant', { consents: [{ type: 'health_data' }] });
    expect(await heard()).toMatchObject([{ weight: 60 }]);
    // His device may not have had it when he typed the height.
    await laptop.sync({ athletes: [{ ...athlete, weight: null, height: 170 }] });
    const [own] = (await phone.sync()).changes.athletes!;
    expect(own).toMatchObject({ weight: 60, height: 170, has_full_access: true });
  });

  test.each([
    { sharing: [], sees: [] },
    { sharing: ['share_recovery', 'share_training_load'], sees: [] },
    { sharing: ['share_weight'], sees: ['weight'] },
    { sharing: ['share_vo2max'], sees: ['vo2max'] },
    { sharing: ['share_hrv'], sees: ['hrv'] },
    { sharing: ['share_resting_hr'], sees: ['resting_hr'] },
    { sharing: ['share_sleep'], sees: ['night'] },
    { sharing: HEALTH_SHARING_KEYS, sees: ['weight', 'vo2max', 'resting_hr', 'hrv', 'night'] },
  ])('$sharing opens $sees and nothing else, to be read or written', async (given) => {
    const { sharing, sees } = given;
    const { coach, laptop, athlete, athlete_id } = await begin();
    const [assistant, colleague] = [
      await createUser(server, 'Iva'),
      await createUser(server, 'Ida'),
    ];
    await shareItem(server, 'athlete', athlete_id, assistant, 'edit');
    await shareItem(server, 'athlete', athlete_id, colleague, 'view');
    const measure = (day: string) => ({
      fitness_metrics: ALL_METRIC_TYPES.map((metric_type) =>
        newRow({ athlete_id, metric_type, measured_at: `${day}T07:00`, source: 'manual' }),
      ),
      daily_sleeps: [newRow({ athlete_id, date: day, source: 'manual' })],
    });
    const flags = Object.fromEntries(sharing.map((key) => [key, true]));
    const hers = measure('2026-01-10');
    await laptop.sync({ athletes: [{ ...athlete, health_sharing_settings: flags }], ...hers });
    const names = new Map<string, string>(
      hers.fitness_metrics.map(({ id, metric_type }) => [id, metric_type]),
    );
    names.set(hers.daily_sleeps[0]!.id, 'night');
    for (const reader of [coach, assistant, colleague]) {
      const seen = [
        ...(await seenBy(reader, 'fitness_metrics')),
        ...(await seenBy(reader, 'daily_sleeps')),
      ];
      expect(seen.flatMap((id) => names.get(id) ?? []).sort()).toEqual([...sees].sort());
      const { reasons } = await (await signIn(server, reader)).sync(measure('2026-01-11'));
      const written = reader === colleague ? 0 : sees.length;
      expect(reasons).toEqual(Array(names.size - written).fill('unauthorized_athlete'));
    }
  });

  test('what she changes is hers from then on', async () => {
    const { coach, phone, laptop, night } = await begin();
    await phone.sync();
    await laptop.sync({ daily_sleeps: [{ ...night, total_minutes: 480 }] });
    expect((await phone.sync()).changes.daily_sleeps).toEqual([
      { id: night.id, deleted_at: expect.any(String) },
    ]);
    expect(await seenBy(coach, 'daily_sleeps')).toEqual([]);
  });

  test('so is a cycle that she logs from the day of one of his', async () => {
    const { coach, eva, phone, laptop, athlete_id } = await begin();
    const start = { athlete_id, start_date: '2026-01-05' };
    await server.database.deleteFrom('connections').where('athlete_id', '=', athlete_id).execute();
    const his = newRow({ ...start, notes: 'Tired' });
    expect((await phone.sync({ female_cycles: [his] })).reasons).toEqual([]);
    await connectAthlete(server, athlete_id, eva);
    expect(await seenBy(coach, 'female_cycles')).toEqual([his.id]);

    await laptop.sync({ female_cycles: [newRow({ ...start, notes: 'For me alone' })] });
    expect(await seenBy(eva, 'female_cycles')).toEqual([his.id]);
    const { changes } = await phone.sync();
    expect(changes.female_cycles).toEqual([{ id: his.id, deleted_at: expect.any(String) }]);
    expect(await seenBy(coach, 'female_cycles')).toEqual([]);
  });

  test('when the coach deletes her, the profile passes to her with all that is hers', async () => {
    const { coach, eva, phone, laptop, athlete, athlete_id, night } = await begin();
    const assistant = await createUser(server, 'Iva');
    await shareItem(server, 'athlete', athlete_id, assistant, 'edit');
    const [team, event] = [newRow(), newRow()];
    const note = newRow({ athlete_id, visibility: 'private', content: 'on her' });
    const diary = newRow({ athlete_id, visibility: 'private', content: 'hers' });
    const session = newRow({ athlete_id });
    await laptop.sync({ diary_entries: [diary], shooting_sessions: [session] });
    await phone.sync({
      teams: [team],
      events: [event],
      athlete_teams: [newRow({ athlete_id, team_id: team.id })],
      event_athletes: [newRow({ athlete_id, event_id: event.id })],
      diary_entries: [note],
    });
    phone.forget();
    await phone.sync();
    // As the app deletes: the athlete with all that hangs on her.
    const run = { athletes: [removal(athlete)], daily_sleeps: [removal(night)] };
    const { reasons, changes } = await phone.sync(run);
    expect(reasons).toEqual([]);
    expect(changes.athletes).toEqual([{ id: athlete_id, share_revoked: true }]);
    for (const list of ['athletes', 'shooting_sessions', 'diary_entries', 'daily_sleeps']) {
      expect(await seenBy(coach, list)).toEqual([]);
    }

    const own = (await laptop.sync()).changes;
    expect(own.athletes).toMatchObject([{ id: athlete_id, is_owner: true, is_me: true }]);
    expect(await seenBy(eva, 'diary_entries')).toEqual([diary.id]);
    expect(await seenBy(eva, 'shooting_sessions')).toEqual([session.id]);
    expect(await seenBy(eva, 'daily_sleeps')).toEqual([night.id]);
    expect(await seenBy(eva, 'events')).toEqual([]);
    expect(await seenBy(assistant, 'athletes')).toEqual([athlete_id]);
    const places = await server.database
      .selectFrom('records')
      .select('type')
      .where('athlete_id', '=', athlete_id)
      .where('type', 'in', ['athlete_team', 'event_athlete'])
      .where('deleted_at', 'is', null)
      .execute();
    expect(places).toEqual([]);
  });

  test('nobody learns by a delete what was added after their access had ended', async () => {
    const { phone, laptop, athlete, athlete_id } = await begin();
    const viewer = await createUser(server, 'Iva');
    const tablet = await signIn(server, viewer);
    await shareItem(server, 'athlete', athlete.id, viewer);
    const before = newRow({ athlete_id });
    await laptop.sync({ shooting_sessions: [before] });
    for (const device of [phone, tablet]) await device.sync();
    await phone.call(`DELETE /athletes/${athlete.id}/share/${viewer.id}`);

    const after = {
      daily_sleeps: [newRow({ athlete_id, date: '2026-01-10' })],
      fitness_metrics: [
        newRow({ athlete_id, metric_type: 'hrv', value: 70, measured_at: '2026-01-10T07:00' }),
      ],
      female_cycles: [newRow({ athlete_id, start_date: '2026-01-10' })],
      shooting_sessions: [newRow({ athlete_id })],
      athlete_availabilities: [newRow({ athlete_id, state: 'ill', starts_on: '2026-01-10' })],
    };
    expect((await laptop.sync(after)).reasons).toEqual([]);
    const told = async (device: typeof phone) => {
      device.forget();
      return JSON.stringify((await device.sync()).changes);
    };
    const [coachs, viewers] = [await told(phone), await told(tablet)];
    const hidden = [after.daily_sleeps, after.fitness_metrics, after.female_cycles].flat();
    for (const { id } of hidden) expect(coachs).not.toContain(id);
    for (const { id } of Object.values(after).flat()) expect(viewers).not.toContain(id);
    expect(coachs + viewers).not.toContain(':hrv:');
    expect(viewers).toContain(before.id);
  });

  test.each(['team', 'switch', 'restriction', 'deleted account'])(
    'nor when it ends by a %s, and they ask only afterwards',
    async (reason) => {
      const { phone, laptop, athlete, athlete_id } = await begin();
      const viewer = await createUser(server, 'Iva');
      const tablet = await signIn(server, viewer);
      const team = newRow();
      const place = newRow({ athlete_id, team_id: team.id });
      await phone.sync({ teams: [team], athlete_teams: [place] });
      await shareItem(server, 'team', team.id, viewer, 'edit');
      const sharing = (share_sleep: boolean) => ({
        athletes: [{ ...athlete, health_sharing_settings: { share_sleep } }],
      });
      const before = newRow({ athlete_id, date: '2026-01-10' });
      await laptop.sync({ ...sharing(true), daily_sleeps: [before] });
      expect(JSON.stringify((await tablet.sync()).changes)).toContain(before.id);

      if (reason === 'team') await phone.sync({ athlete_teams: [removal(place)] });
      if (reason === 'switch') await laptop.sync(sharing(false));
      if (reason === 'restriction') {
        await laptop.call('POST /consent/restriction', { purposes: ['sharing'] });
      }
      if (reason === 'deleted account') {
        const deletion = { password, confirm_deletion: true };
        expect((await phone.call('DELETE /auth/account', deletion)).status).toBe(200);
      }
      const after = newRow({ athlete_id, date: '2026-01-11' });
      await laptop.sync({ daily_sleeps: [after] });
      await laptop.sync({ daily_sleeps: [removal(after)] });
      const told = JSON.stringify((await tablet.sync()).changes);
      expect(told).toContain(reason === 'switch' ? before.id : athlete_id);
      expect(told).not.toContain(after.id);
    },
  );

  test('what she recorded goes with her account, and what the coach recorded stays', async () => {
    const { coach, laptop, athlete, athlete_id, night } = await begin();
    const shared = { ...athlete, health_sharing_settings: { share_hrv: true } };
    const hrv = newRow({
      athlete_id,
      metric_type: 'hrv',
      value: 70,
      measured_at: '2026-01-10T07:00',
    });
    await laptop.sync({
      athletes: [shared],
      daily_sleeps: [newRow({ athlete_id, date: '2026-01-10' })],
      fitness_metrics: [hrv, newRow({ ...hrv, id: randomUUID(), metric_type: 'weight' })],
    });
    const deletion = { password, confirm_deletion: true };
    expect((await laptop.call('DELETE /auth/account', deletion)).status).toBe(200);
    expect(await seenBy(coach, 'daily_sleeps')).toEqual([night.id]);
    expect(await seenBy(coach, 'fitness_metrics')).toHaveLength(1);
  });
});
