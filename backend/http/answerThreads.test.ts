/** @jest-environment node */
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { createUser, signIn } from '../testing/signIn';
import { readLimit } from './largeReads';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  const { bytes } = readLimit;
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });
  afterEach(() => {
    readLimit.bytes = bytes;
  });

  test('a report over very many records is the same, and only takes longer', async () => {
    const phone = await signIn(server, await createUser(server, 'Jana'));
    const [athlete, rifle] = [newRow({ firstname: 'Žofie' }), newRow({ type: 'rifle' })];
    const shots = [newRow(), newRow()];
    const session = { athlete_id: athlete.id, equipment_id: rifle.id, shots };
    const sessions = [newRow(session)];
    await phone.sync({ athletes: [athlete], equipment: [rifle], shooting_sessions: sessions });
    const routes = [
      `GET /equipment/${rifle.id}`,
      `GET /shooting-stats/range-volume?athlete_id=${athlete.id}`,
      'GET /coach/readiness-board',
      'GET /athletes/unknown/readiness',
    ];
    const answers = () =>
      Promise.all(
        routes.map(async (route) => {
          const { status, body } = await phone.call(route);
          return { route, status, body };
        }),
      );
    const expected = await answers();
    expect(expected.map(({ status }) => status)).toEqual([200, 200, 200, 403]);
    readLimit.bytes = 1;
    expect(await answers()).toEqual(expected);
    const figures = { overallAccuracy: 0, totalSessions: 1, totalShots: 2, totalHits: 0 };
    const document = {
      ...{ athleteId: athlete.id, athleteName: 'Žofie', period: 'all', stats: figures },
      sessionIds: sessions.map(({ id }) => id),
    };
    const { body } = await phone.call('POST /shooting-stats/export-pdf', document);
    expect((await fetch(body.data.url)).status).toBe(200);
  }, 60_000);
});
