/** @jest-environment node */
import type { RosterFeed } from '@/features/teams/board/rosterFeed';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { connectAthlete } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;

  beforeAll(async () => {
    server = await database.startServer();
  });

  test('a month of the squad, newest day first, as far as it is shared', async () => {
    const phone = await signIn(server, await createUser(server, 'Jana'));
    const [ida, eva] = [newRow({ firstname: 'Ida' }), newRow({ firstname: 'Eva' })];
    const write = (athlete: { id: string }, day: string, entry_type: string, fields = {}) =>
      newRow({
        ...{ athlete_id: athlete.id, entry_date: `2026-${day}`, entry_type },
        ...{ visibility: 'coach', ...fields },
      });
    await phone.sync({
      athletes: [ida, eva],
      diary_entries: [
        write(ida, '02-01', 'training', { title: 'Intervals' }),
        write(eva, '02-01', 'rest_day'),
        write(eva, '02-28', 'race'),
        write(eva, '01-31', 'note'),
        write(eva, '03-01', 'note'),
      ],
    });
    const user = await createUser(server, 'Eva');
    await connectAthlete(server, eva.id, user);
    const own = await signIn(server, user);
    await own.sync({ diary_entries: [write(eva, '02-02', 'note', { visibility: 'private' })] });
    // A limit on reports leaves the diary as it is.
    await own.call('POST /consent/restriction', { purposes: ['analytics'] });

    const read = async (query: string): Promise<RosterFeed> =>
      (await phone.call(`GET /diary-entries/roster-feed?${query}`)).body.data;
    const feed = await read('month=2026-02');
    const told = ({ days }: RosterFeed) =>
      days.map(({ date, count, entries }) => [
        `${date}: ${count}`,
        ...entries.map((each) => `${each.athlete_name} ${each.title ?? each.entry_type}`),
      ]);
    expect(told(feed)).toEqual([
      ['2026-02-28: 1', 'Eva race'],
      ['2026-02-01: 2', 'Eva rest_day', 'Ida Intervals'],
    ]);
    expect(feed.stats).toEqual({
      ...{ total_entries: 3, active_days: 2 },
      ...{ training_days: 2, rest_days: 1 },
    });

    const narrowed = await read(`month=2026-02&athlete_id=${ida.id}`);
    expect(told(narrowed)).toEqual([['2026-02-01: 1', 'Ida Intervals']]);
    expect(narrowed.athletes).toEqual(feed.athletes);
    expect(feed.athletes.map(({ name }) => name)).toEqual(['Eva', 'Ida']);
    expect((await phone.call('GET /diary-entries/roster-feed?month=2026-13')).status).toBe(422);
  });
});
