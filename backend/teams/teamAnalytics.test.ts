/** @jest-environment node */

import { accuracyOf } from '@/features/shooting/model/dryFireBoard';
import { teamCompliance } from '@/features/teams/compliance/teamCompliance';
import { teamDashboard } from '@/features/teams/detail/teamDashboard';
import type { TeamAnalyticsDetail } from '@/features/teams/model/teamReports';
import { addDays, lastNDayKeys, parseDate, toDateString } from '@/shared/days';
import { getDaysOfWeek, snapToWeekStart } from '@/shared/weeks';
import type { Server } from '../createServer';
import { callApi } from '../testing/callApi';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { openDevice } from '../testing/openDevice';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

type Caller = Awaited<ReturnType<typeof signIn>>;

const today = new Date().toISOString().slice(0, 10);
const dayFrom = (days: number, day = today) => toDateString(addDays(parseDate(day), days));

/** On two boards of five. */
const shoot = ({ id }: { id: string }, hits: number) =>
  newRow({
    ...{ athlete_id: id, type: 'training', stance: 'prone', session_date: today },
    dry_fire_results: [1, 2].map((target_number) => ({
      target_number,
      hits: [1, 2, 3, 4, 5].map((slot) => (target_number - 1) * 5 + slot <= hits),
    })),
  });

/** An hour on skis on each of four weeks' days, which makes 28 times 54.76 TSS. */
function train({ id }: { id: string }) {
  const hour = { activity_type: 'skiing', duration_minutes: 60, intensity: 5, distance_km: 12 };
  const day = { athlete_id: id, entry_type: 'training', visibility: 'coach' };
  const entries = lastNDayKeys(28, parseDate(today)).map((entry_date) =>
    newRow({ ...day, entry_date }),
  );
  return {
    diary_entries: entries,
    diary_activities: entries.map((entry) => newRow({ diary_entry_id: entry.id, ...hour })),
  };
}

