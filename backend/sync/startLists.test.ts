/** @jest-environment node */
import { refusedText } from '@/features/account/records/refusedText';
import { i18n } from '@/i18n';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { openDevice } from '../testing/openDevice';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, signIn, signInTwo } from '../testing/signIn';

/** Whoever sees an event sees who starts there, also athletes of others. */
describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  const unshare = (item: { id: string }, user: { id: string }) =>
    server.database
      .deleteFrom('shares')
      .where('item_id', '=', item.id)
      .where('user_id', '=', user.id)
      .execute();

  /** An athlete with records of her own starts in the event, which a colleague edits on a real device. */
  async function begin() {
    const { coach, other: colleague, phone, laptop } = await signInTwo(server);
    const event = newRow({ name: 'Sprint' });
    const athlete = newRow({
      firstname: 'Eva',
      lastname: 'Malá',
      gender: 'female',
      icon_id: 'sports:ski',
      phone: '123',
      weight: 61,
      height: 170,
    });
    const of = { athlete_id: athlete.id };
    const entry = newRow({ ...of, event_id: event.id, bib_number: '7' });
    const session = newRow({ ...of, event_id: event.id });
    const records = {
      shooting_sessions: [session, newRow(of)],
      diary_entries: [newRow({ ...of, visibility: 'team' })],
      athlete_availabilities: [newRow({ ...of, state: 'away', starts_on: '2026-01-10' })],
      training_plans: [newRow(of)],
    };
    await phone.sync({ events: [event], athletes: [athlete], event_athletes: [entry], ...records });
    await shareItem(server, 'event', event.id, colleague, 'edit');
    const device = openDevice(server);
    await device.signIn(colleague.email);
    return { coach, colleague, phone, laptop, device, event, athlete, entry, session };
  }

  const listed = { firstname: 'Eva', lastname: 'Malá', gender: 'female', icon_id: 'sports:ski' };
  const known = { is_guest: true, is_shared: true, shared_permission: 'view' };

  test('who falls back to the start list keeps nothing else of the athlete', async () => {
    const { colleague, device, laptop, athlete, entry, session } = await begin();
    // Without the consent a device keeps the weights that were typed on it.
    await server.database
      .deleteFrom('consents')
      .where('user_id', '=', colleague.id)
      .where('type', '=', 'health_data')
      .execute();
    await device.sync();
    const seen = () => ({
      athletes: device.state.athletes.map((row) => {
        const { id, user_id, created_at, updated_at, synced_at, revision, ...rest } = row;
        return Object.fromEntries(Object.entries(rest).filter(([, value]) => value));
      }),
      sessions: device.state.shootingSessions.map(({ id }) => id),
      others: [
        ...device.state.diaryEntries,
        ...device.state.athleteAvailabilities,
        ...device.state.trainingPlans,
      ].length,
      entries: device.state.eventAthletes.map(({ id }) => id),
    });
    const onStartList = {
      athletes: [{ ...listed, ...known }],
      sessions: [session.id],
      others: 0,
      entries: [entry.id],
    };
    expect(seen()).toEqual(onStartList);
    const [answered] = (await laptop.call('GET /athletes')).body.data;
    expect(answered).toMatchObject({ ...listed, ...known, phone: null, owner_name: null });

    await shareItem(server, 'athlete', athlete.id, colleague);
    await device.sync();
    expect(seen()).toMatchObject({ athletes: [{ phone: '123', height: 170 }], others: 3 });
    expect(device.state.athletes[0]!.is_guest).toBe(false);
    expect(device.state.shootingSessions).toHaveLength(2);
    await unshare(athlete, colleague);
    await device.sync();
    expect(seen()).toEqual(onStartList);
  });

  test('the event’s editors enter and record there, and do nothing else with its athletes', async () => {
    const { phone, device, laptop, event, athlete, entry, session } = await begin();
    await device.sync();
    const of = { athlete_id: athlete.id };
    const [team, rifle, own] = [newRow(), newRow(), newRow()];
    const recorded = newRow({ ...of, event_id: event.id });
    const allowed = {
      events: [own],
      teams: [team],
      equipment: [rifle],
      event_athletes: [{ ...entry, bib_number: '8', former: { bib_number: ['7'] } }],
      shooting_sessions: [recorded],
    };
    expect((await laptop.sync(allowed)).reasons).toEqual([]);
    const refused = {
      athletes: [{ ...athlete, firstname: 'Iva' }],
      event_athletes: [newRow({ ...of, event_id: own.id })],
      athlete_teams: [newRow({ ...of, team_id: team.id })],
      athlete_equipment: [newRow({ ...of, equipment_id: rifle.id, event_id: event.id })],
      shooting_sessions: [newRow({ ...of, event_id: own.id }), newRow(of)],
      diary_entries: [newRow({ ...of, event_id: event.id, visibility: 'team' })],
      training_plans: [newRow(of)],
    };
    const { reasons } = await laptop.sync(refused);
    expect(reasons).toHaveLength(8);
    const { changes } = await phone.sync();
    expect(changes.event_athletes).toMatchObject([{ id: entry.id, bib_number: '8' }]);
    expect(changes.shooting_sessions).toMatchObject([{ id: recorded.id }]);

    // What leaves the event leaves the colleague's device.
    await phone.sync({ shooting_sessions: [{ ...session, event_id: null }] });
    await device.sync();
    expect(device.state.shootingSessions).toMatchObject([{ id: recorded.id }]);
    await phone.sync({ event_athletes: [{ id: entry.id, deleted: true }] });
    await device.sync();
    expect(device.state.shootingSessions).toEqual([]);
    expect(device.state.athletes).toEqual([]);
  });

  test('what was shot for a starter arrives after she has left the list, also from a second device', async () => {
    const { phone, laptop, colleague, event, athlete, entry, session } = await begin();
    const tablet = await signIn(server, colleague);
    await tablet.sync();
    await phone.sync({ event_athletes: [{ id: entry.id, deleted: true }] });
    await laptop.sync();
    const place = { athlete_id: athlete.id, event_id: event.id };
    const shot = newRow({ target_number: 1, shot_number: 1 });
    const recorded = newRow({ ...place, shots: [shot] });
    const { reasons, changes } = await tablet.sync({ shooting_sessions: [recorded] });
    expect(reasons).toEqual([]);
    expect(changes.athletes).toMatchObject([{ id: athlete.id, share_revoked: true }]);
    const shots = [shot, newRow({ target_number: 1, shot_number: 2 })];
    expect((await tablet.sync({ shooting_sessions: [{ ...recorded, shots }] })).reasons).toEqual(
      [],
    );
    expect((await phone.sync()).changes.shooting_sessions).toMatchObject([
      { id: recorded.id, shots },
    ]);

    const elsewhere = [{ ...session, event_id: null }, newRow({ athlete_id: athlete.id })];
    expect((await tablet.sync({ shooting_sessions: elsewhere })).reasons).toHaveLength(2);
    tablet.forget();
    const known = (await tablet.sync()).changes;
    const live = [...known.shooting_sessions!, ...known.athletes!].filter(
      (row) => !row.deleted_at && !row.share_revoked,
    );
    expect(live).toEqual([]);
  });

  test('a finish time reaches a starter who is back on the list; of who is gone a note names the bib', async () => {
    const { phone, device, entry } = await begin();
    const { id, ...same } = entry;
    const again = newRow(same);
    await device.sync();
    await device.storage.updateEventAthlete(id, { finish_time_ms: 90_000 });
    await phone.sync({ event_athletes: [{ id, deleted: true }, again] });
    expect(await device.syncManager.forceSync()).toEqual({ success: true, conflicts: [] });
    const finished = [{ id: again.id, bib_number: '7', finish_time_ms: 90_000 }];
    expect((await phone.sync()).changes.event_athletes).toMatchObject(finished);
    expect(device.state).toMatchObject({ eventAthletes: finished, refusedChanges: [] });

    await device.storage.updateEventAthlete(again.id, { finish_time_ms: 91_000 });
    await phone.sync({ event_athletes: [{ id: again.id, deleted: true }] });
    await device.syncManager.forceSync();
    const { refusedChanges } = device.state;
    expect(refusedChanges).toMatchObject([{ data: { finish_time_ms: 91_000 } }]);
    const { title } = refusedText({ t: i18n.t, state: device.state }, refusedChanges[0]!);
    expect(title).toContain(' · Bib 7 · ');
  });

  test('who goes on in the owner’s bout loses no shot when its athlete leaves the list meanwhile', async () => {
    const { phone, device, entry, session } = await begin();
    const shot = (x: number) =>
      newRow({ shooting_session_id: session.id, target_number: 1, shot_number: 1, position_x: x });
    const [first, second, third] = [shot(40), shot(50), shot(60)];
    await phone.sync({ shooting_sessions: [{ ...session, shots: [first] }] });
    await device.sync();
    const shown = { session: device.state.shootingSessions[0]!, shots: device.state.shots };
    const moved = { ...shown.shots[0]!, position_x: 45 };
    const shots = [moved, { ...moved, id: second.id, position_x: 50 }];
    await device.storage.addShootingSession(shown.session, shots, shown);
    // She corrects the same shot, adds another one, and takes the athlete off the list.
    const corrected = [{ ...first, position_x: 30 }, third];
    await phone.sync({ shooting_sessions: [{ ...session, shots: corrected }] });
    await phone.sync({ event_athletes: [{ id: entry.id, deleted: true }] });
    expect((await device.sync()).conflicts).toEqual([]);
    expect(await device.pending()).toEqual([]);
    phone.forget();
    const after = (await phone.sync()).changes.shooting_sessions!;
    const { shots: kept } = after.find(({ id }) => id === session.id)!;
    expect(kept).toMatchObject([
      { id: first.id, position_x: 30 },
      { id: third.id },
      { id: second.id, position_x: 50 },
    ]);
  });

  test('who once saw an athlete doesn’t go on writing her shootings', async () => {
    const { phone, laptop, colleague, athlete } = await begin();
    await shareItem(server, 'athlete', athlete.id, colleague);
    const race = newRow({ name: 'Race' });
    const place = { athlete_id: athlete.id, event_id: race.id };
    await laptop.sync({ events: [race], event_athletes: [newRow(place)] });
    const shots = [newRow({ target_number: 1, shot_number: 1 })];
    const session = newRow({ ...place, notes: 'hers', shots });
    await phone.sync({ shooting_sessions: [session] });
    await laptop.sync();
    await phone.call(`DELETE /athletes/${athlete.id}/share/${colleague.id}`);

    const added = newRow({ target_number: 1, shot_number: 2 });
    const spoilt = {
      ...session,
      notes: 'his',
      shots: [{ ...shots[0]!, deleted: true }, added],
    };
    await laptop.sync({ shooting_sessions: [spoilt] });
    phone.forget();
    const kept = async () =>
      (await phone.sync()).changes.shooting_sessions!.find(({ id }) => id === session.id);
    expect(await kept()).toMatchObject({ notes: 'hers', shots: [shots[0], added] });

    // Whatever his device had recorded has long arrived.
    const monthAgo = new Date(Date.now() - 31 * 24 * 3_600_000).toISOString();
    await server.database
      .updateTable('views')
      .set({ gone_at: monthAgo })
      .where('user_id', '=', colleague.id)
      .where('gone_at', 'is not', null)
      .execute();
    const late = [{ ...session, shots: [newRow({ target_number: 2 })] }, newRow(place)];
    expect((await laptop.sync({ shooting_sessions: late })).reasons).toHaveLength(2);
  });

  test('shots of one’s own athlete go on without an event or a rifle whose share has ended', async () => {
    const { phone, laptop, colleague, event } = await begin();
    const rifle = newRow({ type: 'rifle', name: 'R' });
    await phone.sync({ equipment: [rifle] });
    await shareItem(server, 'equipment', rifle.id, colleague, 'edit');
    const athlete = newRow({ firstname: 'Ota' });
    await laptop.sync({ athletes: [athlete] });
    await unshare(event, colleague);
    await unshare(rifle, colleague);
    const place = { event_id: event.id, equipment_id: rifle.id };
    const recorded = newRow({ athlete_id: athlete.id, ...place, shots: [newRow({})] });
    expect((await laptop.sync({ shooting_sessions: [recorded] })).reasons).toEqual([]);
    laptop.forget();
    const known = (await laptop.sync()).changes.shooting_sessions!;
    expect(known.find(({ id }) => id === recorded.id)).toMatchObject({
      event_id: null,
      equipment_id: null,
      shots: [{}],
    });
  });

  test('the owner sees whom a colleague enters, as long as the colleague is there', async () => {
    const { coach, colleague, phone, laptop, event } = await begin();
    const third = await createUser(server, 'Ota');
    const [own, lent, guest] = [
      newRow({ firstname: 'Jan' }),
      newRow({ firstname: 'Petra' }),
      newRow({ firstname: 'G1', is_guest: true, guest_event_id: event.id }),
    ];
    const tablet = await signIn(server, third);
    await tablet.sync({ athletes: [lent] });
    await shareItem(server, 'athlete', lent.id, colleague);
    const enter = ({ id }: { id: string }) => newRow({ athlete_id: id, event_id: event.id });
    await laptop.sync({ athletes: [own, guest], event_athletes: [own, lent, guest].map(enter) });
    const namesSeen = async () => {
      phone.forget();
      const rows = (await phone.sync()).changes.athletes!;
      return rows.flatMap(({ firstname }) => firstname ?? []).sort();
    };
    // Petra's coach lets the colleague look, and nobody pass her on.
    expect(await namesSeen()).toEqual(['Eva', 'G1', 'Jan']);
    await laptop.call(`POST /athletes/${guest.id}/promote`);
    await laptop.sync({ athletes: [{ ...guest, phone: '123' }] });
    expect(await namesSeen()).toEqual(['Eva', 'G1', 'Jan']);
    await unshare(event, colleague);
    expect(await namesSeen()).toEqual(['Eva', 'G1']);
    await shareItem(server, 'athlete', lent.id, coach);
    expect(await namesSeen()).toEqual(['Eva', 'G1', 'Petra']);
  });

  test.each([
    { what: 'their coach has left', isDeleted: false, names: ['Eva', 'G1'] },
    { what: 'the event is deleted', isDeleted: true, names: [] },
  ])('an event’s viewers read no guest’s diary once $what', async ({ isDeleted, names }) => {
    const { phone, laptop, event } = await begin();
    const viewer = await createUser(server, 'Ida');
    await shareItem(server, 'event', event.id, viewer);
    const tablet = await signIn(server, viewer);
    const guest = newRow({ firstname: 'G1', is_guest: true, guest_event_id: event.id });
    const of = { athlete_id: guest.id };
    const inEvent = { ...of, event_id: event.id };
    const write = () => newRow({ ...of, visibility: 'team' });
    const entry = write();
    await laptop.sync({
      athletes: [guest],
      event_athletes: [newRow(inEvent)],
      diary_entries: [entry],
      shooting_sessions: [newRow(inEvent), newRow(of)],
    });
    expect((await tablet.sync()).changes.diary_entries).toMatchObject([entry]);

    const removal = { events: [{ id: event.id, deleted: true }] };
    await (isDeleted ? phone : laptop).sync(removal);
    await laptop.sync({ diary_entries: [write()] });
    const { changes } = await tablet.sync();
    expect(changes.unshared_diary_entry_ids).toEqual([entry.id]);
    tablet.forget();
    const { athletes, diary_entries, shooting_sessions } = (await tablet.sync()).changes;
    expect(athletes!.flatMap(({ firstname }) => firstname ?? []).sort()).toEqual(names);
    expect(diary_entries ?? []).toEqual([]);
    expect(shooting_sessions!.filter(({ deleted_at }) => !deleted_at)).toHaveLength(names.length);
  });

  test('no event that is named after another one tells of its start list', async () => {
    const { athlete, event, session, colleague } = await begin();
    const stranger = await signIn(server, await createUser(server, 'Ota'));
    const named = newRow({ id: `${event.id}:${athlete.id}:` });
    await stranger.sync({ events: [named] });
    await shareItem(server, 'event', named.id, colleague, 'edit');
    const helper = await signIn(server, colleague);
    const own = newRow();
    const entry = newRow({ event_id: named.id, athlete_id: own.id });
    expect((await helper.sync({ athletes: [own], event_athletes: [entry] })).reasons).toEqual([]);
    const { athletes, shooting_sessions } = (await stranger.sync()).changes;
    expect(athletes!.map(({ id }) => id)).toEqual([own.id]);
    expect(JSON.stringify(shooting_sessions)).not.toContain(session.id);
  });

  test('who keeps others from seeing her is on no start list of theirs', async () => {
    const { device, athlete } = await begin();
    const eva = await createUser(server, 'Eva');
    await connectAthlete(server, athlete.id, eva);
    await device.sync();
    expect(device.state.athletes).toHaveLength(1);
    const tablet = await signIn(server, eva);
    await tablet.call('POST /consent/restriction', { purposes: ['sharing'] });
    await device.sync();
    expect(device.state).toMatchObject({ athletes: [], eventAthletes: [], shootingSessions: [] });
  });

  test('an entry and its first shooting come together', async () => {
    const { colleague, laptop, phone, event } = await begin();
    const late = newRow({ firstname: 'Ida' });
    await phone.sync({ athletes: [late] });
    await shareItem(server, 'athlete', late.id, colleague);
    const place = { athlete_id: late.id, event_id: event.id };
    const made = { event_athletes: [newRow(place)], shooting_sessions: [newRow(place)] };
    expect((await laptop.sync(made)).reasons).toEqual([]);
  });
});
