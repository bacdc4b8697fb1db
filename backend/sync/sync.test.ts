/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import type { Server } from '../createServer';
import { changeLimit } from '../http/largeReads';
import { callApi } from '../testing/callApi';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { withRequiredFields } from '../testing/requiredFields';
import { shareItem } from '../testing/sharing';
import { createUser, password, signIn } from '../testing/signIn';
import { answerParts } from './changedRows';
import { ownedLimit } from './limitOwned';

const newAthlete = (fields: object = {}) =>
  newRow({ firstname: 'Eva', lastname: 'Malá', ...fields });

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  test('a repeated request changes nothing twice, and an edit that only equals an old one counts', async () => {
    const coach = await createUser(server, 'Jana');
    const phone = await signIn(server, coach);
    const tablet = await signIn(server, coach);
    const athlete = newAthlete();
    const first = { ...athlete, notes: 'first' };
    await phone.sync({ athletes: [first] }, 'a');
    const [seen] = (await tablet.sync()).changes.athletes!;
    await tablet.sync({ athletes: [{ ...seen!, notes: 'of the tablet' }] });

    // The first answer was lost: the same request comes again, later than the tablet's edit.
    const repeated = await phone.sync({ athletes: [first] }, 'a');
    expect(repeated.reasons).toEqual([]);
    expect(repeated.changes.athletes).toMatchObject([{ notes: 'of the tablet' }]);

    const [latest] = repeated.changes.athletes!;
    await phone.sync({ athletes: [{ ...latest!, notes: 'other' }] }, 'b');
    await phone.sync({ athletes: [{ ...latest!, notes: 'first' }] }, 'a');
    expect((await tablet.sync()).changes.athletes).toMatchObject([{ notes: 'first' }]);
  });

  test('an edit made without having seen another device’s is a conflict, and can be settled', async () => {
    const coach = await createUser(server, 'Jana');
    const phone = await signIn(server, coach);
    const tablet = await signIn(server, coach);
    const athlete = newAthlete();
    const [seen] = (await phone.sync({ athletes: [athlete] })).changes.athletes!;
    await tablet.sync();
    await tablet.sync({ athletes: [{ ...seen!, notes: 'tablet' }] });

    const mine = { ...seen!, notes: 'phone' };
    const refused = await phone.sync({ athletes: [mine] });
    expect(refused.conflicts).toMatchObject([
      { type: 'athlete', id: athlete.id, reason: 'modified_on_server', local: mine },
    ]);
    expect(refused.conflicts[0]!.server).toMatchObject({ notes: 'tablet' });
    expect(refused.changes.athletes).toMatchObject([{ notes: 'tablet' }]);

    const decision = { request_id: 'x', type: 'athlete', id: athlete.id, local_data: mine };
    const settle = (resolution: string) =>
      phone.call('POST /sync/resolve-conflict', { ...decision, resolution });
    expect((await settle('keep_both')).status).toBe(204);
    expect((await settle('keep_both')).status).toBe(204);
    // What waits in the device's queue follows, and is taken although it is as old as before.
    expect((await phone.sync({ athletes: [{ ...mine, notes: 'phone, later' }] })).reasons).toEqual(
      [],
    );
    const notes = (await tablet.sync()).changes.athletes!.map((row) => row.notes);
    expect(notes.sort()).toEqual(['phone, later', 'tablet']);
  });

  test('two people on one tablet don’t write over each other unasked', async () => {
    const [jana, petr] = [await createUser(server, 'Jana'), await createUser(server, 'Petr')];
    const tablet = { 'X-Device-Id': randomUUID() };
    const logIn = async ({ email }: { email: string }) => {
      const { token } = (await callApi(server, 'POST /auth/login', { email, password }, tablet))
        .body;
      const headers = { ...tablet, Authorization: `Bearer ${token}` };
      return async (athlete?: object) => {
        const changes = athlete ? { athletes: [athlete] } : {};
        const body = { request_id: randomUUID(), last_synced_at: null, changes };
        return (await callApi(server, 'POST /sync', body, headers)).body;
      };
    };
    const athlete = newAthlete({ gender: 'female', notes: 'first' });
    const hers = await logIn(jana);
    await hers(athlete);
    await shareItem(server, 'athlete', athlete.id, petr, 'edit');
    const his = await logIn(petr);
    const { revision } = (await his()).server_changes.athletes[0];
    const edit = (notes: string) => ({ ...athlete, revision, notes, former: { notes: ['first'] } });
    expect((await hers(edit('hers'))).conflicts).toEqual([]);
    expect((await his(edit('his'))).conflicts).toMatchObject([{ fields: ['notes'] }]);
  });

  test('a device that understands it gets its own edits back briefly, unless they became something else', async () => {
    const coach = await createUser(server, 'Jana');
    const [phone, tablet] = [await signIn(server, coach), await signIn(server, coach)];
    const athlete = newAthlete();
    const session = newRow({ athlete_id: athlete.id, date: '2026-01-10', shots: [newRow()] });
    await tablet.sync({ athletes: [athlete], shooting_sessions: [session] });
    const [seen] = (await phone.sync()).changes.shooting_sessions!;
    const send = async (changes: object, understands?: string[]) => {
      const request = { request_id: randomUUID(), understands };
      const { body } = await phone.call('POST /sync', { ...request, changes });
      return body.server_changes.shooting_sessions;
    };
    // As devices keep them.
    const shots = (seen!.shots as object[]).map((shot) => ({ ...shot, is_dirty: false }));
    const edited = { ...seen!, notes: 'windy', shots };
    const [brief] = await send({ shooting_sessions: [edited] }, ['brief_rows']);
    expect(brief).toMatchObject({ id: session.id, is_brief: true, user_id: coach.id });
    expect(brief).not.toHaveProperty('shots');
    expect(brief.revision).toBeGreaterThan(seen!.revision as number);

    const again = { ...edited, notes: 'calm', revision: brief.revision };
    expect(await send({ shooting_sessions: [again] })).toMatchObject([{ notes: 'calm' }]);
  });

  test('a deleted record takes its children along, and is never revived', async () => {
    const coach = await createUser(server, 'Jana');
    const phone = await signIn(server, coach);
    const tablet = await signIn(server, coach);
    const athlete = newAthlete();
    const event = newRow({ name: 'Sprint' });
    const entry = newRow({ event_id: event.id, athlete_id: athlete.id });
    const group = newRow({ event_id: event.id });
    const cell = newRow({ zeroing_group_id: group.id });
    const shot = newRow({ target_number: 1 });
    const session = newRow({ athlete_id: athlete.id, event_id: event.id, shots: [shot] });
    // The lists come in another order than the parents need.
    const { reasons } = await phone.sync({
      zeroing_cells: [cell],
      shooting_sessions: [session],
      event_athletes: [entry],
      zeroing_groups: [group],
      events: [event],
      athletes: [athlete],
    });
    expect(reasons).toEqual([]);
    await tablet.sync();

    await phone.sync({ events: [{ id: event.id, deleted: true }] });
    const { changes } = await tablet.sync();
    for (const list of ['events', 'event_athletes', 'zeroing_groups', 'zeroing_cells']) {
      expect(changes[list]).toEqual([expect.objectContaining({ deleted_at: expect.any(String) })]);
    }
    expect(changes.shooting_sessions).toMatchObject([{ event_id: null, shots: [shot] }]);

    const late = await tablet.sync({
      events: [{ ...event, name: 'Late' }],
      shooting_sessions: [newRow({ athlete_id: athlete.id, event_id: event.id })],
    });
    expect(late.reasons).toEqual(['deleted']);
    expect((await phone.sync()).changes.shooting_sessions).toMatchObject([{ event_id: null }]);
    // Deleting what is unknown or gone succeeds.
    expect(
      (
        await phone.sync({
          events: [
            { id: event.id, deleted: true },
            { id: 'never', deleted: true },
          ],
        })
      ).reasons,
    ).toEqual([]);
  });

  test('while the deletion of a record is in question, all that hangs on it stays', async () => {
    const coach = await createUser(server, 'Jana');
    const phone = await signIn(server, coach);
    const tablet = await signIn(server, coach);
    const athlete = newAthlete();
    const night = newRow({ athlete_id: athlete.id, date: '2026-01-10' });
    const { changes } = await phone.sync({ athletes: [athlete], daily_sleeps: [night] });
    const removalOf = (list: string) => ({ ...changes[list]![0]!, deleted: true });
    await tablet.sync();
    await tablet.sync({ athletes: [{ ...changes.athletes![0]!, notes: 'from the tablet' }] });

    const local_data = removalOf('athletes');
    const removals = { athletes: [local_data], daily_sleeps: [removalOf('daily_sleeps')] };
    // The second time because the answer was lost.
    for (let time = 1; time <= 2; time++) {
      const refused = await phone.sync(removals, 'a');
      expect(refused.reasons).toEqual(['modified_on_server']);
      expect(refused.changes.daily_sleeps![0]).not.toHaveProperty('deleted_at');
    }

    const decision = { request_id: 'x', type: 'athlete', id: athlete.id, local_data };
    await phone.call('POST /sync/resolve-conflict', { ...decision, resolution: 'keep_local' });
    expect((await tablet.sync()).changes.daily_sleeps).toMatchObject([
      { deleted_at: expect.any(String) },
    ]);
  });

  test('one refused record stops no other, and each names its reason', async () => {
    const coach = await createUser(server, 'Jana', ['terms_privacy']);
    const stranger = await signIn(server, await createUser(server, 'Petr'));
    const foreign = newAthlete();
    await stranger.sync({ athletes: [foreign] });
    const phone = await signIn(server, coach);
    const athlete = newAthlete({ gender: 'male' });
    const { conflicts, changes } = await phone.sync({
      athletes: [athlete, { ...foreign, firstname: 'Taken' }],
      event_athletes: [newRow({ event_id: 'nowhere', athlete_id: athlete.id })],
      shooting_sessions: [newRow({ athlete_id: foreign.id })],
      plan_completions: [newRow({ planned_session_id: 'nowhere' })],
      daily_sleeps: [newRow({ athlete_id: athlete.id, date: '2026-01-10' })],
    });
    expect(
      conflicts.map(({ type, reason, consent_type, server }) => [
        type,
        reason,
        consent_type,
        server,
      ]),
    ).toEqual([
      ['athlete', 'unauthorized_athlete', undefined, undefined],
      ['event_athlete', 'event_not_found', undefined, undefined],
      ['shooting_session', 'athlete_not_found', undefined, undefined],
      ['plan_completion', 'planned_session_not_found', undefined, undefined],
      ['daily_sleep', 'consent_required', 'health_data', undefined],
    ]);
    expect(changes.athletes!.map(({ id }) => id)).toEqual([athlete.id]);
  });

  test('an event is found by its id as a number, too', async () => {
    const phone = await signIn(server, await createUser(server, 'Jana'));
    const athlete = newAthlete();
    const id = String(Date.now());
    const { reasons } = await phone.sync({
      athletes: [athlete],
      events: [{ id, name: 'Sprint' }],
      shooting_sessions: [newRow({ athlete_id: athlete.id, event_id: Number(id) })],
    });
    expect(reasons).toEqual([]);
  });

  test('invalid fields refuse the whole request, by name and in the reader’s language', async () => {
    const phone = await signIn(server, await createUser(server, 'Jana'));
    const athlete = newAthlete();
    const { status, body } = await phone.call('POST /sync', {
      request_id: 'x',
      last_synced_at: null,
      changes: {
        athletes: [athlete],
        shooting_sessions: [newRow(), newRow({ athlete_id: 5 })],
        profile: { language: 'xx', week_start_day: 'monday' },
      },
    });
    expect(status).toBe(422);
    expect(Object.keys(body.errors).sort()).toEqual([
      'changes.profile.language',
      'changes.shooting_sessions.1.athlete_id',
    ]);
    expect((await phone.sync()).changes.athletes).toEqual([]);
  });

  test('who has sent too much within an hour waits, and still hears of others', async () => {
    const user = await createUser(server, 'Jana');
    const phone = await signIn(server, user);
    await phone.sync({ athletes: [newAthlete()] });
    const ends_at = new Date(Date.now() + 600_000).toISOString();
    const { numUpdatedRows } = await server.database
      .updateTable('request_limits')
      .set({ count: 200 * 1024, ends_at })
      .where('name', '=', `kilobytes of ${user.id}`)
      .executeTakeFirst();
    expect(numUpdatedRows).toBe(1n);
    const changes = { athletes: [{ ...newAthlete(), firstname: 'Eva', lastname: '' }] };
    const refused = await phone.call('POST /sync', { request_id: 'x', changes });
    expect(refused.status).toBe(429);
    expect(Number(refused.headers.get('Retry-After'))).toBeGreaterThan(500);
    expect((await phone.sync()).reasons).toEqual([]);
  });

  test('a copy counts as if it had been sent', async () => {
    const user = await createUser(server, 'Jana');
    const phone = await signIn(server, user);
    const athlete = newAthlete({ notes: 'x'.repeat(100_000) });
    await phone.sync({ athletes: [athlete] });
    const copy = { type: 'athlete', id: athlete.id, resolution: 'keep_both' };
    for (const request_id of ['a', 'b', 'c']) {
      await phone.call('POST /sync/resolve-conflict', { ...copy, request_id });
    }
    const { count } = await server.database
      .selectFrom('request_limits')
      .select('count')
      .where('name', '=', `kilobytes of ${user.id}`)
      .executeTakeFirstOrThrow();
    expect(count).toBeGreaterThan(390);
  });

  test('an answer that is too long to lie in memory is the same', async () => {
    const phone = await signIn(server, await createUser(server, 'Jana'));
    const [athlete, gone] = [newAthlete(), newAthlete()];
    // More than one page, and more than one piece.
    const entries = [...'Žluťoučký "k'].map((title) =>
      newRow({ athlete_id: athlete.id, title, content: 'x'.repeat(99_000) }),
    );
    await phone.sync({ athletes: [athlete, gone], diary_entries: entries });
    await phone.sync({ athletes: [{ id: gone.id, deleted: true }] });
    const pull = async () => {
      phone.forget();
      return (await phone.sync()).changes;
    };
    const usual = { ...answerParts };
    const short = await pull();
    answerParts.bytes = 1000;
    const long = await pull().finally(() => Object.assign(answerParts, usual));
    expect(long).toEqual(short);
    expect(long.diary_entries).toHaveLength(entries.length);
    const { body } = await phone.call('GET /diary-entries');
    const titles = body.data.map(({ title }: { title: string }) => title);
    expect(titles.sort()).toEqual(entries.map(({ title }) => title).sort());
  });

  test('an old device that wants more at once than the server can hold is told to update, and its edits stay', async () => {
    const phone = await signIn(server, await createUser(server, 'Jana'));
    const athletes = [newAthlete(), newAthlete(), newAthlete()];
    const changes = withRequiredFields({ athletes });
    const usual = { ...answerParts };
    answerParts.mostAtOnce = 2;
    const pull = (understands: string[]) =>
      phone.call('POST /sync', { request_id: 'old', changes, understands });
    const refused = await pull([]);
    const other = await pull(['parts']);
    Object.assign(answerParts, usual);
    expect(refused).toMatchObject({
      status: 413,
      body: { message: expect.stringContaining('update') },
    });
    expect(other.body.server_changes.athletes).toHaveLength(3);
    expect(other.body.conflicts).toEqual([]);
  });

  test('a long answer reads each day’s values once, whatever their ids', async () => {
    const phone = await signIn(server, await createUser(server, 'Jana'));
    const athlete = newAthlete();
    const days = ['2026-01-08', '2026-01-09', '2026-01-10'];
    const values = Array.from({ length: 90 }, (_, place) =>
      newRow({ athlete_id: athlete.id, metric_type: 'hrv', measured_at: days[place % 3] }),
    );
    await phone.sync({ athletes: [athlete], fitness_metrics: values });
    const usual = { ...answerParts };
    answerParts.bytes = 3000;
    const pull = async (after: string) => {
      const ask = { request_id: 'pull', changes: {}, understands: ['parts'] };
      const { body } = await phone.call('POST /sync', { ...ask, continues_after: after });
      return { rows: body.server_changes, after: body.continues_after ?? '' };
    };
    const parts = [await pull('')];
    while (parts.at(-1)!.after) parts.push(await pull(parts.at(-1)!.after));
    // Devices may come back with a place from when the ids alone gave the order.
    const again = await pull(parts[0]!.after.replace(/~.*/, 'ffff'));
    Object.assign(answerParts, usual);
    const idsIn = (list: string) =>
      parts.flatMap(({ rows }) => (rows[list] ?? []).map(({ id }: { id: string }) => id));
    expect(idsIn('fitness_metrics').sort()).toEqual(values.map(({ id }) => id).sort());
    expect(parts.length).toBeGreaterThan(5);
    // A day that doesn't fit into a part is read for the next one, too.
    expect(idsIn('fitness_aggregates').length).toBeLessThan(parts.length + days.length);
    expect(again.rows.fitness_metrics[0]).toMatchObject({ measured_at: days[0] });
  });

  test('no change reads more than the server has room for, and a delete reads nothing', async () => {
    const phone = await signIn(server, await createUser(server, 'Jana'));
    const athlete = newAthlete();
    const place = { athlete_id: athlete.id, content: 'ř'.repeat(90_000) };
    const entries = Array.from({ length: 4 }, () => newRow(place));
    await phone.sync({ athletes: [athlete], diary_entries: entries });
    const usual = { ...changeLimit };
    changeLimit.bytes = 500_000;
    const edits = entries.map((entry) => ({ ...entry, content: 'short' }));
    const changes = withRequiredFields({ diary_entries: edits });
    const edit = await phone.call('POST /sync', { request_id: 'edit', changes });
    const { reasons } = await phone
      .sync({ athletes: [{ id: athlete.id, deleted: true }] })
      .finally(() => Object.assign(changeLimit, usual));
    expect([edit.status, reasons]).toEqual([413, []]);
    const rows = await server.database
      .selectFrom('records')
      .select(['deleted_at', 'data'])
      .where('athlete_id', '=', athlete.id)
      .execute();
    expect(rows).toHaveLength(4);
    for (const { deleted_at, data } of rows) {
      expect(deleted_at).not.toBeNull();
      expect(data).toContain('řřř');
    }
  });

  test('nor do the years of an athlete count who can’t be deleted as she has changed since', async () => {
    const jana = await createUser(server, 'Jana');
    const [phone, tablet] = [await signIn(server, jana), await signIn(server, jana)];
    const athlete = newAthlete();
    const entry = () => newRow({ athlete_id: athlete.id, content: 'x'.repeat(90_000) });
    await phone.sync({ athletes: [athlete], diary_entries: [entry(), entry()] });
    const { revision } = (await tablet.sync()).changes.athletes![0]!;
    await tablet.sync({ athletes: [{ ...athlete, revision, notes: 'new' }] });
    const usual = { ...changeLimit };
    changeLimit.bytes = 100_000;
    const { reasons } = await phone
      .sync({ athletes: [{ id: athlete.id, deleted: true, revision }] })
      .finally(() => Object.assign(changeLimit, usual));
    expect(reasons).toEqual(['modified_on_server']);
  });

  test('athletes have room for notes, but not for books', async () => {
    const phone = await signIn(server, await createUser(server, 'Jana'));
    const usual = { ...ownedLimit };
    ownedLimit.text = 150_000;
    const long = () => newAthlete({ firstname: 'Eva', lastname: '', notes: 'x'.repeat(90_000) });
    const athletes = [long(), long(), newAthlete({ firstname: 'Ida', lastname: '' })];
    const send = async (rows: typeof athletes) => {
      const changes = withRequiredFields({ athletes: rows });
      return (await phone.call('POST /sync', { request_id: randomUUID(), changes })).body;
    };
    try {
      expect(Object.keys((await send(athletes)).errors)).toEqual(['changes.athletes.1.id']);
      await send([athletes[0]!]);
      const edit = { ...athletes[0]!, notes: 'y'.repeat(80_000), former: { notes: ['x'] } };
      expect((await send([edit])).errors).toBeUndefined();
    } finally {
      Object.assign(ownedLimit, usual);
    }
  });

  test('a session that goes to another athlete leaves the diary of the former one', async () => {
    const coach = await createUser(server, 'Jana');
    const phone = await signIn(server, coach);
    const [klara, petr] = [newAthlete(), newAthlete()];
    const session = newRow({ athlete_id: klara.id });
    const entry = newRow({ athlete_id: klara.id, visibility: 'coach' });
    const link = newRow({ diary_entry_id: entry.id, shooting_session_id: session.id });
    await phone.sync({
      athletes: [klara, petr],
      shooting_sessions: [session],
      diary_entries: [entry],
      diary_entry_shooting_sessions: [link],
    });
    const { changes } = await phone.sync({
      shooting_sessions: [{ ...session, athlete_id: petr.id }],
    });
    expect(changes.diary_entry_shooting_sessions).toMatchObject([
      { id: link.id, deleted_at: expect.any(String) },
    ]);
  });

  test('whoever a record is shared with sees it with all that hangs on it, until the share ends', async () => {
    const coach = await createUser(server, 'Jana');
    const assistant = await createUser(server, 'Petr');
    const phone = await signIn(server, coach);
    const other = await signIn(server, assistant);
    const athlete = newAthlete({ health_sharing_settings: { share_weight: true } });
    const event = newRow({ name: 'Sprint' });
    const session = newRow({ athlete_id: athlete.id, event_id: event.id });
    const night = newRow({ athlete_id: athlete.id, date: '2026-01-10', source: 'manual' });
    const metric = (metric_type: string) => newRow({ athlete_id: athlete.id, metric_type });
    const diary = (visibility: string) => newRow({ athlete_id: athlete.id, visibility });
    const entries = ['private', 'coach', 'team'].map(diary);
    await phone.sync({
      athletes: [athlete],
      events: [event],
      shooting_sessions: [session],
      daily_sleeps: [night],
      fitness_metrics: [metric('weight'), metric('hrv')],
      diary_entries: entries,
    });
    expect((await other.sync()).changes.athletes).toEqual([]);

    await shareItem(server, 'athlete', athlete.id, assistant);
    const shown = (await other.sync()).changes;
    expect(shown.athletes).toMatchObject([
      {
        id: athlete.id,
        is_owner: false,
        is_shared: true,
        shared_permission: 'view',
        owner_name: 'Jana',
      },
    ]);
    expect(shown.events).toMatchObject([{ is_derived: true }]);
    expect(shown.derived_event_ids).toEqual([event.id]);
    expect(shown.shooting_sessions).toHaveLength(1);
    expect(shown.daily_sleeps).toBeUndefined();
    expect(shown.fitness_metrics).toMatchObject([{ metric_type: 'weight' }]);
    expect(shown.diary_entries!.map(({ visibility }) => visibility).sort()).toEqual([
      'coach',
      'team',
    ]);
    expect((await other.sync({ athletes: [{ ...athlete, notes: 'x' }] })).reasons).toEqual([
      'unauthorized_athlete',
    ]);
    const listed = await other.call('GET /athletes');
    expect(listed.body.data).toMatchObject([{ id: athlete.id, owner_name: 'Jana' }]);

    // The athlete shares sleep as well, and takes an entry back.
    await phone.sync({
      athletes: [{ ...athlete, health_sharing_settings: { share_sleep: true } }],
      diary_entries: [{ ...entries[1]!, visibility: 'private' }],
    });
    const later = (await other.sync()).changes;
    expect(later.daily_sleeps).toMatchObject([{ id: night.id }]);
    expect(later.fitness_metrics).toMatchObject([{ deleted_at: expect.any(String) }]);
    expect(later.unshared_diary_entry_ids).toEqual([entries[1]!.id]);

    await server.database.deleteFrom('shares').where('user_id', '=', assistant.id).execute();
    const after = (await other.sync()).changes;
    expect(after.athletes).toEqual([{ id: athlete.id, share_revoked: true }]);
    expect(after.events).toEqual([{ id: event.id, share_revoked: true }]);
    // A device that starts anew hears it as well.
    other.forget();
    expect((await other.sync()).changes.athletes).toEqual(after.athletes);
  });

  test('an editor changes what is shared, but deletes only the share', async () => {
    const coach = await createUser(server, 'Jana');
    const assistant = await createUser(server, 'Petr');
    const phone = await signIn(server, coach);
    const other = await signIn(server, assistant);
    const athlete = newAthlete({ archived_at: null });
    const team = newRow({ name: 'Juniors' });
    const member = newRow({ team_id: team.id, athlete_id: athlete.id });
    await phone.sync({ athletes: [athlete], teams: [team], athlete_teams: [member] });
    await shareItem(server, 'team', team.id, assistant, 'edit');
    const [seen] = (await other.sync()).changes.athletes!;

    const edited = {
      ...seen!,
      notes: 'from Petr',
      archived_at: '2026-01-01',
      user_id: assistant.id,
    };
    expect((await other.sync({ athletes: [edited] })).reasons).toEqual([]);
    expect((await phone.sync()).changes.athletes).toMatchObject([
      { notes: 'from Petr', archived_at: null, is_owner: true },
    ]);

    const night = newRow({ athlete_id: athlete.id, date: '2026-01-10' });
    await phone.sync({ daily_sleeps: [night] });
    const removal = (id: string) => ({ id, deleted: true });
    const refused = await other.sync({
      athletes: [removal(athlete.id)],
      daily_sleeps: [removal(night.id)],
    });
    expect(new Set(refused.reasons)).toEqual(new Set(['unauthorized_athlete']));

    const unshared = await other.sync({
      teams: [removal(team.id)],
      athlete_teams: [removal(member.id)],
    });
    expect(unshared.reasons).toEqual([]);
    expect(unshared.changes.teams).toMatchObject([{ id: team.id, deleted_at: expect.any(String) }]);
    expect(unshared.changes.athletes).toEqual([{ id: athlete.id, share_revoked: true }]);
    phone.forget();
    const { changes } = await phone.sync();
    expect(changes.teams![0]).not.toHaveProperty('deleted_at');
    expect(changes.athlete_teams![0]).not.toHaveProperty('deleted_at');
  });

  test('an athlete has one night a day, and one entered by hand beats an import', async () => {
    const coach = await createUser(server, 'Jana');
    const phone = await signIn(server, coach);
    const tablet = await signIn(server, coach);
    const athlete = newAthlete();
    const night = (source: string) =>
      newRow({ athlete_id: athlete.id, date: '2026-01-10', source });
    const [byHand, imported] = [night('manual'), night('health_connect')];
    await phone.sync({ athletes: [athlete], daily_sleeps: [byHand] });
    const { changes } = await tablet.sync({ daily_sleeps: [imported] });
    const live = changes.daily_sleeps!.filter((row) => !row.deleted_at);
    expect(live.map(({ id }) => id)).toEqual([byHand.id]);
    expect(changes.daily_sleeps).toHaveLength(2);
  });

  test('each day’s values have a mean, as far as the user sees them', async () => {
    const phone = await signIn(server, await createUser(server, 'Jana'));
    const athlete = newAthlete();
    const weight = (value: number) =>
      newRow({
        athlete_id: athlete.id,
        metric_type: 'weight',
        value,
        measured_at: '2026-01-10T07:00:00.000Z',
      });
    const [first, second] = [weight(60), weight(62)];
    const means = async (changes: Parameters<typeof phone.sync>[0]) =>
      (await phone.sync(changes)).changes.fitness_aggregates;
    expect(await means({ athletes: [athlete], fitness_metrics: [first] })).toMatchObject([
      { athlete_id: athlete.id, metric_type: 'weight', date: '2026-01-10', avg_value: 60 },
    ]);
    expect(await means({ fitness_metrics: [second] })).toMatchObject([{ avg_value: 61 }]);
    expect(await means({})).toBeUndefined();
    const deleted = [first, second].map(({ id }) => ({ id, deleted: true }));
    expect(await means({ fitness_metrics: deleted })).toMatchObject([
      { deleted_at: expect.any(String) },
    ]);
  });

  test('a mean counts all values, also of days with more than are read at once', async () => {
    const phone = await signIn(server, await createUser(server, 'Jana'));
    const athlete = newAthlete();
    await phone.sync({ athletes: [athlete] });
    const days = ['2026-01-08', '2026-01-09', '2026-01-10'];
    const of = { athlete_id: athlete.id, metric_type: 'hrv' };
    for (const measured_at of days) {
      const values = Array.from({ length: 700 }, (_, value) =>
        newRow({ ...of, measured_at, value }),
      );
      await phone.sync({ fitness_metrics: values });
    }
    phone.forget();
    const means = (await phone.sync()).changes.fitness_aggregates;
    expect(means).toMatchObject(days.map((date) => ({ date, avg_value: 349.5 })));
  });

  test('a plan names the weeks and sessions that were taken out', async () => {
    const coach = await createUser(server, 'Jana');
    const phone = await signIn(server, coach);
    const tablet = await signIn(server, coach);
    const sessions = [newRow(), newRow()];
    const weeks = [newRow({ planned_sessions: sessions }), newRow({ planned_sessions: [] })];
    const plan = newRow({ athlete_id: null, weeks });
    const completion = newRow({ planned_session_id: sessions[1]!.id });
    await phone.sync({ training_plans: [plan], plan_completions: [completion] });
    await tablet.sync();

    const shorter = { ...plan, weeks: [{ ...weeks[0]!, planned_sessions: [sessions[0]] }] };
    expect((await phone.sync({ training_plans: [shorter] })).reasons).toEqual([]);
    const { changes } = await tablet.sync();
    const deleted = { deleted_at: expect.any(String) };
    expect(changes.training_plans).toMatchObject([
      {
        weeks: [
          {
            id: weeks[0]!.id,
            planned_sessions: [sessions[0], { id: sessions[1]!.id, ...deleted }],
          },
          { id: weeks[1]!.id, ...deleted },
        ],
      },
    ]);
    expect(changes.plan_completions).toMatchObject([{ id: completion.id, ...deleted }]);
  });
});
