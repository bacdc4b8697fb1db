/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { DiaryTemplate, DiaryTemplateEntry } from '@/features/diary/model/diaryTemplate';
import { splitTemplateDays } from '@/features/diary/model/templateDays';
import type { DiaryTemplateContent } from '@/server/endpoints/diaryTemplateCalls';
import { addDays, toDateString } from '@/shared/days';
import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { type Device, openDevice } from '../testing/openDevice';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, password, signIn } from '../testing/signIn';
import { progressOf } from './assignments';

type Caller = Awaited<ReturnType<typeof signIn>>;

const templateDay = (
  day_offset: number,
  fields: Partial<DiaryTemplateEntry> = {},
): DiaryTemplateEntry => ({
  id: randomUUID(),
  day_offset,
  entry_type: 'training',
  notes: null,
  goals: null,
  activities: [],
  ...fields,
});

const newTemplate = (fields: Partial<DiaryTemplateContent> = {}): DiaryTemplateContent => ({
  id: randomUUID(),
  name: 'Calm week',
  description: null,
  duration_days: 3,
  entries: [templateDay(0), templateDay(1, { entry_type: 'rest_day' }), templateDay(2)],
  ...fields,
});

const dayFromToday = (offset: number) => toDateString(addDays(new Date(), offset));

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  let coach: { id: string; email: string };
  let jana: Caller;
  let athlete: { id: string; firstname: string };

  beforeAll(async () => {
    server = await database.startServer();
  });

  beforeEach(async () => {
    coach = await createUser(server, 'Jana');
    jana = await signIn(server, coach);
    athlete = { id: randomUUID(), firstname: 'Eva' };
    await jana.sync({ athletes: [athlete] });
  });

  const save = async (template: DiaryTemplateContent, caller = jana) =>
    (await caller.call('POST /diary-templates', template)).body.data as DiaryTemplate;
  const list = async (caller: Caller): Promise<DiaryTemplate[]> =>
    (await caller.call('GET /diary-templates')).body.data;
  const apply = (template: { id: string }, start_date: string, caller = jana) =>
    caller.call(`POST /diary-templates/${template.id}/apply`, {
      athlete_id: athlete.id,
      start_date,
    });
  const athletesOf = async (template: { id: string }, caller = jana) =>
    (await caller.call(`GET /diary-templates/${template.id}/athletes`)).body.data;
  const diary = async (): Promise<DiaryEntry[]> => {
    const { data } = (await jana.call(`GET /diary-entries?athlete_id=${athlete.id}`)).body;
    return data.sort((a: DiaryEntry, b: DiaryEntry) => a.entry_date.localeCompare(b.entry_date));
  };

  test('a template is seen by its owner and those it is shared with, and changed by the owner', async () => {
    const template = newTemplate({ description: ' ' });
    const saved = await save(template);
    expect(saved).toEqual({
      ...template,
      description: null,
      user_id: coach.id,
      is_shared: false,
      owner_name: null,
    });
    // The answer was lost.
    expect(await save({ ...template, name: 'Hard week' })).toMatchObject({ name: 'Hard week' });
    expect(await list(jana)).toHaveLength(1);

    const user = await createUser(server, 'Petr');
    const petr = await signIn(server, user);
    const statuses = async () => {
      const path = `/diary-templates/${template.id}`;
      const answers = [
        await petr.call(`GET ${path}/athletes`),
        await petr.call(`PUT ${path}`, template),
        await petr.call(`DELETE ${path}/athletes/${athlete.id}`),
        await petr.call(`DELETE ${path}`),
      ];
      return answers.map(({ status }) => status);
    };
    expect([await list(petr), await statuses()]).toEqual([[], [404, 404, 404, 404]]);
    expect((await petr.call('POST /diary-templates', template)).status).toBe(403);
    await shareItem(server, 'diary_template', template.id, user);
    await petr.sync();
    expect(await list(petr)).toMatchObject([{ is_shared: true, owner_name: 'Jana' }]);
    expect(await list(jana)).toMatchObject([{ is_shared: true, owner_name: null }]);
    expect(await statuses()).toEqual([200, 403, 403, 403]);

    const wrong = { ...template, name: ' ', duration_days: 32 };
    const { status, body } = await jana.call(`PUT /diary-templates/${template.id}`, wrong);
    expect([status, Object.keys(body.errors)]).toEqual([422, ['name', 'duration_days']]);
    expect((await jana.call(`DELETE /diary-templates/${template.id}`)).status).toBe(204);
    expect((await jana.call(`DELETE /diary-templates/${template.id}`)).status).toBe(404);
    expect(await list(petr)).toEqual([]);
  });

  test.each([
    { who: 'athlete', status: 200 },
    { who: 'editor', status: 200 },
    { who: 'viewer', status: 403 },
    { who: 'stranger', status: 404 },
  ])('$who: applying a template of one’s own is answered with $status', async (row) => {
    const user = await createUser(server, 'Petr');
    if (row.who === 'athlete') await connectAthlete(server, athlete.id, user);
    if (row.who === 'editor') await shareItem(server, 'athlete', athlete.id, user, 'edit');
    if (row.who === 'viewer') await shareItem(server, 'athlete', athlete.id, user, 'view');
    const petr = await signIn(server, user);
    const template = await save(newTemplate(), petr);
    expect((await apply(template, '2026-01-10', petr)).status).toBe(row.status);
    const isDone = row.status === 200;
    expect(await diary()).toHaveLength(isDone ? 3 : 0);
    expect(await athletesOf(template, petr)).toHaveLength(isDone ? 1 : 0);
  });

  test('free days become entries, taken ones are left alone, and a repetition changes nothing', async () => {
    const activity = { id: 'a', activity_type: 'skiing', intensity: 4, duration_minutes: 90 };
    const template = await save(
      newTemplate({
        duration_days: 2,
        entries: [
          templateDay(0, {
            notes: 'Slowly',
            goals: 'Technique',
            activities: [{ ...activity, distance_km: 18.5, notes: 'Flat' } as never],
          }),
          templateDay(1),
          templateDay(4, { entry_type: 'race' }),
        ],
      }),
    );
    const entry = { athlete_id: athlete.id, visibility: 'coach', title: 'There' };
    await jana.sync({
      diary_entries: [
        { ...entry, id: randomUUID(), entry_date: '2026-01-10', entry_type: 'daily_check_in' },
        { ...entry, id: randomUUID(), entry_date: '2026-01-11', entry_type: 'note' },
      ],
    });
    const answers = [await apply(template, '2026-01-10'), await apply(template, '2026-01-10')];
    const outcome = { created: 2, skipped: 1 };
    expect(answers.map(({ body }) => body.data)).toEqual([outcome, outcome]);
    const made = (await diary()).filter(({ title }) => title === 'Calm week');
    expect(made).toMatchObject([
      {
        entry_date: '2026-01-10',
        entry_type: 'training',
        visibility: 'coach',
        goals: 'Technique',
        content: 'Slowly\nSkiing · 90 min · 18.5 km · RPE 4 · Flat',
        user_id: coach.id,
        activities: [],
      },
      { entry_date: '2026-01-14', entry_type: 'race', content: null },
    ]);
    // A day later is another wish: what the first one made is in the way.
    expect((await apply(template, '2026-01-13')).body.data).toEqual({ created: 2, skipped: 1 });
    expect(await athletesOf(template)).toMatchObject([
      { athlete_id: athlete.id, start_date: '2026-01-13', end_date: '2026-01-17' },
    ]);
  });

  test('the athletes are listed with their progress until they are removed or gone', async () => {
    const template = await save(newTemplate());
    await apply(template, dayFromToday(-2));
    const progress = { completed_days: 1, total_days: 3, percentage: 33, days_remaining: 1 };
    expect(await athletesOf(template)).toMatchObject([
      { athlete_name: 'Eva', progress: { ...progress, is_on_track: false } },
    ]);
    const [first] = await diary();
    const activity = { id: randomUUID(), diary_entry_id: first!.id, activity_type: 'skiing' };
    await jana.sync({ diary_activities: [activity] });
    expect(await athletesOf(template)).toMatchObject([
      { progress: { completed_days: 2, is_on_track: true } },
    ]);
    // Another device writes into today's.
    const today = (await diary())[2]!;
    await jana.sync({ diary_entries: [{ ...today, went_well: 'All' }] });
    expect(await athletesOf(template)).toMatchObject([{ progress: { percentage: 100 } }]);

    const user = await createUser(server, 'Petr');
    await shareItem(server, 'diary_template', template.id, user);
    expect(await athletesOf(template, await signIn(server, user))).toEqual([]);
    const path = `DELETE /diary-templates/${template.id}/athletes/${athlete.id}`;
    expect((await jana.call(path)).status).toBe(204);
    expect((await jana.call(path)).status).toBe(404);
    expect(await athletesOf(template)).toEqual([]);
    await apply(template, dayFromToday(0));
    await jana.sync({ athletes: [{ id: athlete.id, deleted: true }] });
    expect(await athletesOf(template)).toEqual([]);
    expect((await jana.call('GET /auth/export-data')).body.diary_templates).toMatchObject([
      { name: 'Calm week', athletes: [{ athlete_id: athlete.id }] },
    ]);
    await jana.call('DELETE /auth/account', { password, confirm_deletion: true });
    for (const table of ['diary_templates', 'diary_template_assignments'] as const) {
      const rows = server.database.selectFrom(table).select('id');
      expect(await rows.where('user_id', '=', coach.id).execute()).toEqual([]);
    }
  });

  describe('on a device', () => {
    let phone: Device;
    beforeEach(async () => {
      phone = openDevice(server);
      await phone.signIn(coach.email);
      await phone.sync();
    });
    const names = () => phone.state.diaryTemplates.map(({ name }) => name);

    test('templates can be read without a network, as they were last', async () => {
      const template = newTemplate();
      await phone.saveDiaryTemplate(template, true);
      await phone.saveDiaryTemplate(template, true);
      await phone.saveDiaryTemplate({ ...template, name: 'Hard week' }, false);
      expect(names()).toEqual(['Hard week']);
      phone.faults.isOffline = true;
      await expect(phone.refreshDiaryTemplates()).rejects.toMatchObject({ message: /^Network/ });
      await expect(phone.deleteDiaryTemplate(template.id)).rejects.toBeDefined();
      phone.state.setDiaryTemplates([]);
      expect(await phone.hydrateDiaryTemplates()).toHaveLength(1);
      expect(names()).toEqual(['Hard week']);
      phone.faults.isOffline = false;
      await jana.call(`DELETE /diary-templates/${template.id}`);
      await phone.deleteDiaryTemplate(template.id);
      expect([names(), await phone.storage.getDiaryTemplates()]).toEqual([[], []]);
      await phone.hydrateDiaryTemplates();
      await save(newTemplate());
      expect(await phone.refreshDiaryTemplates()).toHaveLength(1);
      expect(await phone.storage.getDiaryTemplates()).toEqual(phone.state.diaryTemplates);
    });

    test('a list that was asked for before a change does not undo it', async () => {
      const template = newTemplate();
      await phone.saveDiaryTemplate(template, true);
      const { send } = phone.http;
      phone.http.send = async (url, request) => {
        phone.http.send = send;
        const answer = await send(url, request);
        await phone.deleteDiaryTemplate(template.id);
        return answer;
      };
      expect(await phone.refreshDiaryTemplates()).toEqual([]);
      expect([names(), await phone.storage.getDiaryTemplates()]).toEqual([[], []]);
    });

    test('the entries of an applied template are here at once', async () => {
      const template = newTemplate();
      await phone.saveDiaryTemplate(template, true);
      // Not sent yet.
      const entry = { id: randomUUID(), athlete_id: athlete.id, entry_date: '2026-01-11' };
      await phone.storage.addDiaryEntry({ ...makeDiaryEntry(entry), is_dirty: true });
      const preview = splitTemplateDays(template, '2026-01-10', phone.state.diaryEntries);
      const outcome = await phone.applyDiaryTemplate(template.id, athlete.id, '2026-01-10');
      expect(outcome).toEqual({ created: 2, skipped: 1 });
      expect([preview.created.length, preview.skipped.length]).toEqual([2, 1]);
      expect(phone.state.diaryEntries).toHaveLength(3);
    });
  });
});

