/** @jest-environment node */

import { randomUUID } from 'node:crypto';
import {
  makeAthlete,
  makeDiaryActivity,
  makeDiaryEntry,
  makeEquipment,
  makeEvent,
  makePlanCompletion,
  makePlannedSession,
  makeShootingSession,
  makeShot,
  makeTrainingPlan,
  makeTrainingWeek,
} from '@/testing/factories';
import { createAccount } from '../accounts/users';
import type { Server } from '../createServer';
import { inTransaction } from '../database/transaction';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { moveClock } from '../testing/moveClock';
import { newRow } from '../testing/newRow';
import { addOneOf, allKinds, oneOfEachKind } from '../testing/oneOfEachKind';
import { type Device, openDevice } from '../testing/openDevice';
import { shareItem } from '../testing/sharing';
import { createUser, password, signIn } from '../testing/signIn';
import { raiseClock } from './clock';

/** Live ones, with whose they are. */
async function recordsOf({ database }: Server) {
  const rows = await database
    .selectFrom('records')
    .select(['type', 'id', 'owner_id', 'data'])
    .where('deleted_at', 'is', null)
    .execute();
  return new Map(
    rows.map(({ type, id, owner_id, data }) => {
      const { created_at, updated_at, ...fields } = JSON.parse(data);
      const filled = Object.entries(fields).filter(([, value]) => value !== null);
      return [`${type} ${id}`, { owner_id, ...Object.fromEntries(filled) }];
    }),
  );
}

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  const empty = freshDatabase(engine);
  let first: Server;
  let address: { url: string };
  beforeAll(async () => {
    first = await database.startServer();
    address = { url: first.url };
  });

  const open = async ({ email }: { email: string }) => {
    const device = openDevice(address);
    await device.signIn(email);
    device.state.setConsentSettings(await device.apiClient.getConsentStatus());
    await device.sync();
    return device;
  };
  const edit = async (device: Device, { id }: { id: string }, changes: object) => {
    await device.storage.updateAthlete(id, changes);
    return device.sync();
  };
  const shoot = async (device: Device, { id }: { id: string }) => {
    const session = makeShootingSession(newRow({ athlete_id: id, event_id: null }));
    const shot = makeShot(newRow({ shooting_session_id: session.id }));
    await device.storage.addShootingSession(session, [shot]);
    return device.sync();
  };

  test('a server that goes on from an older copy gets all back from the devices', async () => {
    const [jana, petr] = [await createUser(first, 'Jana'), await createUser(first, 'Petr')];
    const [phone, tablet, laptop] = [await open(jana), await open(jana), await open(petr)];
    const [eva, ida, lea] = [1, 2, 3].map(() => makeAthlete(newRow())) as [Row, Row, Row];
    for (const athlete of [eva, ida]) {
      await phone.storage.addAthlete(athlete);
      await shareItem(first, 'athlete', athlete.id, petr, 'edit');
    }
    for (const device of [phone, laptop, tablet]) await device.sync();
    // Another server on the same database, or a restart, is no loss.
    await database.startServer();
    for (const device of [phone, laptop]) await edit(device, ida, { height: 171 });
    expect(await phone.storage.isServerRecovering()).toBe(false);
    const copy = await database.copy();

    for (const kind of allKinds) await addOneOf(phone, kind);
    await phone.storage.addAthlete(lea);
    for (const notes of ['a', 'ab', 'abc']) await edit(phone, eva, { notes });
    await shareItem(first, 'athlete', lea.id, petr, 'edit');
    await laptop.sync();
    await shoot(laptop, eva);
    await shoot(laptop, lea);
    await edit(laptop, ida, { notes: 'by Petr' });
    await tablet.sync();
    await edit(tablet, oneOfEachKind.athletes, { notes: 'from the tablet' });
    await edit(tablet, eva, { notes: 'abcd' });
    const lost = await recordsOf(first);

    const second = await database.startServer(copy);
    address.url = second.url;
    const watch = await open(jana);
    await edit(watch, ida, { phone: '112' });
    phone.faults.isOffline = true;
    await edit(phone, eva, { club: 'SK Nové Město' });
    phone.faults.isOffline = false;

    const devices = [laptop, phone, tablet, watch];
    const questions: unknown[] = [];
    for (const device of [...devices, ...devices]) {
      const { success, conflicts } = await device.sync();
      expect(success).toBe(true);
      for (const conflict of conflicts) {
        questions.push([conflict.id, conflict.fields]);
        await device.syncService.resolveConflict(conflict, 'keep_local');
      }
    }
    // The phone had not seen the tablet's words.
    expect(questions).toEqual([[eva.id, ['notes']]]);
    // What hangs on an athlete waits until she is shared again.
    await shareItem(second, 'athlete', lea.id, petr, 'edit');
    for (const device of devices) {
      await device.sync();
      expect(await device.pending()).toEqual([]);
    }

    const expected = new Map(lost);
    const add = ({ id }: Row, fields: object) =>
      expected.set(`athlete ${id}`, { ...expected.get(`athlete ${id}`)!, ...fields });
    add(ida, { phone: '112' });
    add(eva, { club: 'SK Nové Město' });
    expect(await recordsOf(second)).toEqual(expected);
  });

  test('more than the queue has room for comes back at once', async () => {
    address.url = first.url;
    const jana = await createUser(first, 'Jana');
    const phone = await open(jana);
    const copy = await database.copy();
    const athletes = Array.from({ length: 600 }, () => ({ id: randomUUID() }));
    const { sync } = await signIn(first, jana);
    await sync({ athletes: athletes.slice(300) });
    await sync({ athletes: athletes.slice(0, 300) });
    await phone.sync();

    const second = await database.startServer(copy);
    address.url = second.url;
    await phone.syncManager.forceSync();
    const found = await recordsOf(second);
    expect(athletes.filter(({ id }) => !found.has(`athlete ${id}`))).toEqual([]);
  });

  test('what stands in no list of records comes back, too', async () => {
    address.url = first.url;
    const jana = await createUser(first, 'Jana');
    const [phone, tablet] = [await open(jana), await open(jana)];
    const athlete = makeAthlete(newRow());
    const entry = makeDiaryEntry(newRow({ athlete_id: athlete.id }));
    const rifle = makeEquipment(newRow());
    await phone.storage.addAthlete(athlete);
    await phone.storage.addRecord('diaryEntries', entry);
    const template = { id: randomUUID(), name: 'Easy week', description: null, duration_days: 7 };
    await phone.saveDiaryTemplate({ ...template, entries: [] }, true);
    await phone.sync();
    const copy = await database.copy();

    await phone.storage.addEquipment(rifle);
    await phone.changePreferences({ week_start_day: 'sunday' });
    await phone.sync();
    const photo = new Blob([Buffer.from('ffd8ffe000104a46494600010100', 'hex')]);
    const uploadEquipmentPhoto: typeof phone.apiClient.uploadEquipmentPhoto = async (id) => {
      const form = new FormData();
      form.append('photo', photo, 'photo.jpg');
      const headers = { Authorization: `Bearer ${phone.apiClient.getToken()}` };
      const url = `${address.url}/api/equipment/${id}/photo`;
      return (await fetch(url, { method: 'POST', body: form, headers })).json();
    };
    Object.assign(phone.apiClient, { uploadEquipmentPhoto });
    const { data } = await uploadEquipmentPhoto(rifle.id, {} as never);
    phone.files.placeOutside('file:///picked.jpg', 'snow');
    await phone.files.copyFrom('file:///picked.jpg', 'photos/equipment/rifle_1.jpg');
    const photo_local_path = `${phone.files.documentsUri}photos/equipment/rifle_1.jpg`;
    await phone.storage.updateEquipment(rifle.id, { photo_url: data!.photo_url, photo_local_path });
    await phone.saveDiaryTemplate({ ...template, name: 'Hard week', entries: [] }, false);
    await phone.apiClient.setMyAthlete(athlete.id);
    const comment = (await phone.apiClient.createDiaryEntryComment(entry.id, 'Well done')).data;
    await phone.sync();
    await tablet.sync();

    address.url = (await database.startServer(copy)).url;
    for (const device of [tablet, phone, phone, tablet]) await device.sync();
    // The photo follows the synchronisation.
    await until(async () => {
      await phone.sync();
      await tablet.sync();
      const [shown] = tablet.state.equipment;
      expect(shown!.photo_url).not.toBe(data!.photo_url);
      expect((await fetch(shown!.photo_url!)).status).toBe(200);
    });
    expect(tablet.state.user).toMatchObject({
      week_start_day: 'sunday',
      my_athlete_id: athlete.id,
    });
    expect(await tablet.refreshDiaryTemplates()).toMatchObject([{ name: 'Hard week' }]);
    const { id, ...written } = comment;
    const { data: comments } = await tablet.apiClient.getDiaryEntryComments(entry.id);
    expect(comments).toMatchObject([written]);
  });

  test.each([
    { isHeard: true, isPhoneFirst: true },
    { isHeard: true, isPhoneFirst: false },
    { isHeard: false, isPhoneFirst: true },
    { isHeard: false, isPhoneFirst: false },
  ])(
    'a workout that two devices imported stays one (heard of: $isHeard, phone first: $isPhoneFirst)',
    async (given) => {
      address.url = first.url;
      const jana = await createUser(first, 'Jana');
      const [phone, tablet] = [await open(jana), await open(jana)];
      const athlete = makeAthlete(newRow());
      await phone.storage.addAthlete(athlete);
      await phone.sync();
      await tablet.sync();
      const copy = await database.copy();
      for (const device of [phone, tablet]) {
        const entry = makeDiaryEntry(newRow({ athlete_id: athlete.id }));
        const workout = newRow({ diary_entry_id: entry.id, health_source_id: 'watch' });
        await device.storage.addRecord('diaryEntries', entry);
        await device.storage.addRecord('diaryActivities', makeDiaryActivity(workout));
        await device.sync();
      }
      if (given.isHeard) await phone.sync();

      const second = await database.startServer(copy);
      address.url = second.url;
      const order = given.isPhoneFirst ? [phone, tablet] : [tablet, phone];
      for (const device of [...order, ...order]) await device.sync();
      const live = [...(await recordsOf(second))].filter(([, row]) => row.owner_id === jana.id);
      const workouts = live.filter(([key]) => key.startsWith('diary_activity'));
      expect(workouts).toHaveLength(1);
      for (const { state } of order) {
        expect(state.diaryActivities.map(({ id }) => `diary_activity ${id}`)).toEqual([
          workouts[0]![0],
        ]);
      }
    },
  );

  test('a share that came after the copy and has ended leaves nothing on a device that was away', async () => {
    address.url = first.url;
    const [jana, petr] = [await createUser(first, 'Jana'), await createUser(first, 'Petr')];
    const [phone, laptop] = [await open(jana), await open(petr)];
    const [eva, ida] = [makeAthlete(newRow()), makeAthlete(newRow())];
    await phone.storage.addAthlete(eva);
    await shoot(phone, eva);
    await laptop.storage.addAthlete(ida);
    await shoot(laptop, ida);
    const copy = await database.copy();
    await shareItem(first, 'athlete', eva.id, petr);
    await laptop.sync();
    const namesOf = ({ state }: Device) => [
      new Set(state.athletes.map(({ id }) => id)),
      new Set(state.shootingSessions.map(({ athlete_id }) => athlete_id)),
    ];
    const both = new Set([eva.id, ida.id]);
    expect(namesOf(laptop)).toEqual([both, both]);

    const second = await database.startServer(copy);
    address.url = second.url;
    await laptop.sync();
    const own = new Set([ida.id]);
    expect(namesOf(laptop)).toEqual([own, own]);
    await shareItem(second, 'athlete', eva.id, petr);
    await laptop.sync();
    expect(namesOf(laptop)).toEqual([both, both]);
  });

  test('a record comes back also from the device that took another one’s words in it', async () => {
    address.url = first.url;
    const jana = await createUser(first, 'Jana');
    const [phone, tablet] = [await open(jana), await open(jana)];
    const athlete = makeAthlete(newRow());
    await phone.storage.addAthlete(athlete);
    await phone.sync();
    await tablet.sync();
    const copy = await database.copy();
    const checkIn = { athlete_id: athlete.id, entry_type: 'daily_check_in' as const };
    const [early, late] = ['Tired.', 'Fresh.'].map((content) =>
      makeDiaryEntry(newRow({ ...checkIn, content })),
    );
    await phone.storage.addRecord('diaryEntries', early!);
    await phone.sync();
    await tablet.storage.addRecord('diaryEntries', late!);
    const { conflicts } = await tablet.sync();
    expect(conflicts).toMatchObject([{ fields: ['content'] }]);
    await tablet.syncService.resolveConflict(conflicts[0]!, 'keep_server');

    const second = await database.startServer(copy);
    address.url = second.url;
    await tablet.sync();
    const found = (await recordsOf(second)).get(`diary_entry ${late!.id}`);
    expect(found).toMatchObject({ content: 'Tired.' });
  });

  test('while a question waits, what the server had taken of the same record comes back, too', async () => {
    address.url = first.url;
    const jana = await createUser(first, 'Jana');
    const [phone, tablet] = [await open(jana), await open(jana)];
    const eva = makeAthlete(newRow());
    await phone.storage.addAthlete(eva);
    for (const device of [phone, tablet]) await device.sync();
    const copy = await database.copy();
    await edit(tablet, eva, { notes: 'from the tablet' });
    // Asked about the notes alone: the height is taken.
    expect(
      (await edit(phone, eva, { notes: 'from the phone', height: 171 })).conflicts,
    ).toHaveLength(1);

    address.url = (await database.startServer(copy)).url;
    await phone.sync();
    const later = await open(jana);
    expect(later.state.athletes.find(({ id }) => id === eva.id)).toMatchObject({ height: 171 });
  });

  test('a check-in that the copy has under another id is asked about until its user has answered', async () => {
    address.url = first.url;
    const jana = await createUser(first, 'Jana');
    const [phone, tablet] = [await open(jana), await open(jana)];
    const athlete = makeAthlete(newRow());
    await phone.storage.addAthlete(athlete);
    for (const device of [phone, tablet]) await device.sync();
    const checkIn = { athlete_id: athlete.id, entry_type: 'daily_check_in' as const };
    const [early, late] = ['Tired.', ''].map((content) =>
      makeDiaryEntry(newRow({ ...checkIn, content })),
    );
    await phone.storage.addRecord('diaryEntries', early!);
    await phone.sync();
    const copy = await database.copy();
    // It takes the other one in.
    await tablet.storage.addRecord('diaryEntries', late!);
    await tablet.sync();
    await tablet.storage.updateRecord('diaryEntries', late!.id, { content: 'Fresh.' });
    await tablet.sync();

    address.url = (await database.startServer(copy)).url;
    const question = { id: late!.id, fields: ['content'] };
    for (const _run of ['asked', 'not answered yet']) {
      expect((await tablet.sync()).conflicts).toMatchObject([question]);
    }
  });

  test('of two versions of a shooting the one that its user keeps stands, and nobody asks again', async () => {
    address.url = first.url;
    const jana = await createUser(first, 'Jana');
    const [phone, tablet] = [await open(jana), await open(jana)];
    const athlete = makeAthlete(newRow());
    await phone.storage.addAthlete(athlete);
    await shoot(phone, athlete);
    await tablet.sync();
    const copy = await database.copy();
    const write = async ({ storage, state, sync }: Device, notes: string) => {
      const { shots, shootingSessions } = state;
      const session = shootingSessions[0]!;
      await storage.addShootingSession({ ...session, notes }, shots, { session, shots });
      return sync();
    };
    await write(phone, 'Before the loss.');

    const second = await database.startServer(copy);
    address.url = second.url;
    await tablet.sync();
    await write(tablet, 'After it.');
    const { conflicts } = await phone.sync();
    expect(conflicts).toHaveLength(1);
    await phone.syncService.resolveConflict(conflicts[0]!, 'keep_local');
    for (const device of [phone, tablet]) {
      expect((await device.sync()).conflicts).toEqual([]);
      expect(device.state.shootingSessions).toMatchObject([{ notes: 'Before the loss.' }]);
    }
  });

  test('a plan that its author had left to the athlete’s owner comes back from her device', async () => {
    address.url = first.url;
    const [jana, petr] = [await createUser(first, 'Jana'), await createUser(first, 'Petr')];
    const [phone, laptop] = [await open(jana), await open(petr)];
    const athlete = makeAthlete(newRow());
    await phone.storage.addAthlete(athlete);
    await phone.sync();
    await shareItem(first, 'athlete', athlete.id, petr, 'edit');
    await laptop.sync();
    const plan = makeTrainingPlan(newRow({ athlete_id: athlete.id, user_id: petr.id, weeks: [] }));
    await laptop.storage.addRecord('trainingPlans', plan);
    await laptop.sync();
    const copy = await database.copy();
    const weeks = [makeTrainingWeek(newRow({ training_plan_id: plan.id, plannedSessions: [] }))];
    await laptop.storage.updateRecord('trainingPlans', plan.id, { weeks });
    await laptop.sync();
    await first.database.deleteFrom('shares').where('item_id', '=', athlete.id).execute();
    for (const device of [laptop, phone]) await device.sync();
    expect(phone.state.trainingPlans).toMatchObject([{ user_id: jana.id }]);

    const second = await database.startServer(copy);
    address.url = second.url;
    await phone.sync();
    expect((await recordsOf(second)).get(`training_plan ${plan.id}`)).toMatchObject({
      owner_id: jana.id,
      weeks: [{ id: weeks[0]!.id }],
    });
  });

  test('an edit that waits for its athlete to be shared again arrives, though another entry has taken its own in', async () => {
    address.url = first.url;
    const [jana, petr] = [await createUser(first, 'Jana'), await createUser(first, 'Petr')];
    const [phone, laptop] = [await open(jana), await open(petr)];
    const athlete = makeAthlete(newRow());
    const checkIn = { athlete_id: athlete.id, entry_type: 'daily_check_in' as const };
    const [early, late] = ['Tired.', ''].map((content) =>
      makeDiaryEntry(newRow({ ...checkIn, content })),
    );
    await phone.storage.addAthlete(athlete);
    await phone.storage.addRecord('diaryEntries', early!);
    await phone.sync();
    await shareItem(first, 'athlete', athlete.id, petr, 'edit');
    await laptop.sync();
    const copy = await database.copy();
    await edit(phone, athlete, { height: 171 });
    await laptop.sync();

    const second = await database.startServer(copy);
    address.url = second.url;
    await laptop.sync();
    const tablet = openDevice(address);
    await tablet.signIn(jana.email);
    tablet.state.setConsentSettings(await tablet.apiClient.getConsentStatus());
    await tablet.storage.addRecord('diaryEntries', late!);
    await tablet.sync();
    await second.database.deleteFrom('shares').where('item_id', '=', athlete.id).execute();
    await laptop.storage.updateRecord('diaryEntries', early!.id, {
      content: 'Tired. Slept badly.',
    });
    for (const _run of [1, 2]) await laptop.sync();
    await shareItem(second, 'athlete', athlete.id, petr, 'edit');
    await laptop.sync();
    const found = (await recordsOf(second)).get(`diary_entry ${late!.id}`);
    expect(found).toMatchObject({ content: 'Tired. Slept badly.' });
  });

  test('what a log has taken in stays when another device brings the same log, too', async () => {
    address.url = first.url;
    const jana = await createUser(first, 'Jana');
    const [phone, tablet] = [await open(jana), await open(jana)];
    const athlete = makeAthlete(newRow());
    const session = makePlannedSession(newRow());
    const weeks = [makeTrainingWeek(newRow({ plannedSessions: [session] }))];
    await phone.storage.addAthlete(athlete);
    const plan = newRow({ athlete_id: athlete.id, user_id: jana.id, weeks });
    await phone.storage.addRecord('trainingPlans', makeTrainingPlan(plan));
    await phone.sync();
    const copy = await database.copy();
    const [early, late] = ['Icy.', 'Felt good.'].map((notes, day) =>
      makePlanCompletion(
        newRow({
          planned_session_id: session.id,
          notes,
          updated_at: `2026-01-1${day}T12:00:00.000Z`,
        }),
      ),
    );
    await phone.storage.addRecord('planCompletions', late!);
    await phone.sync();
    await tablet.sync();

    const second = await database.startServer(copy);
    address.url = second.url;
    const watch = await open(jana);
    await watch.storage.addRecord('planCompletions', early!);
    for (const device of [watch, phone, tablet]) await device.sync();
    const { notes } = (await recordsOf(second)).get(`plan_completion ${late!.id}`) as {
      notes?: string;
    };
    expect(notes).toContain('Icy.');
    expect(notes).toContain('Felt good.');
  });

  test('a shooting that waits for its athlete to be shared again gets its event back', async () => {
    address.url = first.url;
    const [jana, petr] = [await createUser(first, 'Jana'), await createUser(first, 'Petr')];
    const [phone, laptop] = [await open(jana), await open(petr)];
    Object.assign(laptop.syncConfig, { maxBatchSize: 1 });
    const copy = await database.copy();
    const [athlete, event] = [makeAthlete(newRow()), makeEvent(newRow())];
    await phone.storage.addAthlete(athlete);
    await phone.storage.addRecord('events', event);
    const session = makeShootingSession(newRow({ athlete_id: athlete.id, event_id: event.id }));
    await phone.storage.addShootingSession(session, []);
    await phone.sync();
    await shareItem(first, 'athlete', athlete.id, petr, 'edit');
    await laptop.sync();

    const second = await database.startServer(copy);
    address.url = second.url;
    await laptop.sync();
    await phone.sync();
    await shareItem(second, 'athlete', athlete.id, petr, 'edit');
    await laptop.sync();
    expect(laptop.state.shootingSessions).toMatchObject([{ id: session.id, event_id: event.id }]);
  });

  test.each(['an older copy', 'nothing'])(
    'who registers again with a server that goes on from %s keeps what the device has',
    async (from) => {
      address.url = first.url;
      const account = { password, preferences: { email_verified: true } };
      const petr = await createUser(first, 'Petr');
      const laptop = await open(petr);
      const copy = await database.copy();
      const { email } = await createUser(first, 'Karel');
      const phone = await open({ email });
      const athlete = makeAthlete(newRow({ weight: 72 }));
      await phone.storage.addAthlete(athlete);
      await shoot(phone, athlete);
      // On a phone that is gone by now.
      await (await open({ email })).apiClient.setMyAthlete(athlete.id);
      await phone.sync();
      const shot = phone.state.shots[0]!;
      await shareItem(first, 'athlete', athlete.id, petr);
      const himself = makeAthlete(newRow());
      await laptop.storage.addAthlete(himself);
      await laptop.sync();
      await laptop.apiClient.setMyAthlete(himself.id);

      const second = await (from === 'nothing' ? empty.startServer() : database.startServer(copy));
      address.url = second.url;
      if (from === 'nothing') {
        await createAccount(second.database, { ...account, email: petr.email, name: 'Petr' });
      }
      // Who comes first makes nobody else's records.
      await laptop.signIn(petr.email);
      // By the sign-in alone: the home screen would offer to make him a second profile.
      await until(async () => expect(laptop.state.user!.my_athlete_id).toBe(himself.id));
      await laptop.sync();
      const id = await createAccount(second.database, { ...account, email, name: 'Karel' });
      await phone.signIn(email);
      await phone.sync();
      await phone.sync();
      expect(phone.state.shots).toMatchObject([{ id: shot.id }]);
      expect(phone.state.user).toMatchObject({ id, my_athlete_id: athlete.id });
      const found = await recordsOf(second);
      expect(found.get(`athlete ${athlete.id}`)).toMatchObject({ owner_id: id });
      expect(found.get(`shooting_session ${shot.shooting_session_id}`)).toMatchObject({
        owner_id: id,
      });

      // The server has lost the consent, and took no weight without.
      await phone.giveConsents([{ type: 'health_data' }]);
      await phone.sync();
      expect(phone.state.athletes).toMatchObject([{ weight: 72 }]);
      const given = await recordsOf(second);
      expect(given.get(`athlete ${athlete.id}`)).toMatchObject({ weight: 72 });
    },
  );

  // From here on the database's clock is hours ahead.
  test.each([
    { when: 'is behind', lostAt: 2, startsAgain: false, seenAt: 0 },
    { when: 'was behind at its start', lostAt: 4, startsAgain: false, seenAt: 5 },
    {
      when: 'was behind, also to a device that knew a later start',
      lostAt: 6,
      startsAgain: true,
      seenAt: 7,
    },
  ])('a loss shows when the clock $when', async ({ lostAt, startsAgain, seenAt }) => {
    const hour = 3_600_000;
    address.url = first.url;
    const phone = await open(await createUser(first, 'Jana'));
    const copy = await database.copy();
    const athlete = makeAthlete(newRow());
    try {
      moveClock(lostAt * hour);
      if (startsAgain) address.url = (await database.startServer()).url;
      await phone.storage.addAthlete(athlete);
      await phone.sync();
      jest.useRealTimers();
      const second = await database.startServer(copy);
      address.url = second.url;
      moveClock(seenAt * hour);
      await shoot(await open(await createUser(second, 'Petr')), makeAthlete(newRow()));
      for (let run = 0; run < 2; run += 1) await phone.sync();
      expect((await recordsOf(second)).has(`athlete ${athlete.id}`)).toBe(true);
    } finally {
      jest.useRealTimers();
    }
  });

  test.each([
    { start: 'at once', hours: 0 },
    { start: 'after a night', hours: 12 },
    { start: 'with its clock set back', hours: -3 },
  ])('a restart $start costs devices nothing', async ({ hours }) => {
    address.url = first.url;
    const phone = await open(await createUser(first, 'Jana'));
    const athlete = makeAthlete(newRow());
    await phone.storage.addAthlete(athlete);
    await phone.sync();
    await phone.sync();
    const bytes: number[] = [];
    const { send } = phone.http;
    phone.http.send = async (url, request) => {
      const answer = await send(url, request);
      bytes.push(String(request.body).length + (await answer.clone().text()).length);
      return answer;
    };
    const costOf = async (work: () => Promise<unknown>) => {
      bytes.length = 0;
      await work();
      return [...bytes];
    };
    const before = await costOf(() => phone.sync());

    moveClock(hours * 3_600_000);
    try {
      const again = await database.startServer();
      // The other one goes on beside it.
      for (const { url } of [again, first, again]) {
        address.url = url;
        expect(await costOf(() => phone.sync())).toEqual(before);
        await edit(phone, athlete, { notes: url });
        await phone.sync();
      }
    } finally {
      jest.useRealTimers();
    }
    expect(await phone.storage.isServerRecovering()).toBe(false);
  });

  test('what a device did last comes back, too, before any synchronisation told it more', async () => {
    address.url = first.url;
    const jana = await createUser(first, 'Jana');
    const phone = await open(jana);
    const athlete = makeAthlete(newRow());
    await phone.storage.addAthlete(athlete);
    await phone.sync();
    const copy = await database.copy();
    const log = (title: string) =>
      phone.saveEntry({
        id: randomUUID(),
        userId: jana.id,
        changes: {
          athlete_id: athlete.id,
          entry_date: '2026-01-10',
          entry_type: 'training',
          visibility: 'coach',
          title,
        },
        activities: [],
      });
    expect(await log('Lost')).toBe('server');

    const second = await database.startServer(copy);
    address.url = second.url;
    expect(await log('After the loss')).toBe('server');
    for (let run = 0; run < 2; run += 1) await phone.sync();
    const titles = [...(await recordsOf(second)).values()]
      .filter((row) => row.owner_id === jana.id)
      .flatMap((row) => ('title' in row ? [row.title] : []));
    expect(titles.sort()).toEqual(['After the loss', 'Lost']);
  });

  test('a loss shows behind a clock that was set back, too', async () => {
    address.url = first.url;
    const phone = await open(await createUser(first, 'Jana'));
    const copy = await database.copy();
    const athlete = makeAthlete(newRow());
    await phone.storage.addAthlete(athlete);
    await phone.sync();
    const second = await database.startServer(copy);
    address.url = second.url;
    await phone.sync();
    await phone.sync();
    expect((await recordsOf(second)).has(`athlete ${athlete.id}`)).toBe(true);
  });

  test('a busy hour that was lost shows also when the clock had once been far ahead', async () => {
    address.url = first.url;
    const phone = await open(await createUser(first, 'Jana'));
    moveClock(300 * 24 * 3_600_000);
    await phone.storage.addAthlete(makeAthlete(newRow())).then(() => phone.sync());
    jest.useRealTimers();
    await phone.storage.addAthlete(makeAthlete(newRow())).then(() => phone.sync());
    const copy = await database.copy();
    await inTransaction(first.database, async (transaction) => {
      for (let changes = 0; changes < 3000; changes++) await raiseClock(transaction);
    });
    const athlete = makeAthlete(newRow());
    await phone.storage.addAthlete(athlete);
    await phone.sync();
    moveClock(3_600_000);
    try {
      const second = await database.startServer(copy);
      address.url = second.url;
      await phone.sync();
      await phone.sync();
      expect((await recordsOf(second)).has(`athlete ${athlete.id}`)).toBe(true);
    } finally {
      jest.useRealTimers();
    }
  });
});

type Row = ReturnType<typeof makeAthlete>;

async function until(isSo: () => Promise<void>): Promise<void> {
  for (let left = 20; left > 0; left--) {
    try {
      return await isSo();
    } catch (error) {
      if (left === 1) throw error;
      await new Promise((resolve) => setTimeout(resolve, 50));
    }
  }
}
