/** @jest-environment node */
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, password, signIn, signInTwo } from '../testing/signIn';

const removal = (id: string) => ({ id, deleted: true });

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  /** A coach's plan for an athlete whom somebody else may edit, too. */
  async function sharePlan() {
    const users = await signInTwo(server);
    const athlete = newRow({ firstname: 'Eva' });
    const session = newRow({ title: 'Long run' });
    const plan = newRow({
      athlete_id: athlete.id,
      name: 'Winter',
      status: 'active',
      is_public: false,
      weeks: [newRow({ planned_sessions: [session] })],
    });
    await users.phone.sync({ athletes: [athlete], training_plans: [plan] });
    await shareItem(server, 'athlete', athlete.id, users.other, 'edit');
    const { changes } = await users.laptop.sync();
    const copy = changes.training_plans![0]!;
    return { ...users, athlete, session, plan, copy };
  }

  test('of somebody else’s plan only the status is taken, whatever its owner does meanwhile', async () => {
    const { phone, laptop, session, plan, copy } = await sharePlan();
    await phone.sync({ training_plans: [{ ...plan, name: 'Spring' }] });
    const edit = { ...copy, status: 'paused', name: 'Mine', weeks: [] };
    const answer = await laptop.sync({ training_plans: [edit] });
    expect(answer.reasons).toEqual([]);
    const whole = { name: 'Spring', status: 'paused', weeks: [{ planned_sessions: [session] }] };
    expect(answer.changes.training_plans).toMatchObject([whole]);

    // The owner's device has not heard of the pause, and changes something else.
    const named = {
      ...plan,
      name: 'Summer',
      revision: answer.changes.training_plans![0]!.revision,
    };
    const own = await phone.sync({ training_plans: [{ ...named, former: {} }] });
    expect(own.reasons).toEqual([]);
    expect(own.changes.training_plans).toMatchObject([{ name: 'Summer', status: 'paused' }]);
    // A whole plan that goes out again for another reason brings no old status back.
    const again = { ...copy, former: {} };
    const { changes } = await laptop.sync({ training_plans: [again] });
    expect(changes.training_plans).toMatchObject([{ name: 'Summer', status: 'paused' }]);
  });

  test('only its owner deletes a plan, and takes no session out of somebody else’s', async () => {
    const { phone, laptop, athlete, session, plan } = await sharePlan();
    const log = newRow({ planned_session_id: session.id, status: 'completed' });
    await laptop.sync({ plan_completions: [log] });
    const refused = await laptop.sync({ training_plans: [removal(plan.id)] });
    expect(refused.reasons).toEqual(['unauthorized']);
    expect(refused.changes.training_plans).toMatchObject([{ name: 'Winter' }]);
    expect(refused.changes.plan_completions).toMatchObject([log]);

    const weeks = [newRow({ planned_sessions: [session] })];
    const thief = newRow({ athlete_id: athlete.id, weeks });
    await laptop.sync({ training_plans: [thief] });
    await laptop.sync({ training_plans: [removal(thief.id)] });
    phone.forget();
    const { changes } = await phone.sync();
    expect(changes.plan_completions).toMatchObject([log]);
    expect(changes.plan_completions![0]).not.toHaveProperty('deleted_at');
    await phone.sync({ training_plans: [removal(plan.id)] });
    const gone = { id: plan.id, deleted_at: expect.any(String) };
    expect((await laptop.sync()).changes.training_plans).toMatchObject([gone]);
  });

  test('who leaves hands the plans of athletes who stay to their owners', async () => {
    const { phone, laptop, other, athlete } = await sharePlan();
    const plan = newRow({ athlete_id: athlete.id, name: 'Of the assistant', weeks: [] });
    await laptop.sync({ training_plans: [plan, newRow({ athlete_id: null, weeks: [] })] });
    const left = await laptop.call('DELETE /auth/account', {
      password,
      confirm_deletion: true,
      ownership_transfers: [],
    });
    expect(left.status).toBe(200);
    const { changes } = await phone.sync();
    const [handed] = changes.training_plans!;
    expect(changes.training_plans).toHaveLength(1);
    expect(handed!.user_id).not.toBe(other.id);
    const { reasons } = await phone.sync({ training_plans: [{ ...handed!, name: 'Mine' }] });
    expect(reasons).toEqual([]);
    expect((await phone.sync({ training_plans: [removal(plan.id)] })).reasons).toEqual([]);
  });

  test.each([
    { name: 'gives it back', device: 'laptop', route: 'DELETE /athletes/:id/detach' },
    { name: 'loses it', device: 'phone', route: 'DELETE /athletes/:id/share/:user' },
    { name: 'may only look from now on', device: 'phone', route: 'POST /athletes/:id/share' },
  ] as const)(
    'whoever had an athlete shared and $name leaves the plans',
    async ({ device, route }) => {
      const { coach, other, athlete, ...devices } = await sharePlan();
      const plan = newRow({ athlete_id: athlete.id, name: 'Of the assistant', weeks: [] });
      await devices.laptop.sync({ training_plans: [plan] });
      await devices.phone.sync();
      const address = route.replace(':id', athlete.id).replace(':user', other.id);
      const offer = { email: other.email, permission: 'view' };
      await devices[device].call(address, route.startsWith('POST') ? offer : undefined);
      const { changes } = await devices.phone.sync();
      expect(changes.training_plans).toMatchObject([{ id: plan.id, user_id: coach.id }]);
    },
  );

  test('a coach who gives an athlete up leaves her the plans', async () => {
    const { phone, laptop, other, athlete, plan } = await sharePlan();
    await connectAthlete(server, athlete.id, other);
    await phone.sync();
    await phone.sync({ athletes: [removal(athlete.id)] });
    const { changes } = await laptop.sync();
    expect(changes.training_plans).toMatchObject([{ id: plan.id, user_id: other.id }]);
  });

  test('a session logged on two devices has one log: the later one, with what only the first says', async () => {
    const { phone, laptop, session } = await sharePlan();
    const logAt = (time: string, fields: object) =>
      newRow({
        planned_session_id: session.id,
        status: 'completed',
        updated_at: `2026-01-10T${time}:00.000Z`,
        ...fields,
      });
    const deleted = ({ id }: { id: string }) =>
      expect.objectContaining({ id, deleted_at: expect.any(String) });
    const first = logAt('10:00', { rpe: 5, shots_hit: 12, athlete_notes: 'Icy' });
    const later = logAt('11:00', { rpe: 7, diary_entry_id: 'entry' });
    const early = logAt('09:00', { rpe: 2, penalties: 1 });
    const skipped = logAt('12:00', { status: 'skipped', rpe: null });
    await phone.sync({ plan_completions: [first] });
    expect((await laptop.sync({ plan_completions: [later] })).reasons).toEqual([]);
    const joined = {
      rpe: 7,
      shots_hit: 12,
      athlete_notes: 'Icy',
      diary_entry_id: 'entry',
    };
    const { changes } = await phone.sync({ plan_completions: [early] });
    expect(changes.plan_completions).toHaveLength(3);
    expect(changes.plan_completions).toEqual(
      expect.arrayContaining([
        expect.objectContaining({ id: later.id, ...joined, penalties: 1 }),
        deleted(first),
        deleted(early),
      ]),
    );
    await phone.sync({ plan_completions: [skipped] });
    // The laptop goes on with a log that it still takes for the only one.
    const note = { ...later, athlete_notes: 'Tired', former: { athlete_notes: ['Icy'] } };
    expect((await laptop.sync({ plan_completions: [note] })).reasons).toEqual([]);
    phone.forget();
    const [live, ...others] = (await phone.sync()).changes.plan_completions!.filter(
      ({ deleted_at }) => !deleted_at,
    );
    expect(others).toEqual([]);
    // Whoever skipped it had not seen the training.
    expect(live).toMatchObject({ id: later.id, status: 'completed', athlete_notes: 'Tired' });
  });

  test('a log without a diary entry also learns the minutes that only another one says', async () => {
    const { phone, laptop, session } = await sharePlan();
    const logAt = (hour: number, fields: object) =>
      newRow({
        planned_session_id: session.id,
        status: 'completed',
        updated_at: `2026-01-10T${hour}:00:00.000Z`,
        ...fields,
      });
    await phone.sync({ plan_completions: [logAt(10, { actual_duration_minutes: 50 })] });
    const later = logAt(11, { rpe: 7 });
    await laptop.sync({ plan_completions: [later] });
    phone.forget();
    expect((await phone.sync()).changes.plan_completions).toContainEqual(
      expect.objectContaining({ id: later.id, rpe: 7, actual_duration_minutes: 50 }),
    );
  });

  test.each([
    { isDoneFirst: true, order: 'first' },
    { isDoneFirst: false, order: 'last' },
  ])(
    'a training that the diary tells of is not skipped by who had not seen it, sent $order',
    async ({ isDoneFirst }) => {
      const { phone, laptop, athlete, session } = await sharePlan();
      const entry = newRow({ athlete_id: athlete.id, title: 'Strength', visibility: 'coach' });
      const log = { planned_session_id: session.id, athlete_notes: null };
      const done = newRow({
        ...log,
        status: 'completed',
        rpe: 6,
        diary_entry_id: entry.id,
        updated_at: '2026-01-10T10:00:00.000Z',
      });
      const skipped = newRow({
        ...log,
        status: 'skipped',
        notes: 'Not seen',
        updated_at: '2026-01-10T11:00:00.000Z',
      });
      const sendDone = () => phone.sync({ diary_entries: [entry], plan_completions: [done] });
      if (isDoneFirst) await sendDone();
      await laptop.sync({ plan_completions: [skipped] });
      if (!isDoneFirst) await sendDone();
      phone.forget();
      const logs = (await phone.sync()).changes.plan_completions!;
      expect(logs.filter(({ deleted_at }) => !deleted_at)).toMatchObject([
        { status: 'completed', rpe: 6, diary_entry_id: entry.id, notes: 'Not seen' },
      ]);
    },
  );

  test('who only looks at a team sees how it trained, without the athletes’ notes', async () => {
    const { phone, athlete, session } = await sharePlan();
    const viewer = await createUser(server, 'Ida');
    const tablet = await signIn(server, viewer);
    const team = newRow({ name: 'Juniors' });
    const notes = { notes: 'Sore', athlete_notes: 'Sore' };
    const log = newRow({ planned_session_id: session.id, status: 'partial', ...notes });
    await phone.sync({
      teams: [team],
      athlete_teams: [newRow({ team_id: team.id, athlete_id: athlete.id })],
      plan_completions: [log],
    });
    await shareItem(server, 'team', team.id, viewer);
    const seen = async () => (await tablet.sync()).changes.plan_completions;
    const hidden = { status: 'partial', notes: null, athlete_notes: null };
    const [copy] = (await seen())!;
    expect(copy).toMatchObject(hidden);
    await shareItem(server, 'athlete', athlete.id, viewer, 'edit');
    // Written before the notes have come into sight.
    const note = { ...copy!, athlete_notes: 'Fresh', former: { athlete_notes: [null] } };
    const { reasons, changes } = await tablet.sync({ plan_completions: [note] });
    expect(reasons).toEqual(['modified_on_server']);
    expect(changes.plan_completions).toMatchObject([notes]);
    await server.database.deleteFrom('shares').where('item_id', '=', athlete.id).execute();
    expect(await seen()).toMatchObject([hidden]);
  });

  test('everybody sees a public template, and only its owner changes it', async () => {
    const { phone, laptop } = await signInTwo(server);
    const session = newRow({});
    const weeks = [newRow({ planned_sessions: [session] })];
    const fields = { athlete_id: null, is_template: true, status: 'draft', weeks };
    const template = newRow({ ...fields, name: 'Base', is_public: true });
    await phone.sync({ training_plans: [template] });
    // No device makes one.
    expect((await laptop.sync()).changes.training_plans ?? []).toEqual([]);
    const records = server.database.updateTable('records');
    const data = JSON.stringify(template);
    await records.set({ data }).where('id', '=', template.id).execute();
    const ids = [template.id, session.id];
    await records.set({ scope: 'public' }).where('id', 'in', ids).execute();
    laptop.forget();
    expect((await laptop.sync()).changes.training_plans).toMatchObject([{ name: 'Base' }]);
    const { reasons } = await laptop.sync({
      training_plans: [{ ...template, name: 'Trap', status: 'active' }],
      plan_completions: [newRow({ planned_session_id: session.id })],
    });
    expect(reasons).toEqual(['unauthorized', 'unauthorized']);
    expect((await laptop.sync({ training_plans: [removal(template.id)] })).reasons).toEqual([
      'unauthorized',
    ]);
    await phone.sync({ training_plans: [{ ...template, name: 'Better', is_public: false }] });
    const better = { name: 'Better', is_public: true, status: 'draft' };
    expect((await laptop.sync()).changes.training_plans).toMatchObject([better]);
  });
});
