/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { setTimeout as pause } from 'node:timers/promises';
import type { DiaryComment } from '@/features/diary/model/diaryComment';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { mailsTo } from '../testing/mailedLink';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, password, signIn } from '../testing/signIn';
import { commentLimit } from './comments';

type Caller = Awaited<ReturnType<typeof signIn>>;

/** Jana coaches Eva, who has an account, and made an entry in her diary. */
describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  let users: Record<'jana' | 'eva', { id: string; email: string }>;
  let jana: Caller;
  let eva: Caller;
  let athlete: { id: string };
  let entry: { id: string };

  beforeAll(async () => {
    server = await database.startServer();
  });

  beforeEach(async () => {
    users = { jana: await createUser(server, 'Jana'), eva: await createUser(server, 'Eva') };
    jana = await signIn(server, users.jana);
    eva = await signIn(server, users.eva);
    athlete = { id: randomUUID() };
    entry = { id: randomUUID() };
    await jana.sync({ athletes: [athlete] });
    await connectAthlete(server, athlete.id, users.eva);
    const fields = { athlete_id: athlete.id, entry_date: '2026-01-10', visibility: 'team' };
    await jana.sync({ diary_entries: [{ ...entry, ...fields }] });
  });

  const post = (caller: Caller, body: string) =>
    caller.call(`POST /diary-entries/${entry.id}/comments`, { body });
  const read = async (caller: Caller): Promise<DiaryComment[]> =>
    (await caller.call(`GET /diary-entries/${entry.id}/comments`)).body.data;
  const remove = async (caller: Caller, { id }: { id: string }) =>
    (await caller.call(`DELETE /diary-comments/${id}`)).status;

  test.each([
    { who: 'athlete', seen: 200, removed: 403 },
    { who: 'editor', seen: 200, removed: 403 },
    { who: 'viewer', seen: 200, removed: 403 },
    { who: 'stranger', seen: 404, removed: 404 },
  ])('$who: comments are answered with $seen, a delete of another’s with $removed', async (row) => {
    const { who, seen, removed } = row;
    const user = who === 'athlete' ? users.eva : await createUser(server, 'Petr');
    if (who === 'editor') await shareItem(server, 'athlete', athlete.id, user, 'edit');
    if (who === 'viewer') await shareItem(server, 'athlete', athlete.id, user, 'view');
    const caller = await signIn(server, user);
    const { data: first } = (await post(jana, 'Well done')).body;
    const list = await caller.call(`GET /diary-entries/${entry.id}/comments`);
    const own = await post(caller, 'Thank you');
    expect([list.status, own.status, await remove(caller, first)]).toEqual([seen, seen, removed]);
    if (seen === 404) return;
    expect(await remove(caller, own.body.data)).toBe(204);
    expect(await remove(caller, own.body.data)).toBe(404);
    // Whoever made the entry deletes any.
    const { data: another } = (await post(caller, 'Thanks')).body;
    expect(await remove(jana, another)).toBe(204);
    expect(await read(jana)).toMatchObject([{ body: 'Well done' }]);
  });

  test('the oldest comes first, and one that is sent again stays one', async () => {
    const first = (await post(jana, ' Well done ')).body.data;
    expect(first).toMatchObject({ body: 'Well done', author_name: 'Jana', user_id: users.jana.id });
    expect((await post(jana, 'Well done')).body.data).toEqual(first);
    await post(eva, 'Well done');
    await post(jana, 'Well done');
    const authors = async () => (await read(eva)).map(({ author_name }) => author_name);
    expect(await authors()).toEqual(['Jana', 'Eva', 'Jana']);
    const created_at = new Date(Date.now() - 3 * 60_000).toISOString();
    await server.database
      .updateTable('diary_comments')
      .set({ created_at })
      .where('author_id', '=', users.jana.id)
      .where('id', '!=', first.id)
      .execute();
    await post(eva, 'Well done');
    expect(await read(eva)).toHaveLength(3);
  });

  test.each([
    { body: ' ', status: 422 },
    { body: '🎿'.repeat(1000), status: 200 },
    { body: `${'🎿'.repeat(1000)}!`, status: 422 },
  ])('$body.length characters are answered with $status', async ({ body, status }) => {
    expect((await post(jana, body)).status).toBe(status);
  });

  test('an entry has room for many comments, and not for any number', async () => {
    const { most } = commentLimit;
    commentLimit.most = 2;
    const answers = [await post(eva, 'One'), await post(eva, 'Two'), await post(eva, 'Three')];
    expect(answers.map(({ status }) => status)).toEqual([200, 200, 422]);
    commentLimit.most = most;
  });

  test('a mail tells that there is a comment, and the next one only after a look', async () => {
    const mails = async (user: { email: string }, count: number) => {
      for (let tries = 0; tries < 100; tries++) {
        if ((await mailsTo(server, user.email)).length >= count) break;
        await pause(20);
      }
      return mailsTo(server, user.email);
    };
    await eva.sync();
    await server.database
      .updateTable('users')
      .set({ preferences: JSON.stringify({ language: 'cs', email_verified: true }) })
      .where('id', '=', users.jana.id)
      .execute();
    // It is her diary, whoever made the entry.
    await post(jana, 'How was it?');
    expect(await mails(users.eva, 1)).toHaveLength(1);
    await eva.call(`POST /diary-entries/${entry.id}/comments/read`, {});
    await post(eva, 'My knee hurts');
    await post(eva, 'Again');
    const [mail, ...others] = await mails(users.jana, 1);
    expect(others).toEqual([]);
    expect(mail!.text).toContain('Eva komentuje záznam v deníku z 10. ledna 2026.');
    expect(mail!.text).not.toContain('knee');
    await jana.call(`POST /diary-entries/${entry.id}/comments/read`, {});
    await post(eva, 'Still');
    expect(await mails(users.jana, 2)).toHaveLength(2);

    // Earlier commenters hear of it, too, as long as they want to and see the entry.
    const petr = await createUser(server, 'Petr');
    await shareItem(server, 'athlete', athlete.id, petr);
    await post(await signIn(server, petr), 'Rest');
    await mails(users.eva, 2);
    await eva.call(`POST /diary-entries/${entry.id}/comments/read`, {});
    await server.database.deleteFrom('shares').where('user_id', '=', petr.id).execute();
    await post(jana, 'Yes');
    expect(await mails(users.eva, 3)).toHaveLength(3);
    await eva.call(`POST /diary-entries/${entry.id}/comments/read`, {});
    const none = { diary_comments: false };
    await eva.call('POST /sync', {
      request_id: randomUUID(),
      changes: { profile: { email_preferences: none } },
    });
    await jana.call(`POST /diary-entries/${entry.id}/comments/read`, {});
    await post(jana, 'Two days');
    await post(eva, 'Thanks');
    expect(await mails(users.jana, 3)).toHaveLength(3);
    expect(await mailsTo(server, users.eva.email)).toHaveLength(3);
    expect(await mailsTo(server, petr.email)).toEqual([]);
  });

  test('comments outlive their author’s account, and not the entry', async () => {
    await post(eva, 'My knee hurts');
    const exported = await eva.call('GET /auth/export-data');
    expect(JSON.stringify(exported.body)).toContain('My knee hurts');
    const deletion = { password, confirm_deletion: true };
    await eva.call('DELETE /auth/account', deletion);
    expect(await read(jana)).toMatchObject([{ author_name: null, body: 'My knee hurts' }]);
    await jana.call('DELETE /auth/account', deletion);
    const left = server.database.selectFrom('diary_comments').select('id');
    expect(await left.where('entry_id', '=', entry.id).execute()).toEqual([]);
  });
});
