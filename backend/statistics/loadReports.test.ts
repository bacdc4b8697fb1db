/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { computeTrainingLoad } from '@/features/trainingload/model/trainingLoad';
import { addDays, parseDate, toDateString } from '@/shared/days';
import type { Server } from '../createServer';
import { callApi } from '../testing/callApi';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

type Caller = Awaited<ReturnType<typeof signIn>>;

const today = new Date().toISOString().slice(0, 10);
const dayFrom = (days: number, day = today) => toDateString(addDays(parseDate(day), days));

/** A coach, her athlete Eva and whoever else wants to know how Eva is doing. */
describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  let phone: Caller;
  let coach: Awaited<ReturnType<typeof createUser>>;
  const eva = { id: '', firstname: 'Eva', health_sharing_settings: {} };

  /** An hour on skis on each of the days. */
  async function train(...days: string[]) {
    const entries = days.map((entry_date) =>
      newRow({ athlete_id: eva.id, entry_date, entry_type: 'training', visibility: 'coach' }),
    );
    const hour = { activity_type: 'skiing', duration_minutes: 60, intensity: 5, distance_km: 12.5 };
    const activities = entries.map(({ id }) => newRow({ diary_entry_id: id, ...hour }));
    await phone.sync({ diary_entries: entries, diary_activities: activities });
  }
  const share = (share_training_load: boolean) =>
    phone.sync({ athletes: [{ ...eva, health_sharing_settings: { share_training_load } }] });
  const load = (caller: Caller, query = '') =>
    caller.call(`GET /diary-entries/pmc?athlete_id=${eva.id}${query}`);

  beforeAll(async () => {
    server = await database.startServer();
  });

  beforeEach(async () => {
    coach = await createUser(server, 'Jana');
    phone = await signIn(server, coach);
    eva.id = randomUUID();
    await phone.sync({ athletes: [eva] });
  });

  test.each([
    { who: 'owner', hidden: 200, shared: 200 },
    { who: 'connected athlete', hidden: 200, shared: 200 },
    { who: 'coach of a connected athlete', hidden: 403, shared: 200 },
    { who: 'editor', hidden: 403, shared: 200 },
    { who: 'viewer', hidden: 403, shared: 200 },
    { who: 'team viewer', hidden: 403, shared: 403 },
    { who: 'stranger', hidden: 403, shared: 403 },
  ])('$who: $hidden, and $shared for a load that is shared', async (given) => {
    const { who, hidden, shared } = given;
    await train(today);
    const user = await createUser(server, 'Petr');
    const connect = () => connectAthlete(server, eva.id, user);
    if (who === 'editor') await shareItem(server, 'athlete', eva.id, user, 'edit');
    if (who === 'viewer') await shareItem(server, 'athlete', eva.id, user, 'view');
    if (who === 'team viewer') {
      const team = newRow({ name: 'A' });
      const member = newRow({ team_id: team.id, athlete_id: eva.id });
      await phone.sync({ teams: [team], athlete_teams: [member] });
      await shareItem(server, 'team', team.id, user, 'view');
    }
    const isOwner = who === 'owner' || who.startsWith('coach');
    const caller = isOwner ? phone : await signIn(server, user);
    for (const [isShared, status] of [
      [false, hidden],
      [true, shared],
    ] as const) {
      // Only the athlete decides once she is there.
      await share(isShared);
      if (who.includes('connected')) await connect();
      const routes = ['pmc', 'pmc/forecast', 'pmc/planned-projection'];
      for (const route of routes) {
        const answer = await caller.call(`GET /diary-entries/${route}?athlete_id=${eva.id}`);
        expect([route, answer.status, answer.body.error_code]).toEqual([route, status, undefined]);
      }
      await server.database.deleteFrom('connections').execute();
    }
  });

  test.each([
    { case: 'no consent of the athlete', consents: [], seen: 403, compared: 1 },
    { case: 'analytics', restriction: 'analytics', seen: 403, compared: 0 },
    { case: 'profiling', objection: 'profiling', seen: 403, compared: 0 },
    { case: 'coach access', restriction: 'coach_access', seen: 403, compared: 0 },
    { case: 'marketing', restriction: 'marketing', seen: 200, compared: 1 },
  ])('$case: the coach gets $seen', async (given) => {
    const { restriction, objection, seen, compared } = given;
    await share(true);
    const consents = given.consents ?? (['health_data'] as const);
    const user = await createUser(server, 'Eva', ['terms_privacy', ...consents]);
    await connectAthlete(server, eva.id, user);
    const own = await signIn(server, user);
    if (restriction) await own.call('POST /consent/restriction', { purposes: [restriction] });
    if (objection) await own.call('POST /consent/objection', { types: [objection] });
    const answer = await load(phone);
    expect([answer.status, answer.body.error_code]).toEqual([seen, undefined]);

    const other = newRow({ firstname: 'Ida' });
    await phone.sync({ athletes: [other] });
    const query = `athlete_ids[]=${eva.id}&athlete_ids[]=${other.id}`;
    const { body } = await phone.call(`GET /athletes/diary-comparison?${query}`);
    expect(body.data.athletes).toHaveLength(1 + compared);
  });

  test('readers without a consent of their own are told so, if they have the right', async () => {
    const user = await createUser(server, 'Petr', ['terms_privacy']);
    await shareItem(server, 'athlete', eva.id, user);
    const reader = await signIn(server, user);
    expect((await load(reader)).body.error_code).toBeUndefined();
    await share(true);
    const { status, body } = await load(reader);
    expect([status, body.error_code]).toEqual([403, 'CONSENT_REQUIRED']);
  });

  test('the series ends on the reader’s own day, and reckons as the app does', async () => {
    expect((await load(phone)).body).toEqual({ data: null });
    await train(dayFrom(-120), dayFrom(-20), dayFrom(-1), today, dayFrom(1));
    const headers = { Authorization: `Bearer ${phone.token}` };
    for (const day of [dayFrom(-1), today, dayFrom(1)]) {
      const route = `GET /diary-entries/pmc?athlete_id=${eva.id}&days=60`;
      const { body } = await callApi(server, route, undefined, { ...headers, 'X-Today': day });
      const { data, current } = body.data;
      const trained = [-120, -20, -1, 0, 1].map((days) => dayFrom(days));
      const dailyTss = new Map(trained.map((each) => [each, 54.76]));
      expect(data).toHaveLength(60);
      expect(data.at(-1)).toEqual({ date: day, ...computeTrainingLoad(dailyTss, parseDate(day)) });
      const first = parseDate(dayFrom(-59, day));
      expect(data[0]).toMatchObject(computeTrainingLoad(dailyTss, first));
      expect(current.form_status).toBe(current.tsb < -10 ? 'fatigued' : 'neutral');
    }
    expect((await load(phone, '&days=366')).status).toBe(200);
    expect((await load(phone, '&days=367')).status).toBe(422);
  });

  test('two weeks without training bring an athlete into race form', async () => {
    const forecast = async () => {
      const route = `GET /diary-entries/pmc/forecast?athlete_id=${eva.id}`;
      const headers = { Authorization: `Bearer ${phone.token}`, 'Accept-Language': 'de' };
      return (await callApi(server, route, undefined, headers)).body.data;
    };
    expect((await forecast()).forecast).toEqual([]);
    await train(...Array.from({ length: 90 }, (_, days) => dayFrom(-days)));
    const { forecast: days, recommendation, optimal_race_dates } = await forecast();
    expect(days).toHaveLength(14);
    expect([days[0].date, days[13].date]).toEqual([dayFrom(1), dayFrom(14)]);
    const inForm = days.filter(({ tsb }: { tsb: number }) => tsb >= 10 && tsb <= 25);
    expect(inForm.length).toBeGreaterThan(0);
    expect(optimal_race_dates).toEqual(inForm.map(({ date }: { date: string }) => date));
    expect(recommendation).toContain('Form');
  });

  test.each([
    { history: 'one training', days: 1, ago: 28, hours: 1, said: 'Steady training builds' },
    { history: 'steady training, then rest', days: 80, ago: 10, hours: 1, said: 'in a few days' },
    { history: 'hard training, then rest', days: 80, ago: 10, hours: 2, said: 'More than rested' },
  ])('what race form needs after $history', async ({ days, ago, hours, said }) => {
    const trained = Array.from({ length: days }, (_, day) => dayFrom(-ago - day));
    for (let hour = 0; hour < hours; hour++) await train(...trained);
    const { body } = await phone.call(`GET /diary-entries/pmc/forecast?athlete_id=${eva.id}`);
    expect(body.data.recommendation).toContain(said);
  });

  test('a plan is projected from tomorrow, once there is a history', async () => {
    const project = async () => {
      const route = `GET /diary-entries/pmc/planned-projection?athlete_id=${eva.id}&days=7`;
      return (await phone.call(route)).body.data;
    };
    await train(dayFrom(-27));
    expect(await project()).toMatchObject({ reason: 'no_active_plan' });
    const tomorrow = dayFrom(1);
    const session = newRow({
      session_type: 'endurance_lsd',
      day_of_week: parseDate(tomorrow).getDay() || 7,
      duration_minutes: 60,
      intensity: 5,
    });
    const plan = newRow({
      ...{
        athlete_id: eva.id,
        name: 'Winter',
        type: 'build',
        status: 'active',
        is_template: false,
      },
      ...{ start_date: tomorrow, end_date: dayFrom(7) },
      weeks: [newRow({ week_number: 1, planned_sessions: [session] })],
    });
    await phone.sync({ training_plans: [plan] });
    expect(await project()).toMatchObject({ reason: 'not_enough_history' });
    await train(dayFrom(-28));
    const { projection, plan: projected } = await project();
    expect(projected).toEqual({ name: 'Winter' });
    expect(projection).toHaveLength(7);
    const dailyTss = new Map([-28, -27, 1].map((days) => [dayFrom(days), 54.76]));
    const load = computeTrainingLoad(dailyTss, parseDate(dayFrom(7)));
    expect(projection.at(-1)).toEqual({ date: dayFrom(7), ...load });
  });

  test('diaries are compared in the order of the ids, without strangers', async () => {
    const ida = newRow({ firstname: 'Ida', lastname: 'Berg' });
    await phone.sync({ athletes: [ida] });
    await train(today, today, dayFrom(-6), dayFrom(-7));
    const compare = (ids: string[]) => {
      const query = ids.map((id) => `athlete_ids[]=${id}`).join('&');
      return phone.call(`GET /athletes/diary-comparison?${query}&period=7d`);
    };
    const { body } = await compare([ida.id, randomUUID(), eva.id]);
    const none = { total_distance: 0, total_duration: 0, consistency_rate: 0, session_count: 0 };
    expect(body.data.athletes).toEqual([
      { athlete_id: ida.id, name: 'Ida Berg', metrics: none },
      {
        athlete_id: eva.id,
        name: 'Eva',
        metrics: {
          total_distance: 37.5,
          total_duration: 180,
          consistency_rate: 29,
          session_count: 3,
        },
      },
    ]);
    expect((await compare([eva.id])).status).toBe(422);
    expect((await compare(Array(7).fill(eva.id))).status).toBe(422);
  });

  test('rounds and bouts add up over the weeks before each day', async () => {
    const shot = (target_number: number, position_x = 50) =>
      newRow({ target_number, shot_number: 1, position_x, position_y: 50 });
    const shoot = (session_date: string, fields: object) =>
      newRow({ athlete_id: eva.id, type: 'training', stance: 'prone', session_date, ...fields });
    const board = { target_number: 1, hits: [true, true, true, false, false] };
    const report = async (route: string, caller = phone) =>
      (await caller.call(`GET ${route}athlete_id=${eva.id}`)).body.data;

    const old = shoot(dayFrom(-200), { shots: [shot(1)] });
    await phone.sync({ shooting_sessions: [old] });
    const volume = '/shooting-stats/range-volume?days=10&';
    expect(await report(volume)).toMatchObject({
      has_data: false,
      last_session_date: dayFrom(-200),
      total: { range_days: 0 },
    });
    const sessions = [
      // The board takes the place of the shot on its target.
      shoot(today, { shots: [shot(1), shot(2), shot(2, 99)], dry_fire_results: [board] }),
      shoot(dayFrom(-7), { shots: [shot(1)] }),
      shoot(dayFrom(-20), { shots: [shot(1), shot(3)] }),
    ];
    await phone.sync({ shooting_sessions: sessions });
    const { data, ...summary } = await report(volume);
    expect(data).toHaveLength(10);
    expect(data[0]).toMatchObject({ date: dayFrom(-9), rounds_7: 0, rounds_28: 2, bouts_28: 2 });
    expect(summary).toMatchObject({
      has_data: true,
      current: { rounds_7: 7, rounds_28: 10, bouts_7: 2, bouts_28: 5 },
      total: { range_days: 2 },
      last_session_date: today,
    });
    const range = `start_date=${dayFrom(-7)}&end_date=${today}`;
    const recorded = await report(`/diary-entries/shooting-stats?${range}&`);
    expect(recorded).toEqual({ total_sessions: 2, total_shots: 8, hit_percentage: 62.5 });

    const stranger = await signIn(server, await createUser(server, 'Petr'));
    for (const route of [volume, `/diary-entries/shooting-stats?${range}&`]) {
      const { status } = await stranger.call(`GET ${route}athlete_id=${eva.id}`);
      expect(status).toBe(403);
    }
  });
});
