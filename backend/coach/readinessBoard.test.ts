/** @jest-environment node */

import type { CoachBoard } from '@/features/teams/model/readinessBoard';
import { addDays, parseDate, toDateString } from '@/shared/days';
import { changePreferences } from '../accounts/users';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { mailsTo } from '../testing/mailedLink';
import { newRow } from '../testing/newRow';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';
import { storeUnchecked } from '../testing/storeUnchecked';
import { sendReadinessMails } from './readinessMails';

type Caller = Awaited<ReturnType<typeof signIn>>;

const today = new Date().toISOString().slice(0, 10);
const daysAgo = (days: number) => toDateString(addDays(parseDate(today), -days));

const write = (athlete: { id: string }, days: number, fields: object = {}) =>
  newRow({
    ...{ athlete_id: athlete.id, entry_date: daysAgo(days), visibility: 'coach' },
    ...{ entry_type: 'training', ...fields },
  });
const checkIn = (athlete: { id: string }, days: number, muscle_soreness: number) =>
  write(athlete, days, { entry_type: 'daily_check_in', muscle_soreness });

const shoot = (athlete: { id: string }, days: number) =>
  newRow({
    ...{ athlete_id: athlete.id, type: 'training', stance: 'prone' },
    session_date: daysAgo(days),
  });

/** The values of successive days, of which the last one is so many days ago. */
const measure = (athlete: { id: string }, values: readonly number[], last = 0) =>
  values.map((value, index) =>
    newRow({
      ...{ athlete_id: athlete.id, metric_type: 'hrv', value, unit: 'ms', source: 'manual' },
      measured_at: `${daysAgo(last + values.length - 1 - index)}T06:00:00.000Z`,
    }),
  );