/** A week's heart rate variability that drops to three quarters today. */
const measure = ({ id }: { id: string }) =>
  lastNDayKeys(7, parseDate(today)).map((day) =>
    newRow({
      ...{ athlete_id: id, metric_type: 'hrv', unit: 'ms', source: 'manual' },
      ...{ measured_at: `${day}T06:00:00.000Z`, value: day === today ? 45 : 60 },
    }),
  );

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  const names = ['Jana', 'Petr', 'Karel', 'Eva', 'Ida', 'Lea', 'Otto'] as const;
  const users = {} as Record<(typeof names)[number], { id: string; email: string }>;
  const callers = {} as Record<(typeof names)[number], Caller>;
  const memberOf = (team: { id: string }, athlete: { id: string }) =>
    newRow({ team_id: team.id, athlete_id: athlete.id });
  const team = newRow({ name: 'Juniors', color: '#112233' });
  const reportOn = async (
    caller: Caller,
    { id }: { id: string },
    query = '',
    language = 'en',
  ): Promise<TeamAnalyticsDetail> => {
    const headers = { Authorization: `Bearer ${caller.token}`, 'Accept-Language': language };
    const route = `GET /team-analytics/teams/${id}${query}`;
    return (await callApi(server, route, undefined, headers)).body.data;
  };

  /**
   * Jana's team, which Petr may edit and Karel may see. Eva shares her load and readiness, Ida nothing, and Lea
   * wants nothing worked out. Max is a profile without an account.
   */
  beforeAll(async () => {
    server = await database.startServer();
    for (const name of names) {
      users[name] = await createUser(server, name);
      callers[name] = await signIn(server, users[name]);
    }
    const { Jana: jana } = callers;
    const health_sharing_settings = { share_training_load: true, share_hrv: true };
    const eva = newRow({ firstname: 'Eva', health_sharing_settings });
    const ida = newRow({ firstname: 'Ida' });
    const lea = newRow({ firstname: 'Lea', health_sharing_settings });
    const max = newRow({ firstname: 'Max' });
    const guest = newRow({ firstname: 'Guest', is_guest: true });
    const former = newRow({ firstname: 'Old', archived_at: `${today}T00:00:00.000Z` });
    const athletes = [eva, ida, lea, max, guest, former];
    await jana.sync({
      ...{ athletes, teams: [team] },
      athlete_teams: athletes.map((athlete) => memberOf(team, athlete)),
      shooting_sessions: athletes.map((athlete, index) => shoot(athlete, 9 - index)),
    });
    for (const athlete of [eva, ida, lea, max]) await jana.sync(train(athlete));
    for (const [athlete, name] of [
      [eva, 'Eva'],
      [ida, 'Ida'],
      [lea, 'Lea'],
    ] as const) {
      await connectAthlete(server, athlete.id, users[name]);
      await callers[name].sync({ fitness_metrics: measure(athlete) });
    }
    await shareItem(server, 'team', team.id, users.Petr, 'edit');
    await shareItem(server, 'team', team.id, users.Karel, 'view');
    await callers.Lea.call('POST /consent/restriction', { purposes: ['analytics'] });
  });

  test.each([
    { reader: 'Jana', loaded: ['Eva', 'Max'], measured: ['Eva'] },
    { reader: 'Petr', loaded: ['Eva'], measured: ['Eva'] },
    { reader: 'Karel', loaded: [], measured: [] },
  ] as const)('$reader sees the load of $loaded and the readiness of $measured', async (given) => {
    const { reader, loaded, measured } = given;
    const report = await reportOn(callers[reader], team);
    expect(report.hidden_count).toBe(1);
    expect(report.overview).toEqual({
      // The guest's shots count for the team, as on its page.
      ...{ athletes: 3, active: 3, avg_accuracy: 70, sessions_week: 4, sessions_month: 4 },
      ...{ total_load: loaded.length * 1533, total_km: loaded.length * 28 * 12 },
      ...{ readiness_n: measured.length, readiness_rest: measured.length },
      ...{ readiness_ready: 0, readiness_caution: 0 },
    });
    const namesOf = (rows: { name: string }[]) => rows.map(({ name }) => name);
    expect(namesOf(report.rows)).toEqual(['Eva', 'Ida', 'Max']);
    expect(namesOf(report.leaderboard)).toEqual(['Eva', 'Ida', 'Max']);
    expect(namesOf(report.rows.filter(({ load }) => load > 0))).toEqual(loaded);
    expect(namesOf(report.rows.filter(({ readiness }) => readiness === 'rest'))).toEqual(measured);
    // Max's would be Jana's to see, if he had any.
    expect(namesOf(report.readiness_heatmap.rows.filter(({ shared }) => shared))).toEqual(loaded);
    expect(report.alerts.map(({ name, type }) => [name, type])).toEqual(
      loaded.map((name) => [name, 'monotony_high']),
    );
  });

  test.each([
    { reader: 'Jana', total: 3, accuracy: 76.7, first: 'Eva' },
    { reader: 'Karel', total: 3, accuracy: 76.7, first: 'Eva' },
    { reader: 'Lea', total: 1, accuracy: 70, first: 'Lea' },
    { reader: 'Otto', total: 0, accuracy: null, first: undefined },
  ] as const)(
    '$reader’s roster has $total athletes',
    async ({ reader, total, accuracy, first }) => {
      const ask = async (path: string) =>
        (await callers[reader].call(`GET /team-analytics/${path}`)).body.data;
      expect(await ask('overview')).toEqual({
        ...{ total_athletes: total, active_athletes: total, average_accuracy: accuracy },
        ...{ sessions_this_week: total, sessions_this_month: total },
      });
      const { leaderboard } = await ask('leaderboard?limit=1');
      expect(leaderboard[0]?.name).toBe(first);
      const { team_trend } = await ask('trends?period=90d');
      expect(team_trend).toHaveLength(13);
      expect(team_trend[12]).toEqual({ accuracy: accuracy ?? 0, sessions_count: total });
      expect(await ask('needs-attention')).toEqual({ alerts: [] });
    },
  );

  test.each(['Eva', 'Otto'] as const)('%s doesn’t see the team', async (name) => {
    expect((await callers[name].call(`GET /team-analytics/teams/${team.id}`)).status).toBe(404);
  });

  test('a team’s page on the device tells the same', async () => {
    const athletes = [
      newRow({ firstname: 'Eva' }),
      newRow({ firstname: 'Guest', is_guest: true }),
      newRow({ firstname: 'Old', archived_at: `${today}T00:00:00.000Z` }),
    ];
    const squad = newRow({ name: 'Seniors' });
    // Between the two hit zones: a hit only where somebody stands.
    const withShots = (session: ReturnType<typeof shoot>) => ({
      ...session,
      shots: (['prone', 'standing', null] as const).map((stance, index) =>
        newRow({
          ...{ shooting_session_id: session.id, stance, target_number: 3 },
          ...{ shot_number: index + 1, position_x: 75, position_y: 50 },
        }),
      ),
    });
    const sessions = athletes.flatMap((athlete) => [
      withShots(shoot(athlete, 7)),
      { ...shoot(athlete, 10), session_date: dayFrom(-29) },
      { ...shoot(athlete, 0), session_date: dayFrom(-30) },
    ]);
    await callers.Jana.sync({
      ...{ athletes, teams: [squad], shooting_sessions: sessions },
      athlete_teams: athletes.map((athlete) => memberOf(squad, athlete)),
    });
    const device = openDevice(server);
    await device.signIn(users.Jana.email);
    await device.sync();
    const page = teamDashboard(device.state, squad.id, today);
    expect(page).toMatchObject({ hits: 36, shots: 46 });
    expect((await reportOn(callers.Jana, squad)).overview).toMatchObject({
      avg_accuracy: accuracyOf(page),
      sessions_week: page.sessionsThisWeek,
      sessions_month: page.sessionsThisMonth,
    });
  });

  describe('with plans', () => {
    const monday = snapToWeekStart(today, 'monday');
    const planned = (days: number[]) =>
      days.map((day_of_week) => newRow({ session_type: 'endurance_lsd', day_of_week }));
    const follow = ({ id }: { id: string }, start: string, weeks: ReturnType<typeof planned>[]) =>
      newRow({
        ...{ athlete_id: id, name: 'Winter', type: 'build', status: 'active', is_template: false },
        ...{ start_date: start, end_date: dayFrom(7 * weeks.length - 1, start), created_at: start },
        weeks: weeks.map((planned_sessions, index) =>
          newRow({ week_number: index + 1, planned_sessions }),
        ),
      });

    test('a week tells who kept to the plan, and a new one nothing yet', async () => {
      const [eva, ida, max] = ['Eva', 'Ida', 'Max'].map((firstname) => newRow({ firstname }));
      const squad = newRow({ name: 'Seniors' });
      const before = dayFrom(-7, monday);
      // On the Sunday of this week nothing is due before its end.
      const done = planned([1, 2, 3]);
      const plans = [
        follow(eva!, before, [done, planned([7])]),
        follow(ida!, monday, [planned([7])]),
      ];
      const log = (index: number, status: string) =>
        newRow({ planned_session_id: done[index]!.id, completed_date: before, status });
      await callers.Jana.sync({
        ...{ athletes: [eva!, ida!, max!], teams: [squad], training_plans: plans },
        athlete_teams: [eva!, ida!, max!].map((athlete) => memberOf(squad, athlete)),
        plan_completions: [log(0, 'completed'), log(1, 'partial')],
      });
      const { compliance: now } = await reportOn(callers.Jana, squad);
      expect(now).toMatchObject({ week_start: monday, is_current_week: true, team_average: null });
      const { compliance } = await reportOn(callers.Jana, squad, `?week=${now!.prev_week}`);
      expect(compliance).toMatchObject({
        ...{ week_start: before, is_current_week: false, next_week: monday, team_average: 50 },
        rows: [
          { name: 'Eva', percentage: 50 },
          { name: 'Ida', percentage: 0 },
        ],
      });
      const statuses = compliance!.rows[0]!.daily.map(({ status }) => status);
      expect(statuses).toEqual(['completed', 'partial', 'missed', 'none', 'none', 'none', 'none']);
    });

    test('a plan given anew takes away nothing that was done, on server and device', async () => {
      const eva = newRow({ firstname: 'Eva' });
      const squad = newRow({ name: 'Seniors' });
      const before = dayFrom(-7, monday);
      const done = planned([1, 2]);
      const old = follow(eva, before, [done, planned([])]);
      await callers.Jana.sync({
        ...{ athletes: [eva], teams: [squad], athlete_teams: [memberOf(squad, eva)] },
        training_plans: [old],
        plan_completions: done.map(({ id }) =>
          newRow({ planned_session_id: id, completed_date: before, status: 'completed' }),
        ),
      });
      const next = { ...follow(eva, before, [planned([1, 2, 3]), planned([])]), created_at: today };
      const archived = { ...old, status: 'archived', updated_at: new Date().toISOString() };
      await callers.Jana.sync({ training_plans: [archived, next] });
      const { compliance } = await reportOn(callers.Jana, squad, `?week=${before}`);
      expect(compliance!.rows).toMatchObject([{ name: 'Eva', percentage: 100 }]);
      const device = openDevice(server);
      await device.signIn(users.Jana.email);
      await device.sync();
      const { rows } = teamCompliance(device.state, getDaysOfWeek(before, 'monday'), today);
      expect(rows.filter(({ athleteId }) => athleteId === eva.id)).toMatchObject([
        { weeklyPercentage: 100 },
      ]);

      // Nor does the end of the plan.
      const ended = { status: 'completed', updated_at: new Date().toISOString() };
      await callers.Jana.sync({ training_plans: [{ ...next, ...ended }] });
      const { compliance: after } = await reportOn(callers.Jana, squad, `?week=${before}`);
      expect(after!.rows).toMatchObject([{ name: 'Eva', percentage: 100 }]);
      await device.sync();
      const since = teamCompliance(device.state, getDaysOfWeek(before, 'monday'), today);
      expect(since.rows.map(({ athleteId }) => athleteId)).toContain(eva.id);
    });

    test('whoever is behind is named in the reader’s language, whatever week is shown', async () => {
      const eva = newRow({ firstname: 'Eva' });
      const squad = newRow({ name: 'Seniors' });
      const everyDay = () => planned([1, 2, 3, 4, 5, 6, 7]);
      const plan = follow(eva, dayFrom(-14, monday), [everyDay(), everyDay(), everyDay()]);
      await callers.Jana.sync({
        ...{ athletes: [eva], teams: [squad], training_plans: [plan] },
        ...{ athlete_teams: [memberOf(squad, eva)], shooting_sessions: [shoot(eva, 10)] },
      });
      const { alerts } = await reportOn(callers.Jana, squad, '?week=2020-01-06', 'de');
      expect(alerts).toMatchObject([{ type: 'low_compliance', message: '7 verpasste Tage' }]);
    });
  });
});
