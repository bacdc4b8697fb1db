/** @jest-environment node */
import { spawn } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { sql } from 'kysely';
import { freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { createUser, signIn } from '../testing/signIn';

// Hundreds of thousands of records take a busy machine minutes.
jest.setTimeout(300_000);

const database = freshDatabase('SQLite');

const places = 'type, scope, owner_id, athlete_id, parent_id, second_parent_id, lookup, day';
const stamps = 'revision, added_at, changed_at, device_id, others_revision, deleted_at, person_id';

/** A user with an athlete, and so many records of her like this one. */
async function keep(count: number, list: string, fields: object) {
  const phone = await signIn(server, await createUser(server, 'Jana'));
  const athlete = newRow();
  const record = newRow({ athlete_id: athlete.id, ...fields });
  await phone.sync({ athletes: [athlete], [list]: [record] });
  const columns = sql.raw(`${places}, ${stamps}, data`);
  await sql`
    insert into records (id, ${columns})
    with recursive numbers (n) as (select 1 union all select n + 1 from numbers where n < ${count})
    select id || n, ${columns} from records, numbers where id = ${record.id}`.execute(
    server.database,
  );
  return { token: phone.token, athlete };
}

let server: Awaited<ReturnType<typeof database.startServer>>;
let url: string;
let program: ReturnType<typeof spawn>;

/** With less memory than a server with 512 MB gives Node. */
beforeAll(async () => {
  server = await database.startServer();
  program = spawn(
    process.execPath,
    ['--max-old-space-size=200', '--import', 'tsx', 'backend/main.ts'],
    { env: { ...process.env, ...database.environment, PORT: '0', CLIENT_DIR: '' } },
  );
  const [output] = await once(program.stdout!, 'data');
  url = String(output).match(/http:\S+/)![0];
});

afterAll(async () => {
  if (program.exitCode !== null || program.signalCode !== null) return;
  program.kill('SIGTERM');
  await once(program, 'exit');
});

const ask = (token: string, method: string, path: string, body: object, at = url) =>
  fetch(`${at}/api/${path}`, {
    method,
    headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
  });

const beginSync = (token: string, understands: string[], further: object = {}) =>
  ask(token, 'POST', 'sync', { request_id: randomUUID(), changes: {}, understands, ...further });

/** Most of her records that one change has ended: others were answered in between. */
async function mostEndedAtOnce(athleteId: string) {
  const hers = server.database.selectFrom('records').where('athlete_id', '=', athleteId);
  expect(await hers.select('id').where('deleted_at', 'is', null).execute()).toEqual([]);
  const ended = await hers
    .select(({ fn }) => fn.countAll<number>().as('count'))
    .groupBy('revision')
    .execute();
  return Math.max(...ended.map(({ count }) => count));
}

test('a whole camp synchronises at once, each on a slow network', async () => {
  const tokens: string[] = [];
  for (let count = 0; count < 7; count++) {
    const { token } = await keep(110, 'diary_entries', { content: 'x'.repeat(90_000) });
    tokens.push(token);
  }
  const asked = tokens.flatMap((token) => [token, token, token, token]);
  // Nobody reads on before all have their answer begun.
  const answers = await Promise.all(asked.map((token) => beginSync(token, ['parts'])));
  const texts = await Promise.all(answers.map((answer) => answer.text()));
  expect(texts.filter((text) => !JSON.parse(text).continues_after)).toEqual([]);
});

test('so does somebody who sees a hundred thousand records', async () => {
  const { token } = await keep(100_000, 'diary_entries', {});
  const part = await beginSync(token, ['parts']);
  expect(await part.json()).toMatchObject({ continues_after: expect.any(String) });
  const whole = async () => {
    const { server_changes } = await (await beginSync(token, [])).json();
    return server_changes.diary_entries.length;
  };
  expect(await Promise.all([whole(), whole(), whole(), whole()])).toEqual(Array(4).fill(100_001));
});

test('all of somebody’s many shootings are asked for four times at once', async () => {
  const { token } = await keep(60_000, 'shooting_sessions', { session_date: '2026-01-09' });
  const headers = { Authorization: `Bearer ${token}` };
  const ask = () => fetch(`${url}/api/shooting-sessions`, { headers });
  const answers = await Promise.all(Array.from({ length: 4 }, ask));
  for (const answer of answers) expect((await answer.json()).data).toHaveLength(60_001);
});

test('a head coach takes along what years have brought, of all kinds', async () => {
  const { token } = await keep(100_000, 'diary_entries', {});
  const [before, after] = places.split('type');
  const others = sql.raw(`id, ${before}${after!.slice(2)}, ${stamps}, data`);
  for (const type of ['shooting_session', 'plan_completion', 'athlete_availability']) {
    await sql`
      insert into records (type, ${others})
      select ${type}, ${others} from records
      where type = 'diary_entry' and owner_id = (
        select user_id from sessions order by created_at desc limit 1
      )`.execute(server.database);
  }
  const headers = { Authorization: `Bearer ${token}` };
  const answer = await fetch(`${url}/api/auth/export-data`, { headers });
  const data = await answer.json();
  expect(data.diary_entries).toHaveLength(100_001);
  expect(data.athlete_availabilities).toHaveLength(100_001);
});

test.each([
  ['was ever measured', 'fitness_metrics', { metric_type: 'hrv', measured_at: '2026-01-09T07:00' }],
  ['she ever shot', 'shooting_sessions', { session_date: '2026-01-09' }],
])(
  'an athlete is deleted with all that %s, and others are answered in between',
  async (_, list, fields) => {
    const { token, athlete } = await keep(50_000, list, fields);
    const changes = { athletes: [{ id: athlete.id, deleted: true }] };
    const answer = await beginSync(token, ['parts'], { changes });
    expect((await answer.json()).conflicts).toEqual([]);
    expect(await mostEndedAtOnce(athlete.id)).toBeLessThanOrEqual(500);
  },
);

test.each([
  ['DELETE', 'auth/account', { password: 'snow and wind', confirm_deletion: true }],
  ['POST', 'consent/withdraw', { consent_type: 'health_data', confirm_data_deletion: true }],
])(
  'what somebody measured for years is erased by %s /%s, and others are answered in between',
  async (method, path, body) => {
    const value = { metric_type: 'hrv', measured_at: '2026-01-09T07:00' };
    const { token, athlete } = await keep(20_000, 'fitness_metrics', value);
    await ask(token, 'PUT', `athletes/${athlete.id}/set-my-athlete`, {});
    // The small server would not know the password: tests hash it in less time.
    expect((await ask(token, method, path, body, server.url)).status).toBe(200);
    expect(await mostEndedAtOnce(athlete.id)).toBeLessThanOrEqual(2000);
    const left = server.database.selectFrom('records').where('athlete_id', '=', athlete.id);
    expect(await left.select('id').where('data', '!=', '{}').execute()).toEqual([]);
  },
);
