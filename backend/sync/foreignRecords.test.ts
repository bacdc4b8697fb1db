/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { openDevice } from '../testing/openDevice';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, password, signIn, signInTwo } from '../testing/signIn';
import { ownedLimit } from './limitOwned';

const removal = (id: string) => ({ id, deleted: true });

/** What a signed-in user can do to records of others, whose ids a share has shown. */
describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  const unshare = (user: { id: string }) =>
    server.database.deleteFrom('shares').where('user_id', '=', user.id).execute();

  test('nobody makes a record under the id of somebody else’s, of whatever type', async () => {
    const { phone, laptop } = await signInTwo(server);
    const [athlete, own, event] = [newRow(), newRow(), newRow()];
    await phone.sync({ athletes: [athlete] });
    await laptop.sync({ athletes: [own], events: [event] });
    const { id } = athlete;
    const plan = newRow({ weeks: [newRow({ planned_sessions: [{ id }] })] });
    const { conflicts } = await laptop.sync({
      teams: [{ id }],
      events: [{ id }],
      event_athletes: [{ id, event_id: event.id, athlete_id: own.id }],
      diary_entries: [{ id, athlete_id: own.id }],
      training_plans: [plan],
      plan_completions: [newRow({ planned_session_id: id })],
    });
    expect(conflicts.map(({ type, reason }) => `${type} ${reason}`)).toEqual([
      'team unauthorized',
      'event unauthorized',
      'event_athlete unauthorized',
      'diary_entry unauthorized',
      'plan_completion planned_session_not_found',
    ]);
  });

  test('records of different types that have one id share nothing else', async () => {
    const { phone, laptop, coach } = await signInTwo(server);
    const athlete = newRow();
    const entry = newRow({ athlete_id: athlete.id });
    const settings = { athlete_id: athlete.id, share_phases_with_coach: true };
    await phone.sync({
      athletes: [athlete],
      diary_entries: [entry],
      daily_sleeps: [newRow({ athlete_id: athlete.id, date: '2026-01-10' })],
      cycle_settings: [settings as never],
    });
    const [connected, team, event, rifle] = [newRow(), newRow(), newRow(), newRow()];
    const member = newRow({ team_id: team.id, athlete_id: connected.id });
    await laptop.sync({
      athletes: [connected],
      teams: [team],
      events: [event],
      equipment: [rifle],
      athlete_teams: [member],
    });
    await connectAthlete(server, connected.id, await createUser(server, 'Eva'));
    // As they may lie in the database since before the server looked at the ids.
    for (const [before, id] of [
      [member.id, entry.id],
      [rifle.id, athlete.id],
      [event.id, athlete.id],
    ] as const) {
      await server.database.updateTable('records').set({ id }).where('id', '=', before).execute();
    }

    await laptop.sync({ athletes: [removal(connected.id)] });
    await laptop.sync({ events: [removal(athlete.id)] });
    await laptop.call('DELETE /auth/account', { password, confirm_deletion: true });
    await phone.sync({ cycle_settings: [removal(athlete.id)] });
    const gone = await server.database
      .selectFrom('records')
      .select('type')
      .where('owner_id', '=', coach.id)
      .where('deleted_at', 'is not', null)
      .execute();
    expect(gone).toEqual([{ type: 'cycle_settings' }]);
  });

  test('a shot stays in its session on devices, whoever sends one under its id', async () => {
    const { phone, laptop, coach } = await signInTwo(server);
    const [athlete, foreign, shot] = [newRow(), newRow(), newRow()];
    const session = newRow({ athlete_id: athlete.id, shots: [shot] });
    await phone.sync({ athletes: [athlete], shooting_sessions: [session] });
    const device = openDevice(server);
    await device.signIn(coach.email);
    await device.sync();
    const shots = [{ ...shot, shooting_session_id: session.id }];
    const trap = newRow({ athlete_id: foreign.id, shots });
    await laptop.sync({ athletes: [foreign], shooting_sessions: [trap] });
    await shareItem(server, 'athlete', foreign.id, coach);
    await device.sync();
    for (const { id } of [session, trap]) {
      expect(await device.storage.getShotsForSession(id)).toMatchObject([shot]);
    }
  });

  test('cycle settings belong to the athlete whom they name', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const [athlete, own] = [newRow({ gender: 'female' }), newRow({ gender: 'female' })];
    const cycle = newRow({ athlete_id: athlete.id, start_date: '2026-01-10' });
    await phone.sync({ athletes: [athlete], female_cycles: [cycle] });
    await shareItem(server, 'athlete', athlete.id, other);
    const trap = { id: athlete.id, athlete_id: own.id, share_phases_with_coach: true };
    const { changes } = await laptop.sync({ athletes: [own], cycle_settings: [trap] });
    expect(changes.female_cycles ?? []).toEqual([]);
    const settings = { id: athlete.id, athlete_id: athlete.id, share_phases_with_coach: false };
    expect((await phone.sync({ cycle_settings: [settings] })).reasons).toEqual([]);
  });

  test('planned sessions stay with their plan', async () => {
    const { phone, laptop } = await signInTwo(server);
    const session = newRow();
    const planWith = (planned_sessions: object[]) =>
      newRow({ athlete_id: null, weeks: [newRow({ planned_sessions })] });
    const completion = newRow({ planned_session_id: session.id });
    await phone.sync({ training_plans: [planWith([session])], plan_completions: [completion] });
    const trap = planWith([session]);
    await laptop.sync({ training_plans: [trap] });
    await laptop.sync({ training_plans: [removal(trap.id)] });
    phone.forget();
    expect((await phone.sync()).changes.plan_completions![0]).not.toHaveProperty('deleted_at');
    const later = { ...completion, notes: 'done' };
    expect((await phone.sync({ plan_completions: [later] })).reasons).toEqual([]);
  });

  test('who may only look changes nothing, whatever athlete is named', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const athlete = newRow();
    const entry = newRow({ athlete_id: athlete.id, visibility: 'team' });
    await phone.sync({ athletes: [athlete], diary_entries: [entry] });
    await shareItem(server, 'athlete', athlete.id, other);
    const own = newRow();
    await laptop.sync({ athletes: [own] });
    const activity = newRow({ diary_entry_id: entry.id, athlete_id: own.id });
    expect((await laptop.sync({ diary_activities: [activity] })).reasons).toEqual([
      'unauthorized_athlete',
    ]);
  });

  test('an event’s editors record for whoever is entered in it, within the event', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const [entered, absent, event, foreign] = [newRow(), newRow(), newRow(), newRow()];
    const outside = newRow({ athlete_id: entered.id, event_id: null });
    await phone.sync({
      athletes: [entered, absent],
      events: [event, foreign],
      event_athletes: [
        newRow({ event_id: event.id, athlete_id: entered.id }),
        newRow({ event_id: foreign.id, athlete_id: entered.id }),
      ],
      shooting_sessions: [outside],
    });
    for (const { id } of [entered, absent]) await shareItem(server, 'athlete', id, other);
    await shareItem(server, 'event', event.id, other, 'edit');
    await shareItem(server, 'event', foreign.id, other);
    const record = async (athlete: { id: string }, event_id: string | null, id?: string) => {
      const session = newRow({ athlete_id: athlete.id, event_id, ...(id && { id }) });
      return (await laptop.sync({ shooting_sessions: [session] })).reasons;
    };
    expect(await record(entered, event.id)).toEqual([]);
    expect(await record(absent, event.id)).toEqual(['unauthorized_athlete']);
    expect(await record(entered, foreign.id)).toEqual(['unauthorized_athlete']);
    expect(await record(entered, null)).toEqual(['unauthorized_athlete']);
    // Nor does a session come into their hands by a move into the event.
    expect(await record(entered, event.id, outside.id)).toEqual(['unauthorized_athlete']);
  });

  test('what an editor may not delete can’t be moved to an own athlete either', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const [athlete, colleague] = [newRow(), newRow()];
    const shooting = newRow({ athlete_id: athlete.id });
    const absence = newRow({ athlete_id: athlete.id, state: 'away' });
    await phone.sync({
      athletes: [athlete, colleague],
      shooting_sessions: [shooting],
      athlete_availabilities: [absence],
    });
    for (const { id } of [athlete, colleague])
      await shareItem(server, 'athlete', id, other, 'edit');
    const own = newRow();
    await laptop.sync({ athletes: [own] });
    const move = async (athlete_id: string) =>
      (
        await laptop.sync({
          shooting_sessions: [{ ...shooting, athlete_id }],
          athlete_availabilities: [{ ...absence, athlete_id }],
        })
      ).reasons;
    expect(await move(own.id)).toEqual(['unauthorized', 'unauthorized']);
    // Shots are often recorded for the wrong one of a squad.
    expect(await move(colleague.id)).toEqual(['unauthorized']);
    const { shooting_sessions } = (await phone.sync()).changes;
    expect(shooting_sessions).toMatchObject([{ id: shooting.id, athlete_id: colleague.id }]);
  });

  test('an editor can’t keep an athlete as a guest of an own event', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const athlete = newRow({ firstname: 'Eva' });
    await phone.sync({ athletes: [athlete] });
    await shareItem(server, 'athlete', athlete.id, other, 'edit');
    await laptop.sync();
    const event = newRow();
    await laptop.sync({ events: [event], athletes: [{ ...athlete, guest_event_id: event.id }] });
    await unshare(other);
    expect((await laptop.sync()).changes.athletes).toEqual([
      { id: athlete.id, share_revoked: true },
    ]);
  });

  test('a team passes on only athletes whom its people may edit', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const third = await createUser(server, 'Iva');
    const [athlete, team] = [newRow(), newRow()];
    await phone.sync({ athletes: [athlete] });
    await shareItem(server, 'athlete', athlete.id, other);
    const member = newRow({ team_id: team.id, athlete_id: athlete.id });
    expect((await laptop.sync({ teams: [team], athlete_teams: [member] })).reasons).toEqual([]);
    await shareItem(server, 'team', team.id, third, 'edit');
    const tablet = await signIn(server, third);
    expect((await tablet.sync()).changes.athletes).toEqual([]);
    await unshare(other);
    await shareItem(server, 'athlete', athlete.id, other, 'edit');
    expect((await tablet.sync()).changes.athletes).toMatchObject([{ id: athlete.id }]);
  });

  test('an athlete who may not be deleted keeps all records, also those of later batches', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const athlete = newRow({ health_sharing_settings: { share_sleep: true } });
    const night = newRow({ athlete_id: athlete.id, date: '2026-01-10' });
    await phone.sync({ athletes: [athlete], daily_sleeps: [night] });
    await shareItem(server, 'athlete', athlete.id, other, 'edit');
    const [seen] = (await laptop.sync()).changes.daily_sleeps!;
    const removeNight = () => laptop.sync({ daily_sleeps: [{ ...seen!, deleted: true }] });
    await laptop.sync({ athletes: [removal(athlete.id)] });
    // All batches of a run send the cursor with which it began.
    laptop.forget();
    const { reasons, changes } = await removeNight();
    expect(reasons).toEqual([]);
    expect(changes.daily_sleeps![0]).not.toHaveProperty('deleted_at');
    expect((await removeNight()).reasons).toEqual([]);
    expect((await phone.sync()).changes.daily_sleeps).toMatchObject([
      { deleted_at: expect.any(String) },
    ]);
  });

  test('what a device drops with an athlete or a plan comes back when they stay', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const [athlete, session] = [newRow(), newRow()];
    const plan = newRow({
      athlete_id: athlete.id,
      weeks: [newRow({ planned_sessions: [session] })],
    });
    const absence = newRow({ athlete_id: athlete.id, state: 'away', starts_on: '2026-01-10' });
    const completion = newRow({ planned_session_id: session.id });
    await phone.sync({
      athletes: [athlete],
      training_plans: [plan],
      athlete_availabilities: [absence],
      plan_completions: [completion],
    });
    await shareItem(server, 'athlete', athlete.id, other);
    await laptop.sync();
    const { changes } = await laptop.sync({
      athletes: [removal(athlete.id)],
      training_plans: [removal(plan.id)],
    });
    expect(changes.athlete_availabilities).toMatchObject([absence]);
    expect(changes.plan_completions).toMatchObject([completion]);
  });

  test('what is hidden from an editor can’t be overwritten', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const athlete = newRow({ health_sharing_settings: {} });
    const entry = newRow({ athlete_id: athlete.id, visibility: 'coach', notes: 'mine' });
    const night = newRow({ athlete_id: athlete.id, date: '2026-01-10', source: 'manual' });
    await phone.sync({ athletes: [athlete], diary_entries: [entry], daily_sleeps: [night] });
    await shareItem(server, 'athlete', athlete.id, other, 'edit');
    await laptop.sync();
    await phone.sync({ diary_entries: [{ ...entry, visibility: 'private' }] });
    const changed = { ...entry, notes: 'theirs', revision: 2_000_000_000 };
    const { reasons } = await laptop.sync({
      diary_entries: [changed],
      daily_sleeps: [newRow({ athlete_id: athlete.id, date: '2026-01-10', source: 'manual' })],
    });
    expect(reasons).toEqual(['unauthorized_athlete', 'unauthorized_athlete']);
    phone.forget();
    const { changes } = await phone.sync();
    expect(changes.diary_entries).toMatchObject([{ notes: 'mine' }]);
    expect(changes.daily_sleeps).toHaveLength(1);
    expect(changes.daily_sleeps![0]).not.toHaveProperty('deleted_at');
  });

  test('an editor can hide what she told her coaches, and not show it to her team', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const athlete = newRow();
    const entry = newRow({ athlete_id: athlete.id, visibility: 'coach', title: 'Tired' });
    await phone.sync({ athletes: [athlete], diary_entries: [entry] });
    await shareItem(server, 'athlete', athlete.id, other, 'edit');
    await laptop.sync();
    const seen = async (change: object) => {
      await laptop.sync({ diary_entries: [{ ...entry, ...change, revision: 2_000_000_000 }] });
      phone.forget();
      return (await phone.sync()).changes.diary_entries;
    };
    const widened = await seen({ visibility: 'team', title: 'Very tired' });
    expect(widened).toMatchObject([{ visibility: 'coach', title: 'Very tired' }]);
    expect(await seen({ visibility: 'private' })).toMatchObject([{ visibility: 'private' }]);
  });

  test('an event first seen through an athlete and then shared comes with its zeroing', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const [athlete, event] = [newRow(), newRow()];
    const group = newRow({ event_id: event.id });
    await phone.sync({
      athletes: [athlete],
      events: [event],
      event_athletes: [newRow({ event_id: event.id, athlete_id: athlete.id })],
      zeroing_groups: [group],
    });
    await shareItem(server, 'athlete', athlete.id, other);
    expect((await laptop.sync()).changes.zeroing_groups).toMatchObject([
      { deleted_at: expect.any(String) },
    ]);
    await shareItem(server, 'event', event.id, other);
    const { changes } = await laptop.sync();
    expect(changes.events).toMatchObject([{ is_derived: false }]);
    expect(changes.zeroing_groups).toMatchObject([{ id: group.id }]);
    // Deleting without the right to brings it back.
    const back = await laptop.sync({ zeroing_groups: [removal(group.id)] });
    expect(back.changes.zeroing_groups).toMatchObject([{ id: group.id }]);
    expect(back.changes.zeroing_groups![0]).not.toHaveProperty('deleted_at');
  });

  test('a refusal shows nothing that a pull hides', async () => {
    const { coach, phone, laptop, other } = await signInTwo(server);
    const tablet = await signIn(server, await createUser(server, 'Iva'));
    const [shown, hidden, seenThrough, shared] = [newRow(), newRow(), newRow(), newRow()];
    const board = newRow({ event_id: seenThrough.id, notes: 'secret' });
    const entry = newRow({ event_id: shared.id, athlete_id: hidden.id, notes: 'secret' });
    // Of somebody who doesn't let the coach pass her on.
    await tablet.sync({ athletes: [hidden] });
    await shareItem(server, 'athlete', hidden.id, coach);
    await phone.sync({
      athletes: [shown],
      events: [seenThrough, shared],
      event_athletes: [newRow({ event_id: seenThrough.id, athlete_id: shown.id }), entry],
      zeroing_groups: [board],
    });
    await shareItem(server, 'athlete', shown.id, other);
    await shareItem(server, 'event', shared.id, other, 'edit');
    const { conflicts } = await laptop.sync({
      zeroing_groups: [{ ...board, notes: 'mine' }],
      event_athletes: [{ ...entry, notes: 'mine' }],
    });
    expect(conflicts).toHaveLength(2);
    expect(JSON.stringify(conflicts)).not.toContain('secret');
  });

  test('a refusal repeats nothing of a record that its user can’t see', async () => {
    const { phone, laptop } = await signInTwo(server);
    const photo_url = 'https://example.org/api/photos/secret';
    const photo = { name: photo_url, record_id: 'rifle', media_type: 'image/png', contents: '' };
    const created_at = '2026-01-10T08:00:00.000Z';
    await server.database
      .insertInto('photos')
      .values({ ...photo, address: photo_url, created_at })
      .execute();
    const athlete = newRow({ notes: 'secret', photo_url });
    await phone.sync({ athletes: [athlete] });
    const { conflicts } = await laptop.sync({ athletes: [{ id: athlete.id, photo_url: 'any' }] });
    expect(conflicts).toMatchObject([{ reason: 'unauthorized_athlete' }]);
    expect(JSON.stringify(conflicts)).not.toContain('secret');

    // By this field the server knows what has become one with another record.
    const trap = newRow({ taken_in_by: athlete.id });
    const circle = newRow({ taken_in_by: '' });
    circle.taken_in_by = circle.id;
    await laptop.sync({ athletes: [trap, circle] });
    const stored = { ...circle, firstname: 'Eva', lastname: '' };
    for (const deleted_at of [null, created_at]) {
      // As devices could once write it.
      for (const row of [trap, stored]) {
        await server.database
          .updateTable('records')
          .set({ deleted_at, data: JSON.stringify(row) })
          .where('id', '=', row.id)
          .execute();
      }
      const edits = [trap, circle].map(({ id }) => ({ id, lastname: 'Nová' }));
      expect(JSON.stringify(await laptop.sync({ athletes: edits }))).not.toContain('secret');
    }
  });

  test('what two coaches logged as one is no way to what one of them sees no more', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const [athlete, session] = [newRow(), newRow()];
    const weeks = [newRow({ planned_sessions: [session] })];
    const log = (notes: string) => newRow({ planned_session_id: session.id, notes });
    const [first, second] = [log('secret'), log('fine')];
    await phone.sync({
      athletes: [athlete],
      training_plans: [newRow({ athlete_id: athlete.id, weeks })],
      plan_completions: [first],
    });
    await shareItem(server, 'athlete', athlete.id, other, 'edit');
    await laptop.sync({ plan_completions: [second] });
    await unshare(other);
    for (const former of [undefined, { notes: ['fine'] }]) {
      const edit = { ...second, notes: 'good', ...(former && { former }) };
      const { conflicts } = await laptop.sync({ plan_completions: [edit] });
      expect(conflicts).toMatchObject([{ id: second.id, reason: 'planned_session_not_found' }]);
      expect(JSON.stringify(conflicts)).not.toContain('secret');
    }
  });

  test('nobody finds out by an athlete’s id whether she tracks her cycle', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const [never, now, once] = [0, 1, 2].map(() => newRow({ gender: 'female' }));
    const athletes = [never!, now!, once!];
    const settingsOf = ({ id }: { id: string }) => ({ id, athlete_id: id });
    await phone.sync({ athletes, cycle_settings: [now!, once!].map(settingsOf) });
    await phone.sync({ cycle_settings: [removal(once!.id)] });

    const answersAbout = async ({ id }: { id: string }) => {
      const settings = settingsOf({ id });
      const answers: unknown[] = [];
      for (const change of [removal(id), settings, { ...settings, revision: 1 }]) {
        const { conflicts, changes } = await laptop.sync({ cycle_settings: [change] });
        answers.push(conflicts, changes.cycle_settings);
      }
      for (const local_data of [undefined, settings]) {
        const decision = { type: 'cycle_settings', id, resolution: 'keep_local', local_data };
        const request = { request_id: randomUUID(), ...decision };
        answers.push((await laptop.call('POST /sync/resolve-conflict', request)).status);
      }
      return JSON.stringify(answers).replaceAll(id, 'hers');
    };
    for (const permission of [null, 'edit'] as const) {
      for (const { id } of permission ? athletes : []) {
        await shareItem(server, 'athlete', id, other, permission!);
      }
      const expected = await answersAbout(never!);
      expect(await answersAbout(now!)).toBe(expected);
      expect(await answersAbout(once!)).toBe(expected);
    }
  });

  test('what somebody keeps private gives way to nobody else’s', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const athlete = newRow();
    const entries = [0, 1].map(() => newRow({ athlete_id: athlete.id, visibility: 'private' }));
    const [hers, his] = entries.map(({ id }) =>
      newRow({ diary_entry_id: id, health_source_id: 'workout' }),
    );
    await phone.sync({
      athletes: [athlete],
      diary_entries: [entries[0]!],
      diary_activities: [hers!],
    });
    await shareItem(server, 'athlete', athlete.id, other, 'edit');
    await laptop.sync({ diary_entries: [entries[1]!], diary_activities: [his!] });
    phone.forget();
    const { diary_activities } = (await phone.sync()).changes;
    expect(diary_activities).toEqual([
      expect.not.objectContaining({ deleted_at: expect.anything() }),
    ]);
  });

  test('what an athlete withholds from her coach stays, whatever he logs beside it', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const [athlete, session] = [newRow(), newRow()];
    const weeks = [newRow({ planned_sessions: [session] })];
    const plan = newRow({ athlete_id: athlete.id, weeks });
    await phone.sync({ athletes: [athlete], training_plans: [plan] });
    await connectAthlete(server, athlete.id, other);
    const training = (notes?: string) => {
      const entry = newRow({ athlete_id: athlete.id, visibility: 'coach' });
      return {
        diary_entries: [entry],
        diary_activities: [newRow({ diary_entry_id: entry.id, health_source_id: 'run', notes })],
        plan_completions: [newRow({ planned_session_id: session.id, notes })],
      };
    };
    await laptop.sync(training('secret'));
    await laptop.call('POST /consent/restriction', { purposes: ['coach_access'] });
    const his = training();
    const later = { ...his.plan_completions[0]!, updated_at: '2100-01-01T00:00:00.000Z' };
    const { changes } = await phone.sync({ ...his, plan_completions: [later] });
    expect(JSON.stringify(changes)).not.toContain('secret');
    laptop.forget();
    const { diary_activities, plan_completions } = (await laptop.sync()).changes;
    for (const rows of [diary_activities, plan_completions]) {
      const live = rows!.filter(({ deleted_at }) => !deleted_at);
      expect(live).toContainEqual(expect.objectContaining({ notes: 'secret' }));
    }
  });

  test('an editor who has left erases no nights of the athlete who recorded them', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const athlete = newRow({ health_sharing_settings: { share_sleep: true } });
    const night = newRow({ athlete_id: athlete.id, date: '2026-01-10' });
    await phone.sync({ athletes: [athlete], daily_sleeps: [night] });
    await phone.call(`PUT /athletes/${athlete.id}/set-my-athlete`);
    await shareItem(server, 'athlete', athlete.id, other, 'edit');
    // He says to be her, and edits her nights.
    expect((await laptop.call(`PUT /athletes/${athlete.id}/set-my-athlete`)).status).toBe(204);
    await laptop.sync();
    const edit = { ...night, notes: 'edited' };
    expect((await laptop.sync({ daily_sleeps: [edit] })).reasons).toEqual([]);
    await phone.call(`DELETE /athletes/${athlete.id}/share/${other.id}`);
    const withdrawal = { consent_type: 'health_data', confirm_data_deletion: true };
    expect((await laptop.call('POST /consent/withdraw', withdrawal)).status).toBe(200);
    phone.forget();
    expect((await phone.sync()).changes.daily_sleeps).toMatchObject([edit]);
  });

  test('a log deletes no diary entry that its author may not delete', async () => {
    const { phone, laptop } = await signInTwo(server);
    const [athlete, session] = [newRow(), newRow()];
    // As alike as two trainings of one day.
    const entries = [0, 1].map(() => newRow({ athlete_id: athlete.id, visibility: 'private' }));
    await phone.sync({ athletes: [athlete], diary_entries: entries });
    const weeks = [newRow({ planned_sessions: [session] })];
    await laptop.sync({ training_plans: [newRow({ athlete_id: null, weeks })] });
    for (const { id } of entries) {
      const log = newRow({ planned_session_id: session.id, diary_entry_id: id });
      expect((await laptop.sync({ plan_completions: [log] })).reasons).toEqual([]);
    }
    expect((await phone.sync()).changes.diary_entries ?? []).toEqual([]);
  });

  test('no answer tells the owner of a profile what its athlete weighs', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const athlete = newRow();
    await phone.sync({ athletes: [athlete] });
    await connectAthlete(server, athlete.id, other);
    await laptop.sync({ athletes: [{ ...athlete, weight: 61.5 }] });
    const { data } = (await phone.call(`POST /athletes/${athlete.id}/promote`)).body;
    expect(data).toMatchObject({ id: athlete.id, weight: null });
  });

  test('nobody fills an account that every request reads', async () => {
    const { phone } = await signInTwo(server);
    const choose = (count: number, prefix: string) => {
      const kinds = Array.from({ length: count }, (_, index) => [`${prefix}${index}`, false]);
      const profile = { email_preferences: Object.fromEntries(kinds) };
      return phone.call('POST /sync', { request_id: randomUUID(), changes: { profile } });
    };
    expect((await choose(101, '')).status).toBe(422);
    expect((await choose(1, 'x'.repeat(100))).status).toBe(422);
    for (const prefix of ['a', 'b', 'c']) await choose(60, prefix);
    const { email_preferences } = (await choose(1, 'a')).body.profile;
    expect(Object.keys(email_preferences)).toHaveLength(100);
  });

  test('nobody has more athletes than a request can read while others wait', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const { most } = ownedLimit;
    ownedLimit.most = 2;
    const [first, second, third] = [newRow(), newRow(), newRow()];
    await phone.sync({ athletes: [first] });
    await shareItem(server, 'athlete', first.id, other, 'edit');
    const name = { firstname: 'Eva', lastname: 'Malá' };
    const changes = { athletes: [first, second, third].map((row) => ({ ...row, ...name })) };
    const send = () => phone.call('POST /sync', { request_id: randomUUID(), changes });
    const { status, body } = await send();
    expect([status, Object.keys(body.errors)]).toEqual([422, ['changes.athletes.2.id']]);
    // Those of others are not counted.
    expect((await laptop.sync({ athletes: [second, third] })).reasons).toEqual([]);
    ownedLimit.most = most;
  });

  test('nobody fills somebody else’s list with copies', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const athlete = newRow({ firstname: 'Eva' });
    await phone.sync({ athletes: [athlete] });
    await shareItem(server, 'athlete', athlete.id, other, 'edit');
    const { copies } = ownedLimit;
    ownedLimit.copies = 1;
    const keepBoth = (device: typeof phone) =>
      device.call('POST /sync/resolve-conflict', {
        ...{ type: 'athlete', id: athlete.id, resolution: 'keep_both' },
        request_id: randomUUID(),
      });
    for (const device of [laptop, laptop, phone, phone]) await keepBoth(device);
    ownedLimit.copies = copies;
    expect((await phone.call('GET /athletes')).body.data).toHaveLength(4);
  });

  test('no edit of a few hundred kilobytes keeps the server busy', async () => {
    const { phone } = await signInTwo(server);
    const many = <Item>(count: number, make: (index: number) => Item) =>
      Array.from({ length: count }, (_, index) => make(index));
    const keys = (value: number) => Object.fromEntries(many(2000, (index) => [`k${index}`, value]));
    const ids = (prefix: string) => many(15_000, (index) => `${prefix}${index}`);
    const [athlete, shot] = [newRow(), newRow({ position_x: 1 })];
    const rifle = newRow({ custom_fields: keys(1) });
    const entry = newRow({ athlete_id: athlete.id, event_ids: ids('a') });
    const session = newRow({ athlete_id: athlete.id, shots: [shot] });
    const records = { equipment: [rifle], diary_entries: [entry], shooting_sessions: [session] };
    await phone.sync({ athletes: [athlete], ...records });
    const edits = {
      equipment: [
        {
          ...{ ...rifle, custom_fields: keys(2) },
          former: { custom_fields: many(20_000, () => ({})) },
        },
      ],
      diary_entries: [
        { ...entry, event_ids: ids('b'), former: { event_ids: [ids('a'), ids('c')] } },
      ],
      shooting_sessions: [
        {
          ...{ ...session, shots: [{ ...shot, position_x: 2 }] },
          former: { shots: many(15_000, (index) => ({ id: shot.id, [`f${index}`]: 1 })) },
        },
      ],
    };
    const before = process.cpuUsage().user;
    expect((await phone.sync(edits)).reasons).toEqual([]);
    // It took half a minute.
    expect((process.cpuUsage().user - before) / 1e6).toBeLessThan(5);
  });

  test('the shots for a deleted session go on where its athlete’s are', async () => {
    const { phone, laptop } = await signInTwo(server);
    const [athlete, own] = [newRow(), newRow()];
    const session = newRow({ athlete_id: athlete.id, shots: [newRow()] });
    await phone.sync({ athletes: [athlete], shooting_sessions: [session] });
    await phone.sync({ shooting_sessions: [removal(session.id)] });
    const trap = { ...session, athlete_id: own.id, shots: [newRow()] };
    await laptop.sync({ athletes: [own], shooting_sessions: [trap] });
    const late = newRow();
    const { reasons, changes } = await phone.sync({
      shooting_sessions: [{ ...session, shots: [late] }],
    });
    expect(reasons).toEqual([]);
    expect(JSON.stringify(changes.shooting_sessions)).toContain(late.id);
  });

  test('how an athlete kept to a plan leaves the devices of a former coach', async () => {
    const { phone, laptop, other } = await signInTwo(server);
    const [athlete, session] = [newRow(), newRow()];
    const completion = newRow({ planned_session_id: session.id });
    const weeks = [newRow({ planned_sessions: [session] })];
    await phone.sync({
      athletes: [athlete],
      training_plans: [newRow({ athlete_id: athlete.id, weeks })],
      plan_completions: [completion],
    });
    await shareItem(server, 'athlete', athlete.id, other);
    expect((await laptop.sync()).changes.plan_completions).toMatchObject([completion]);
    await unshare(other);
    expect((await laptop.sync()).changes.plan_completions).toEqual([
      { id: completion.id, deleted_at: expect.any(String) },
    ]);
    // Nor does he hear when she changes it.
    await phone.sync({ plan_completions: [{ ...completion, notes: 'late' }] });
    await phone.sync({ athletes: [newRow()] });
    const { body } = await laptop.call('POST /sync', { request_id: randomUUID(), changes: {} });
    expect(body.server_changes.plan_completions).toEqual([
      { id: completion.id, deleted_at: body.synced_at },
    ]);
  });
});
