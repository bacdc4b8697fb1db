/** @jest-environment node */
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  let coach: Awaited<ReturnType<typeof signIn>>;
  let other: Awaited<ReturnType<typeof signIn>>;
  const [eva, jan] = [newRow(), newRow()];

  beforeAll(async () => {
    server = await database.startServer();
    coach = await signIn(server, await createUser(server, 'Jana'));
    const assistant = await createUser(server, 'Petr');
    other = await signIn(server, assistant);
    const entry = (athlete: { id: string }, day: string, fields: object = {}) =>
      newRow({
        athlete_id: athlete.id,
        entry_date: day,
        visibility: 'team',
        title: day,
        ...fields,
      });
    const entries = [
      entry(eva, '2026-01-05', { entry_type: 'training' }),
      entry(eva, '2026-01-11', { entry_type: 'race', visibility: 'private' }),
      entry(eva, '2026-01-12', { activity_type: 'skiing' }),
      entry(jan, '2026-01-06'),
    ];
    const activity = (activity_type: string, sort_order: number) =>
      newRow({ diary_entry_id: entries[0]!.id, activity_type, sort_order });
    await coach.sync({
      athletes: [eva, jan],
      diary_entries: entries,
      diary_activities: [activity('shooting', 2), activity('running', 1)],
    });
    await shareItem(server, 'athlete', eva.id, assistant);
  });

  test.each([
    { query: '', days: ['2026-01-05', '2026-01-06', '2026-01-11', '2026-01-12'] },
    { query: `?athlete_id=${jan.id}`, days: ['2026-01-06'] },
    {
      query: `?athlete_id=${eva.id}&start_date=2026-01-05&end_date=2026-01-11`,
      days: ['2026-01-05', '2026-01-11'],
    },
    { query: '?entry_type=race', days: ['2026-01-11'] },
    { query: '?activity_type=running', days: ['2026-01-05'] },
    { query: '?activity_type=skiing', days: ['2026-01-12'] },
  ])('entries of $days.length days for "$query"', async ({ query, days }) => {
    const { data } = (await coach.call(`GET /diary-entries${query}`)).body;
    expect(data.map((entry: { entry_date: string }) => entry.entry_date).sort()).toEqual(days);
  });

  test('they come with their activities and stamps, and only to who may see them', async () => {
    const { data } = (await other.call(`GET /diary-entries?athlete_id=${eva.id}`)).body;
    const [entry, ...more] = data.sort((a: { title: string }, b: { title: string }) =>
      a.title < b.title ? -1 : 1,
    );
    expect(entry.activities).toMatchObject([
      { activity_type: 'running' },
      { activity_type: 'shooting' },
    ]);
    expect(entry).toMatchObject({ revision: expect.any(Number), synced_at: expect.any(String) });
    expect(more).toMatchObject([{ title: '2026-01-12' }]);
    expect((await other.call(`GET /diary-entries?athlete_id=${jan.id}`)).status).toBe(404);
  });

  test('activities go to another day with their entry', async () => {
    const day = async (day: string) => {
      const query = `athlete_id=${eva.id}&start_date=${day}&end_date=${day}`;
      return (await coach.call(`GET /diary-entries?${query}`)).body.data;
    };
    const [{ activities, ...entry }] = await day('2026-01-05');
    await coach.sync({ diary_entries: [{ ...entry, entry_date: '2026-01-08' }] });
    expect(await day('2026-01-05')).toEqual([]);
    expect(await day('2026-01-08')).toMatchObject([{ activities }]);
  });

  test('what was stored before records had days gets them', async () => {
    const { schema } = server.database;
    const stored = () =>
      server.database.selectFrom('records').select(['id', 'type', 'day']).orderBy('id').execute();
    const before = await stored();
    expect(before.filter(({ day }) => day)).toHaveLength(6);
    await schema.dropIndex('records_athlete_id_type_day_id').execute();
    await schema.alterTable('records').dropColumn('day').execute();
    await server.database.deleteFrom('migrations').where('name', '=', 'days of records').execute();
    await database.startServer();
    expect(await stored()).toEqual(before);
  });
});
