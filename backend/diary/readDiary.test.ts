/** @jest-environment node */
import { rowsBy } from '@/data/rows';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { type Device, openDevice } from '../testing/openDevice';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

type Caller = Awaited<ReturnType<typeof signIn>>;

/** A coach with her phone, and by another device of hers what happens elsewhere. */
describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  let jana: Device;
  let elsewhere: Caller;
  let coach: { id: string; email: string };
  let athlete: { id: string };

  const newEntry = (fields: Partial<DiaryEntry> = {}) =>
    newRow({
      athlete_id: athlete.id,
      entry_date: '2026-01-10',
      entry_type: 'training',
      visibility: 'coach',
      title: 'Skis',
      ...fields,
    });
  const newActivity = (diary_entry_id: string, fields: Partial<DiaryActivity> = {}) =>
    newRow({ diary_entry_id, activity_type: 'skiing', ...fields });

  beforeAll(async () => {
    server = await database.startServer();
  });

  beforeEach(async () => {
    coach = await createUser(server, 'Jana');
    elsewhere = await signIn(server, coach);
    athlete = newRow({ firstname: 'Eva' });
    await elsewhere.sync({ athletes: [athlete] });
    jana = openDevice(server);
    await jana.signIn(coach.email);
    await jana.sync();
  });

  const titles = ({ state }: Device) => state.diaryEntries.map(({ title }) => title).sort();

  test.each([
    { who: 'athlete', seen: 200, deleted: 204 },
    { who: 'editor', seen: 200, deleted: 204 },
    { who: 'viewer', seen: 200, deleted: 403 },
    { who: 'stranger', seen: 404, deleted: 404 },
  ])('$who: reading is answered with $seen, a delete with $deleted', async (given) => {
    const { who, seen, deleted } = given;
    const user = await createUser(server, 'Petr');
    if (who === 'athlete') await connectAthlete(server, athlete.id, user);
    if (who === 'editor') await shareItem(server, 'athlete', athlete.id, user, 'edit');
    if (who === 'viewer') await shareItem(server, 'athlete', athlete.id, user, 'view');
    const caller = await signIn(server, user);
    const [entry, other] = [newEntry(), newEntry()];
    const hidden = newEntry({ visibility: 'private' });
    await elsewhere.sync({ diary_entries: [entry, other, hidden] });
    const status = async (route: string, body?: object) => (await caller.call(route, body)).status;

    const search = `GET /diary-entries/search?athlete_id=${athlete.id}&query=ski`;
    const answers = [
      await status(`GET /diary-entries?athlete_id=${athlete.id}`),
      await status(`GET /diary-entries/${entry.id}`),
      await status(search),
      await status('POST /diary-entries/export', { athlete_id: athlete.id }),
    ];
    expect(answers).toEqual([seen, seen, seen, seen]);
    expect(await status(`GET /diary-entries/${hidden.id}`)).toBe(404);
    if (seen === 200) expect((await caller.call(search)).body.data).toHaveLength(2);

    expect(await status(`DELETE /diary-entries/${entry.id}`)).toBe(deleted);
    const ids = [entry.id, other.id, hidden.id, 'unknown'];
    const { body } = await caller.call('DELETE /diary-entries/bulk', { ids });
    // Nobody is told that an entry is gone that somebody else still reads.
    const gone = deleted === 204 ? [entry.id, other.id, 'unknown'] : ['unknown'];
    expect(body.data.deleted_ids.sort()).toEqual([...gone].sort());
    expect(body.data.deleted_count).toBe(gone.length);
    await jana.sync();
    const left = jana.state.diaryEntries.map(({ id }) => id).sort();
    const isEditor = deleted === 204;
    expect(left).toEqual((isEditor ? [hidden.id] : [entry.id, other.id, hidden.id]).sort());
  });

  test('since a cursor come entries that changed, also by an activity, or came into sight', async () => {
    const [old, edited, counted] = [newEntry(), newEntry(), newEntry()];
    const activity = newActivity(counted.id);
    await elsewhere.sync({ diary_entries: [old, edited, counted], diary_activities: [activity] });
    await jana.sync();
    const cursor = await jana.storage.getLastSync();
    const news = async (caller: Caller) => {
      const query = `athlete_id=${athlete.id}&changed_since=${cursor}`;
      const { data } = (await caller.call(`GET /diary-entries?${query}`)).body;
      return new Map<string, DiaryEntry>(data.map((entry: DiaryEntry) => [entry.id, entry]));
    };
    expect((await news(elsewhere)).size).toBe(0);
    await elsewhere.sync({
      diary_entries: [{ ...edited, title: 'Run' }],
      diary_activities: [{ id: activity.id, deleted: true }],
    });
    const changed = await news(elsewhere);
    expect([...changed.keys()].sort()).toEqual([edited.id, counted.id].sort());
    expect(changed.get(counted.id)!.activities).toEqual([]);

    const assistant = await createUser(server, 'Petr');
    const caller = await signIn(server, assistant);
    await shareItem(server, 'athlete', athlete.id, assistant);
    expect((await news(caller)).size).toBe(3);
  });

  test('a load brings what is new, and disturbs no other row', async () => {
    const entries = ['Old', 'Edited'].map((title) => newEntry({ title }));
    await elsewhere.sync({
      diary_entries: entries,
      diary_activities: entries.map(({ id }) => newActivity(id)),
    });
    await jana.sync();
    const before = rowsBy(jana.state.diaryEntries, 'id', entries[0]!.id)[0];
    await elsewhere.sync({
      diary_entries: [newEntry({ title: 'New' }), { ...entries[1]!, title: 'Better' }],
    });
    await jana.loadEntries(athlete.id);
    expect(titles(jana)).toEqual(['Better', 'New', 'Old']);
    expect(rowsBy(jana.state.diaryEntries, 'id', entries[0]!.id)[0]).toBe(before);
    const shown = jana.state;
    await jana.loadEntries(athlete.id);
    await jana.refreshEntry(entries[0]!.id);
    expect(jana.state.diaryEntries).toBe(shown.diaryEntries);
    expect(jana.state.diaryActivities).toBe(shown.diaryActivities);
    await jana.sync();
    expect(titles(jana)).toEqual(['Better', 'New', 'Old']);
  });

  test('what was deleted or edited here since stays deleted and edited', async () => {
    const entries = ['Deleted', 'Meanwhile', 'Edited', 'Kept'].map((title) => newEntry({ title }));
    const [deleted, meanwhile, edited, kept] = entries.map(({ id }) => id) as string[];
    const [gone, mine] = [newActivity(kept!), newActivity(kept!)];
    await elsewhere.sync({ diary_entries: entries, diary_activities: [gone, mine] });
    await jana.sync();
    await jana.storage.deleteDiaryEntry(deleted!);
    // All of them are news.
    await elsewhere.sync({
      diary_entries: entries.map((entry) => ({ ...entry, content: 'Theirs' })),
      diary_activities: [{ id: gone.id, deleted: true }],
    });
    const answered = jana.http.send;
    jana.http.send = async (url, request) => {
      const answer = await answered(url, request);
      if (url.includes('/diary-entries')) {
        jana.http.send = answered;
        await jana.storage.deleteDiaryEntry(meanwhile!);
        await jana.storage.updateDiaryEntry(edited!, { title: 'Mine' });
        await jana.storage.updateDiaryActivity(mine.id, { notes: 'Mine' });
        await jana.storage.addDiaryActivity(
          makeDiaryActivity({ id: 'new', diary_entry_id: kept! }),
        );
      }
      return answer;
    };
    await jana.loadEntries(athlete.id);
    const show = () =>
      jana.state.diaryEntries
        .map(({ title, content, activities }) => [title, content, activities?.length])
        .sort();
    expect(show()).toEqual([
      ['Kept', 'Theirs', 2],
      ['Mine', undefined, 0],
    ]);
    await jana.sync();
    expect(titles(jana)).toEqual(['Kept', 'Mine']);
  });

  test('an answer that a later load has overtaken brings nothing back', async () => {
    const entry = newEntry();
    await elsewhere.sync({ diary_entries: [entry] });
    const { send } = jana.http;
    let answer = () => {};
    const isLate = new Promise<void>((resolve) => {
      answer = resolve;
    });
    const hasAnswered = new Promise<void>((resolve) => {
      jana.http.send = async (url, request) => {
        jana.http.send = send;
        const late = await send(url, request);
        resolve();
        await isLate;
        return late;
      };
    });
    const first = jana.loadEntries(athlete.id);
    await hasAnswered;
    await elsewhere.call(`DELETE /diary-entries/${entry.id}`);
    await jana.loadEntries(athlete.id);
    answer();
    await first;
    expect(jana.state.diaryEntries).toEqual([]);
  });

  test('nobody gets the answer to somebody else', async () => {
    await elsewhere.sync({ diary_entries: [newEntry()] });
    const { send } = jana.http;
    jana.http.send = async (url, request) => {
      const answer = await send(url, request);
      jana.apiClient.setToken('of somebody else');
      return answer;
    };
    await jana.loadEntries(athlete.id);
    expect(jana.state.diaryEntries).toEqual([]);
  });

  test('a delete reaches the server at once, and a refused one deletes nothing', async () => {
    const entry = newEntry({ visibility: 'team' });
    const activity = newActivity(entry.id);
    await elsewhere.sync({ diary_entries: [entry], diary_activities: [activity] });
    const user = await createUser(server, 'Petr');
    await shareItem(server, 'athlete', athlete.id, user);
    const petr = openDevice(server);
    await petr.signIn(user.email);
    await petr.sync();
    await expect(petr.deleteEntry(entry.id)).rejects.toMatchObject({ status: 403 });
    expect([titles(petr), await petr.pending()]).toEqual([['Skis'], []]);

    await jana.sync();
    jana.faults.losesAnswerTo = (path) => path.startsWith('/diary');
    expect(await jana.deleteEntry(entry.id)).toBe('device');
    jana.faults.losesAnswerTo = null;
    expect(await jana.sync()).toEqual({ success: true, conflicts: [] });
    await petr.sync();
    expect([petr.state.diaryEntries, petr.state.diaryActivities]).toEqual([[], []]);
    // Deleted elsewhere: as good as done.
    await elsewhere.sync({ diary_entries: [newEntry({ id: 'again' })] });
    await jana.sync();
    await elsewhere.call('DELETE /diary-entries/again');
    expect(await jana.deleteEntry('again')).toBe('server');
    expect([jana.state.diaryEntries, await jana.pending()]).toEqual([[], []]);
  });

  test('400 entries go together while an older edit waits, and it still reaches the server', async () => {
    const entries = Array.from({ length: 401 }, (_, index) => newEntry({ title: `${index}` }));
    const lists = {
      diary_entries: entries,
      diary_activities: entries.flatMap(({ id }) => [newActivity(id), newActivity(id)]),
    };
    for (let start = 0; start < 401; start += 300) {
      await elsewhere.sync({
        diary_entries: lists.diary_entries.slice(start, start + 300),
        diary_activities: lists.diary_activities.slice(start * 2, start * 2 + 600),
      });
    }
    await jana.sync();
    const [kept, ...selected] = entries.map(({ id }) => id);
    await jana.storage.updateDiaryEntry(kept!, { title: 'Edited' });
    await jana.storage.updateDiaryEntry(selected[0]!, { title: 'Edited, and deleted then' });
    const unsent = { ...makeDiaryEntry({ athlete_id: athlete.id }), ...newRow({ is_dirty: true }) };
    await jana.storage.addDiaryEntry(unsent);
    expect(await jana.deleteEntries([...selected, unsent.id])).toBe(401);
    expect(titles(jana)).toEqual(['Edited']);
    expect((await jana.pending()).map(({ id, action }) => [id, action])).toEqual([
      [kept, 'update'],
      [unsent.id, 'delete'],
    ]);
    expect(await jana.sync()).toEqual({ success: true, conflicts: [] });
    const { data } = (await elsewhere.call('GET /diary-entries')).body;
    expect(data).toMatchObject([{ title: 'Edited' }]);

    jana.faults.isOffline = true;
    await expect(jana.deleteEntries([kept!])).rejects.toMatchObject({ message: /^Network/ });
    expect(titles(jana)).toEqual(['Edited']);
  });

  test('what a search finds can be opened; without an answer it looks on the device', async () => {
    const found = newEntry({ entry_date: '2026-01-12', title: 'Čas' });
    const run = newActivity(found.id, { notes: 'Easy run' });
    await elsewhere.sync({
      diary_entries: [found, newEntry({ title: 'Run' }), newEntry({ title: 'Rest' })],
      diary_activities: [run],
    });
    const search = (text: string) =>
      jana.searchEntries(athlete.id, text, () => jana.state.diaryEntries);
    expect(await search('RUN ')).toMatchObject({
      areLocal: false,
      entries: [{ title: 'Čas', activities: [{ notes: 'Easy run' }] }, { title: 'Run' }],
    });
    expect(titles(jana)).toEqual(['Run', 'Čas']);
    jana.faults.isOffline = true;
    expect(await search('čas')).toMatchObject({ areLocal: true, entries: [{ title: 'Čas' }] });
    jana.state.setIsOnline(false);
    expect(await search('rest')).toEqual({ areLocal: true, entries: [] });
  });

  test('a spreadsheet shows the exported diary as it is', async () => {
    const entry = newEntry({
      title: '=1+1',
      entry_time: '08:30',
      temperature: -5,
      content: 'Žluť',
    });
    const rest = newEntry({ entry_date: '2026-01-09', entry_type: 'rest_day', sleep_hours: 8 });
    const activities = [
      newActivity(entry.id, { distance_km: '12.5' as never, duration_minutes: 45 }),
      newActivity(entry.id, { sort_order: 1, custom_activity_name: 'Jóga; doma' }),
    ];
    const checkIn = newEntry({ entry_date: '2026-01-08', entry_type: 'daily_check_in', mood: 4 });
    const night = newRow({
      ...{ athlete_id: athlete.id, date: '2026-01-08', source: 'health_connect' },
      ...{ sleep_hours: 7.4833, sleep_quality: 3 },
    });
    await elsewhere.sync({
      diary_entries: [entry, rest, checkIn],
      diary_activities: activities,
      daily_sleeps: [night],
    });
    const asked = { athlete_id: athlete.id, ids: [entry.id, rest.id, checkIn.id] };
    const answer = await fetch(`${server.url}/api/diary-entries/export`, {
      method: 'POST',
      body: JSON.stringify(asked),
      headers: {
        'Content-Type': 'application/json',
        'Accept-Language': 'cs',
        Authorization: `Bearer ${elsewhere.token}`,
      },
    });
    const { filename, mime_type, content } = (await answer.json()).data;
    expect([filename, mime_type]).toEqual([expect.stringMatching(/^diary_.*\.csv$/), 'text/csv']);
    const [head, ...rows] = content.split('\r\n');
    expect(head).toMatch(/^\uFEFFDatum;Čas;Typ/);
    expect(rows).toEqual([
      // What was measured stands in the night alone.
      '2026-01-08;;Denní forma;Skis;;;;;;;;;;;;;;;4;;3;7,5;;;;;;',
      '2026-01-09;;Volný den;Skis;;;;;;;;;;;;;;;;;;8;;;;;;',
      "2026-01-10;08:30;Trénink;'=1+1;Lyže;45;12,5;;;;;;;;Žluť;;;;;;;;;;;-5;;",
      `2026-01-10;08:30;Trénink;'=1+1;"Jóga; doma";;;;;;;;;`,
      '',
    ]);
  });
});