const tiredToday = [60, 60, 60, 60, 60, 10];

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  let coach: { id: string; email: string };
  let phone: Caller;

  beforeAll(async () => {
    server = await database.startServer();
  });

  beforeEach(async () => {
    coach = await createUser(server, 'Jana');
    phone = await signIn(server, coach);
  });

  const board = async (caller = phone): Promise<CoachBoard> =>
    (await caller.call('GET /coach/readiness-board')).body.data;
  const rowOf = ({ rows }: CoachBoard, { id }: { id: string }) =>
    rows.find(({ athlete_id }) => athlete_id === id);

  /** Jana's athlete, who has an account and records her own values. */
  async function connectEva(health_sharing_settings: object) {
    const eva = newRow({ firstname: 'Eva', health_sharing_settings });
    await phone.sync({ athletes: [eva] });
    const user = await createUser(server, 'Eva');
    await connectAthlete(server, eva.id, user);
    return { eva, user, own: await signIn(server, user) };
  }

  test.each([
    { sharing: { share_hrv: true }, signal: 'rest', shared: true },
    // It opens the same values, though not for this.
    { sharing: { share_recovery: true }, signal: 'no_data', shared: false },
    { sharing: { share_hrv: true }, limit: 'profiling', signal: undefined, shared: undefined },
    { sharing: { share_hrv: true }, ownLimit: true, signal: 'no_data', shared: false },
  ])('$sharing, limits of athlete and coach $limit $ownLimit: $signal', async (given) => {
    const { sharing, limit, ownLimit = false, signal, shared } = given;
    const { eva, own } = await connectEva(sharing);
    await own.sync({ fitness_metrics: measure(eva, tiredToday) });
    if (limit) await own.call('POST /consent/objection', { types: [limit] });
    if (ownLimit) await phone.call('POST /consent/restriction', { purposes: ['analytics'] });
    const seen = await board();
    expect(rowOf(seen, eva)?.label_code).toBe(signal);
    expect(seen.heatmap.rows.map((row) => row.shared)).toEqual(
      shared === undefined ? [] : [shared],
    );
    expect(seen.heatmap.shared_count).toBe(shared ? 1 : 0);
    expect(seen.rollup).toMatchObject({
      readiness_n: shared ? 1 : 0,
      readiness_rest: shared ? 1 : 0,
    });
    expect(seen.attention.map(({ severity, reason_codes }) => [severity, ...reason_codes])).toEqual(
      shared ? [[0, 'low_recovery']] : [],
    );
    expect(seen.analytics_restricted).toBe(ownLimit);
    // Nobody keeps an athlete's own values from her.
    expect(rowOf(await board(own), eva)?.label_code).toBe('rest');
  });

  test('guests and archived athletes stand on no board', async () => {
    const event = newRow({ name: 'Cup', event_date: today, type: 'competition' });
    await phone.sync({
      events: [event],
      athletes: [
        newRow({ firstname: 'Zoe' }),
        newRow({ firstname: 'Ada' }),
        newRow({ firstname: 'Gone', archived_at: new Date().toISOString() }),
        newRow({ firstname: 'Guest', is_guest: true, guest_event_id: event.id }),
      ],
    });
    expect((await board()).rows.map(({ name }) => name)).toEqual(['Ada', 'Zoe']);
  });

  test('whoever missed the sessions of the last week is behind on the plan', async () => {
    const [ada, ida] = [newRow({ firstname: 'Ada' }), newRow({ firstname: 'Ida' })];
    const session = (day_of_week: number) =>
      newRow({ day_of_week, session_type: 'endurance_lsd', duration_minutes: 60 });
    const weekOf = (week_number: number) =>
      newRow({ week_number, planned_sessions: [1, 2, 3, 4, 5, 6, 7].map(session) });
    const planOf = ({ id }: { id: string }, start_date: string) =>
      newRow({
        ...{ athlete_id: id, name: 'Winter', type: 'build', status: 'active', is_template: false },
        ...{ start_date, end_date: daysAgo(-30), created_at: start_date },
        weeks: [weekOf(1), weekOf(2)],
      });
    const [late, fresh] = [planOf(ada, daysAgo(7)), planOf(ida, today)];
    await phone.sync({ athletes: [ada, ida], training_plans: [late, fresh] });
    const weekday = parseDate(today).getDay() || 7;
    const [done] = late.weeks[1]!.planned_sessions.filter((each) => each.day_of_week === weekday);
    await phone.sync({
      plan_completions: [
        newRow({ planned_session_id: done!.id, completed_date: today, status: 'completed' }),
      ],
    });
    const { attention, rows, rollup } = await board();
    expect(attention.map(({ name, reason_codes }) => [name, ...reason_codes])).toEqual([
      ['Ada', 'behind_on_plan'],
    ]);
    expect(rows.map(({ plan }) => plan)).toEqual([
      { week: 2, done: 1, planned: 7 },
      { week: 1, done: 0, planned: 7 },
    ]);
    expect(rollup).toMatchObject({ plans_active: 2, off_plan: 0, week_pct: 7 });
  });

  test('overtraining is counted among those whose form is known, and without consent nobody’s is', async () => {
    const [ada, ida] = [newRow({ firstname: 'Ada' }), newRow({ firstname: 'Ida' })];
    const entries = [30, 1, 0].map((days) => write(ada, days));
    await phone.sync({ athletes: [ada, ida], diary_entries: [...entries, write(ida, 0)] });
    const run = { activity_type: 'running', duration_minutes: 400, intensity: 10 };
    await phone.sync({
      diary_activities: entries.map(({ id }) => newRow({ diary_entry_id: id, ...run })),
    });
    expect((await board()).rollup).toMatchObject({ form_n: 1, overtrained: 1 });
    const health = { consent_type: 'health_data', confirm_data_deletion: true };
    await phone.call('POST /consent/withdraw', health);
    expect((await board()).rollup).toMatchObject({ form_n: 0, overtrained: 0 });
  });

  test('an injured athlete is ready for nothing, and the coach reads no more than that', async () => {
    const { eva, own } = await connectEva({ share_hrv: true });
    await own.sync({ fitness_metrics: measure(eva, [60, 60, 60, 60, 60, 60]) });
    expect((await board()).rollup).toMatchObject({ ready: 1, readiness_ready: 1 });
    await own.sync({
      athlete_availabilities: [
        newRow({ athlete_id: eva.id, state: 'injured', starts_on: today, ends_on: null }),
      ],
    });
    const seen = await board();
    expect(rowOf(seen, eva)).toMatchObject({ label_code: 'unavailable', tone: 'muted' });
    expect(seen.rollup).toMatchObject({ ready: 0, readiness_ready: 0 });
    expect(rowOf(await board(own), eva)).toMatchObject({ label_code: 'injured' });
  });

  test('of those who only went quiet five are listed, behind the others', async () => {
    const names = ['Ada', 'Bea', 'Cia', 'Dea', 'Eda', 'Fea', 'Gia', 'Ill', 'Back', 'Sore', 'Never'];
    const athletes = names.map((firstname) => newRow({ firstname }));
    const [ill, back, sore] = athletes.slice(7);
    await phone.sync({
      athletes,
      diary_entries: [
        ...athletes.slice(0, 9).map((athlete) => checkIn(athlete, 3, 1)),
        ...[0, 1, 2].map((days) => checkIn(sore!, days, 4)),
      ],
      athlete_availabilities: [
        newRow({ athlete_id: ill!.id, state: 'ill', starts_on: daysAgo(3), ends_on: null }),
        newRow({ athlete_id: back!.id, state: 'ill', starts_on: daysAgo(2), ends_on: daysAgo(1) }),
      ],
    });
    const { attention, rollup } = await board();
    expect(attention.map(({ name }) => name)).toEqual(['Sore', ...names.slice(0, 5)]);
    expect(attention.map(({ reason_codes }) => reason_codes[0]).slice(0, 2)).toEqual([
      'soreness_streak',
      'no_check_in_3d',
    ]);
    expect(rollup).toMatchObject({
      ...{ athletes: 11, attention: 6, stopped_more: 2 },
      ...{ check_in_n: 9, checked_in_today: 1, missed_check_in: 7 },
    });
  });

  test('nothing is said of an athlete who keeps her diary from her coach for now', async () => {
    const { eva, own } = await connectEva({});
    const session = newRow({ day_of_week: 1, session_type: 'endurance_lsd', duration_minutes: 60 });
    const plan = newRow({
      ...{
        athlete_id: eva.id,
        name: 'Winter',
        type: 'build',
        status: 'active',
        is_template: false,
      },
      ...{ start_date: daysAgo(7), end_date: daysAgo(-30), created_at: daysAgo(7) },
      weeks: [newRow({ week_number: 1, planned_sessions: [session] })],
    });
    await phone.sync({ training_plans: [plan], diary_entries: [write(eva, 10)] });
    const planned_session_id = session.id;
    await own.sync({
      diary_entries: [write(eva, 40), write(eva, 1), checkIn(eva, 0, 1)],
      plan_completions: [
        newRow({ planned_session_id, completed_date: daysAgo(1), status: 'completed' }),
      ],
    });
    const about = async () => {
      const { attention, rows } = await board();
      return [...attention.flatMap(({ reason_codes }) => reason_codes), rows.length];
    };
    expect(await about()).toEqual([1]);
    await own.call('POST /consent/restriction', { purposes: ['coach_access'] });
    expect(await about()).toEqual([0]);
    // The device reckons with plans by itself.
    const heard = async () => (await phone.sync()).changes.athletes;
    expect(await heard()).toMatchObject([{ id: eva.id, is_withheld: true }]);
    await own.call('DELETE /consent/restriction');
    expect(await heard()).toMatchObject([{ id: eva.id, is_withheld: false }]);
  });

  test.each([
    { written: 6, signal: 'ready' },
    { written: 10, signal: 'quiet' },
    { written: 35, signal: 'inactive' },
    { written: 35, shot: 2, signal: 'active' },
  ])('with a rested heart, by the days since somebody wrote or shot: %j', async (given) => {
    const eva = newRow({ firstname: 'Eva' });
    const heart = measure(eva, [60, 60, 60, 60, 60, 60, 60, 60, 60, 65]);
    const training = write(eva, given.written, { activity_type: 'running', duration_minutes: 60 });
    await phone.sync({ athletes: [eva], diary_entries: [training], fitness_metrics: heart });
    if (given.shot) await phone.sync({ shooting_sessions: [shoot(eva, given.shot)] });
    expect(rowOf(await board(), eva)?.label_code).toBe(given.signal);
  });

  test('the last session counts however long ago, if the reader sees it', async () => {
    const athlete = newRow({ firstname: 'Ada' });
    await phone.sync({
      athletes: [athlete],
      diary_entries: [write(athlete, 100), write(athlete, 40, { entry_type: 'note' })],
      shooting_sessions: [shoot(athlete, 200)],
    });
    const team = newRow({ name: 'A' });
    await phone.sync({
      teams: [team],
      athlete_teams: [newRow({ team_id: team.id, athlete_id: athlete.id })],
    });
    const user = await createUser(server, 'Petr');
    await shareItem(server, 'team', team.id, user, 'view');
    const viewer = await signIn(server, user);
    const seen = { label_code: 'inactive', accuracy_30d: null, plan: null };
    expect(rowOf(await board(), athlete)).toMatchObject({ ...seen, days_since_session: 100 });
    expect(rowOf(await board(viewer), athlete)).toMatchObject({ ...seen, days_since_session: 200 });
  });

  test('whoever comes back after an illness isn’t inactive', async () => {
    const athlete = newRow({ firstname: 'Ada' });
    const away = { starts_on: daysAgo(22), ends_on: daysAgo(1), state: 'sick' };
    await phone.sync({
      athletes: [athlete],
      diary_entries: [write(athlete, 24)],
      athlete_availabilities: [newRow({ athlete_id: athlete.id, ...away })],
    });
    expect(rowOf(await board(), athlete)).toMatchObject({
      label_code: 'quiet',
      days_since_session: 24,
    });
  });

  test('a shooting that has lost its date counts on the day where it lies', async () => {
    const athlete = newRow({ firstname: 'Ada' });
    const shooting = newRow({ athlete_id: athlete.id, type: 'training', session_date: daysAgo(3) });
    await phone.sync({ athletes: [athlete], shooting_sessions: [shooting] });
    const { session_date, ...undated } = shooting;
    await storeUnchecked(server, undated);
    const day = { day: session_date };
    await server.database.updateTable('records').set(day).where('id', '=', shooting.id).execute();
    expect(rowOf(await board(), athlete)).toMatchObject({ days_since_session: 3 });
  });

  test('one mail a day tells a coach who began to need rest', async () => {
    const { eva, user, own } = await connectEva({ share_hrv: true });
    const [known, mine] = [newRow({ firstname: 'Ida' }), newRow({ firstname: 'Jana' })];
    await phone.sync({ athletes: [known, mine] });
    await phone.call(`PUT /athletes/${mine.id}/set-my-athlete`);
    await own.sync({ fitness_metrics: measure(eva, tiredToday, 1) });
    await phone.sync({
      fitness_metrics: [...measure(known, [...tiredToday, 40], 1), ...measure(mine, tiredToday, 1)],
    });
    const other = await database.startServer();
    const send = (days = 0) =>
      Promise.all(
        [server, other].map((each) =>
          sendReadinessMails(each.database, each.sendMail, addDays(new Date(), days)),
        ),
      );
    await send();
    await send();
    const mails = await mailsTo(server, coach.email);
    expect(mails.map(({ text }) => text.match(/^– .*$/gm))).toEqual([['– Eva']]);
    expect(await mailsTo(server, user.email)).toEqual([]);
    // She was tired before.
    await own.sync({ fitness_metrics: measure(eva, [40]) });
    await send(1);
    expect(await mailsTo(server, coach.email)).toHaveLength(1);
  });

  test('whoever shares an athlete with a coach puts no link into the coach’s mail', async () => {
    const stranger = await signIn(server, await createUser(server, 'Ota'));
    const athlete = newRow({
      firstname: 'Blocked: https://stranger.example',
      health_sharing_settings: { share_hrv: true },
    });
    await stranger.sync({ athletes: [athlete], fitness_metrics: measure(athlete, tiredToday, 1) });
    await shareItem(server, 'athlete', athlete.id, coach);
    await sendReadinessMails(server.database, server.sendMail, new Date());
    const [mail] = await mailsTo(server, coach.email);
    expect(mail!.text).toMatch(/^– Blocked https stranger. example$/m);
  });

  test.each([
    { wants: false, count: 0 },
    { wants: true, count: 1 },
  ])('who wants readiness mails ($wants) gets $count, also after a failure', async (given) => {
    const { wants, count } = given;
    const { eva, own } = await connectEva({ share_hrv: true });
    await own.sync({ fitness_metrics: measure(eva, tiredToday, 1) });
    const email_preferences = { readiness_alerts: wants };
    await changePreferences(server.database, coach.id, { email_preferences });
    const fail = async () => {
      throw new Error('No connection');
    };
    await sendReadinessMails(server.database, fail, new Date());
    await sendReadinessMails(server.database, server.sendMail, new Date());
    expect(await mailsTo(server, coach.email)).toHaveLength(count);
  });
});