const template = { ...newTemplate(), user_id: 'jana' };
const made = (offset: number, fields: Partial<DiaryEntry> = {}) =>
  makeDiaryEntry({
    id: `${offset}`,
    entry_date: `2026-01-${10 + offset}`,
    template_entry_id: template.entries[offset]!.id,
    created_at: '2026-01-01T10:00:00.000Z',
    updated_at: '2026-01-01T10:00:00.000Z',
    ...fields,
  });
const checkIn = makeDiaryEntry({ entry_date: '2026-01-10', entry_type: 'daily_check_in' });
const edited = made(0, { updated_at: '2026-01-10T18:00:00.000Z' });
const trained = made(0, { activities: [makeDiaryActivity()] });

test.each([
  { case: 'before it begins', today: '2026-01-09', diary: [made(0)], done: 0, left: 3, ok: true },
  { case: 'nothing done yet', today: '2026-01-10', diary: [made(0)], done: 0, left: 3, ok: true },
  { case: 'only a check-in', today: '2026-01-11', diary: [checkIn], done: 0, left: 2, ok: false },
  { case: 'a day written up', today: '2026-01-10', diary: [edited], done: 1, left: 3, ok: true },
  { case: 'a day of rest', today: '2026-01-11', diary: [trained], done: 1, left: 2, ok: true },
  { case: 'rest is over', today: '2026-01-12', diary: [trained], done: 2, left: 1, ok: true },
  { case: 'the end is over', today: '2026-01-20', diary: [trained], done: 2, left: 0, ok: false },
  { case: 'logged ahead', today: '2026-01-09', diary: [edited], done: 0, left: 3, ok: true },
])('progress: $case', ({ today, diary, done, left, ok }) => {
  expect(progressOf(template, '2026-01-10', diary, today)).toEqual({
    percentage: Math.round((done / 3) * 100),
    completed_days: done,
    total_days: 3,
    is_on_track: ok,
    days_remaining: left,
  });
});
