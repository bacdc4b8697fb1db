/** @jest-environment node */
import type { Server } from './createServer';
import { callApi } from './testing/callApi';
import { engines, freshDatabase } from './testing/freshDatabase';

const report = {
  error_type: 'TypeError',
  message: 'x is undefined',
  severity: 'critical',
  timestamp: '2026-02-14T09:30:00.000Z',
};

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;

  beforeAll(async () => {
    server = await database.startServer({ trustedProxies: 'loopback' });
  });

  const storedReports = () => server.database.selectFrom('error_reports').selectAll().execute();

  test('a report is stored whole', async () => {
    const answer = await callApi(server, 'POST /errors', {
      ...report,
      // PostgreSQL can't store this character.
      message: 'half a\u0000 name',
      context: { screen: 'ShootingSession' },
    });
    expect(answer.status).toBe(204);
    expect(await storedReports()).toMatchObject([
      {
        error_type: 'TypeError',
        message: 'half a name',
        stack_trace: null,
        context: '{"screen":"ShootingSession"}',
        severity: 'critical',
        reported_at: '2026-02-14T09:30:00.000Z',
      },
    ]);
  });

  test('a bad report in a batch does not lose the good ones', async () => {
    const errors = [
      { ...report, message: 'first' },
      { message: 7 },
      { ...report, message: 'last' },
    ];
    expect((await callApi(server, 'POST /errors/batch', { errors })).status).toBe(204);
    const messages = (await storedReports()).map(({ message }) => message);
    expect(messages).toEqual(expect.arrayContaining(['first', 'last']));
  });

  test('old reports make room', async () => {
    const row = { error_type: '', message: '', severity: '', reported_at: '' };
    const rows = Array.from({ length: 2100 }, (_, index) => ({
      ...row,
      id: String(index),
      created_at: new Date(Date.now() - index * 60_000).toISOString(),
    }));
    rows.push({ ...row, id: 'old', created_at: '2020-01-01T00:00:00.000Z' });
    await server.database.insertInto('error_reports').values(rows).execute();
    await callApi(server, 'POST /errors', report);
    const kept = await storedReports();
    expect(kept).toHaveLength(2000);
    expect(kept.map(({ id }) => id)).toEqual(expect.arrayContaining(['0', '1900']));
  });

  test('two servers count the reports of one sender together', async () => {
    const servers = [server, await database.startServer({ trustedProxies: 'loopback' })];
    const send = (index: number, sender: string) =>
      callApi(servers[index % 2]!, 'POST /errors', report, { 'X-Forwarded-For': sender });
    const answers = [];
    for (let index = 0; index < 31; index++) answers.push(await send(index, '198.51.100.1'));
    expect(answers.filter(({ status }) => status === 204)).toHaveLength(30);
    const refused = answers.at(-1)!;
    expect(refused.status).toBe(429);
    expect(refused.headers.get('Retry-After')).toMatch(/^([1-9]|[1-5]\d|60)$/);
    expect((await send(0, '198.51.100.2')).status).toBe(204);
  });
});
