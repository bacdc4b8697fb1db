/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { createServer as listen } from 'node:net';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { EntryEdit, EntryValues } from '@/features/diary/saveEntry';
import { canAutoResolve } from '@/server/conflictRules';
import { makeDiaryActivity, makeShootingSession } from '@/testing/factories';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { type Device, openDevice } from '../testing/openDevice';
import { shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

const unsentRow = <Fields extends object>(fields: Fields) => ({
  id: randomUUID(),
  is_dirty: true,
  synced_at: null,
  ...fields,
});

const newActivity = (fields: Partial<DiaryActivity> = {}) =>
  makeDiaryActivity(unsentRow({ diary_entry_id: '', ...fields }));

/** A coach and the athlete's other coach, who may edit, with a device each. */
describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  let jana: Device;
  let petr: Device;
  let users: { id: string; email: string }[];
  let athlete: { id: string };

  beforeAll(async () => {
    server = await database.startServer();
  });

  beforeEach(async () => {
    users = [await createUser(server, 'Jana'), await createUser(server, 'Petr')];
    [jana, petr] = [openDevice(server), openDevice(server)];
    athlete = unsentRow({ firstname: 'Eva' });
    await (await signIn(server, users[0]!)).sync({ athletes: [athlete] });
    await shareItem(server, 'athlete', athlete.id, users[1]!, 'edit');
    for (const [index, device] of [jana, petr].entries()) {
      await device.signIn(users[index]!.email);
      await device.sync();
    }
  });

  const userOf = (device: Device) => device.state.user!.id;

  function newEntry(fields: Partial<EntryValues> = {}, activities = [newActivity()]): EntryEdit {
    const values: EntryValues = {
      athlete_id: athlete.id,
      entry_date: '2026-01-10',
      entry_type: 'training',
      visibility: 'coach',
      title: 'Skis',
      ...fields,
    };
    return { id: randomUUID(), userId: userOf(jana), changes: values, activities };
  }

  const entryOn = ({ state }: Device): DiaryEntry => state.diaryEntries[0]!;

  /** As a form does it that was filled with `shown`. */
  const edit = (
    device: Device,
    changes: Partial<EntryValues>,
    activities?: DiaryActivity[],
    shown = entryOn(device),
  ) =>
    device.saveEntry({
      id: shown.id,
      userId: userOf(device),
      shown,
      changes,
      activities,
      activitiesBefore: shown.activities,
    });

  test('an entry is on the server at once, and with others after their next sync', async () => {
    expect(await jana.saveEntry(newEntry())).toBe('server');
    expect(await jana.pending()).toEqual([]);
    await petr.sync();
    for (const device of [jana, petr]) {
      expect(entryOn(device)).toMatchObject({
        title: 'Skis',
        user_id: userOf(jana),
        is_dirty: false,
        activities: [{ distance_km: 18.4, diary_entry_id: entryOn(jana).id }],
      });
    }
    // An edit makes nobody the author.
    expect(await edit(petr, { title: 'Roller skis' }, [])).toBe('server');
    await jana.sync();
    expect(entryOn(jana)).toMatchObject({
      title: 'Roller skis',
      user_id: userOf(jana),
      activities: [],
    });
  });

  test('what two people write into one entry is kept, or asked about', async () => {
    await jana.saveEntry(newEntry());
    await petr.sync();
    const shown = entryOn(petr);
    const [ski] = shown.activities!;
    await edit(jana, { content: 'Tired' }, [...entryOn(jana).activities!, newActivity()]);
    // Another field and another activity.
    expect(await edit(petr, { goals: 'Sleep' }, [{ ...ski!, notes: 'Wet' }], shown)).toBe('device');
    expect(await petr.sync()).toEqual({ success: true, conflicts: [] });
    await jana.sync();
    for (const device of [jana, petr]) {
      expect(entryOn(device)).toMatchObject({ content: 'Tired', goals: 'Sleep' });
      expect(entryOn(device).activities).toMatchObject([{ notes: 'Wet' }, {}]);
    }
    // The same field.
    const before = entryOn(petr);
    await edit(jana, { content: 'Very tired' });
    await edit(petr, { content: 'Fresh' }, undefined, before);
    const { conflicts } = await petr.sync();
    expect(conflicts).toMatchObject([
      { local: { content: 'Fresh' }, server: { content: 'Very tired' } },
    ]);
    expect(canAutoResolve(conflicts[0]!)).toEqual({ canResolve: false });
  });

  test('an editor who makes an entry private to its author loses none of the other changes', async () => {
    await jana.saveEntry(newEntry());
    await petr.sync();
    const [ski] = entryOn(petr).activities!;
    const activities = [{ ...ski!, distance_km: 21 }, newActivity({ distance_km: 3 })];
    await edit(petr, { visibility: 'private', title: 'Between us' }, activities);
    await jana.sync();
    expect(entryOn(jana)).toMatchObject({
      visibility: 'private',
      title: 'Between us',
      activities: [{ distance_km: 21 }, { distance_km: 3 }],
    });
    await petr.sync();
    expect([petr.state.diaryEntries, await petr.pending()]).toEqual([[], []]);
  });

  test('two saves at once keep both edits', async () => {
    await jana.saveEntry(newEntry());
    await Promise.all([edit(jana, { title: 'Calm' }), edit(jana, { content: 'Tired' })]);
    await petr.sync();
    for (const device of [jana, petr]) {
      expect(entryOn(device)).toMatchObject({ title: 'Calm', content: 'Tired' });
    }
  });

  test('a synchronisation that is under way does not undo a save', async () => {
    await jana.saveEntry(newEntry());
    const { send } = jana.http;
    jana.http.send = async (url, request) => {
      const answer = await send(url, request);
      jana.http.send = send;
      expect(await edit(jana, { title: 'Calm' })).toBe('server');
      return answer;
    };
    await jana.sync();
    expect(entryOn(jana)).toMatchObject({ title: 'Calm', is_dirty: false });
  });

  test('a lost answer makes nothing twice', async () => {
    const made = newEntry();
    jana.faults.losesAnswerTo = (path) => path.startsWith('/diary');
    expect(await jana.saveEntry(made)).toBe('device');
    expect(await edit(jana, { title: 'Calm' })).toBe('device');
    jana.faults.losesAnswerTo = null;
    expect(await jana.sync()).toEqual({ success: true, conflicts: [] });
    expect(await jana.saveEntry(made)).toBe('server');
    await petr.sync();
    expect(petr.state.diaryEntries).toHaveLength(1);
    expect(petr.state.diaryActivities).toHaveLength(1);
  });

  test('nothing is stored of what the server refuses', async () => {
    await server.database.deleteFrom('shares').execute();
    const refused = petr.saveEntry(newEntry());
    await expect(refused).rejects.toMatchObject({ status: 403, message: expect.any(String) });
    expect(petr.state.diaryEntries).toEqual([]);
    expect(await petr.pending()).toEqual([]);
  });

  test('an entry that was deleted elsewhere leaves the device, and the form hears of it', async () => {
    await jana.saveEntry(newEntry());
    await petr.sync();
    const { id } = entryOn(petr);
    await jana.storage.deleteDiaryEntry(id);
    await jana.sync();
    await expect(edit(petr, { title: 'Calm' })).rejects.toThrow('The record is gone');
    expect([petr.state.diaryEntries, petr.state.diaryActivities]).toEqual([[], []]);
    expect(await petr.pending()).toEqual([]);
  });

  test('an entry of an athlete whom the server does not know yet waits for her', async () => {
    const ida = unsentRow({ firstname: 'Ida', lastname: '' });
    await jana.storage.addAthlete(ida as never);
    expect(await jana.saveEntry(newEntry({ athlete_id: ida.id }))).toBe('device');
    expect(await jana.sync()).toEqual({ success: true, conflicts: [] });
    expect(entryOn(jana)).toMatchObject({ is_dirty: false, activities: [{ is_dirty: false }] });
  });

  test('each session has one link, and a deleted one none', async () => {
    const sessions = ['shot', 'too', 'deleted'].map((notes) =>
      makeShootingSession(unsentRow({ notes, athlete_id: athlete.id })),
    );
    for (const session of sessions) await jana.storage.addShootingSession(session, []);
    await jana.sync();
    const [shot, too, gone] = sessions.map(({ id }) => id) as [string, string, string];
    await jana.storage.deleteShootingSession(gone);
    await jana.sync();
    const linked = async () => {
      await jana.sync();
      const links = jana.state.diaryEntryShootingSessions;
      return links.map((link) => link.shooting_session_id).sort();
    };
    await jana.saveEntry(newEntry({ shooting_session_ids: [shot, shot, gone, too] }));
    expect(await linked()).toEqual([shot, too].sort());
    await edit(jana, { shooting_session_ids: [too] });
    expect(await linked()).toEqual([too]);
    jana.state.setIsOnline(false);
    await edit(jana, { shooting_session_ids: [too, shot] });
    jana.state.setIsOnline(true);
    expect(await linked()).toEqual([shot, too].sort());
  });

  test('copies of activities inside an entry count for nothing', async () => {
    await jana.saveEntry(newEntry());
    await petr.sync();
    const activities = [newActivity({ notes: 'Copy' })];
    for (const device of [jana, petr]) {
      await device.storage.addDiaryEntry({ ...entryOn(device), activities, is_dirty: true });
      expect(await device.sync()).toEqual({ success: true, conflicts: [] });
      expect(entryOn(device).activities).toMatchObject([{ distance_km: 18.4 }]);
      activities.pop();
    }
  });

  test('other callers may send single fields', async () => {
    const caller = await signIn(server, users[0]!);
    await jana.saveEntry(newEntry({}, [newActivity(), newActivity({ sort_order: 1 })]));
    const { id, activities } = entryOn(jana);
    const [first, second] = activities!;
    const changes = {
      title: 'Calm',
      activities: [
        { id: first!.id, deleted: true },
        { id: second!.id, notes: 'Wet' },
      ],
    };
    const { status, body } = await caller.call(`PUT /diary-entries/${id}`, changes);
    expect([status, body.data]).toMatchObject([
      200,
      { title: 'Calm', visibility: 'coach', activities: [{ notes: 'Wet', distance_km: 18.4 }] },
    ]);
    const wrong = await caller.call(`PUT /diary-entries/${id}`, { entry_date: 'today' });
    const missing = await caller.call(`PUT /diary-entries/${randomUUID()}`, changes);
    expect([wrong.status, missing.status]).toEqual([422, 404]);
  });
});

test('a server that takes the connection and says nothing holds up a save for 5 seconds', async () => {
  const silent = listen().listen(0, '127.0.0.1');
  await new Promise((resolve) => silent.once('listening', resolve));
  const { port } = silent.address() as { port: number };
  const device = openDevice({ url: `http://127.0.0.1:${port}` });
  device.apiClient.setToken('token');
  const before = Date.now();
  const changes = { athlete_id: 'eva', entry_date: '2026-01-10' } as EntryValues;
  expect(await device.saveEntry({ id: 'entry', userId: 'jana', changes })).toBe('device');
  expect(Date.now() - before).toBeLessThan(5500);
  expect(await device.pending()).toHaveLength(1);
  silent.close();
}, 20_000);
