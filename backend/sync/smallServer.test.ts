/** @jest-environment node */
import { spawn } from 'node:child_process';
import { randomUUID } from 'node:crypto';
import { once } from 'node:events';
import { sql } from 'kysely';
import { freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { createUser, signIn } from '../testing/signIn';

const database = freshDatabase('SQLite');

const places = 'type, scope, owner_id, athlete_id, parent_id, second_parent_id, lookup, day';
const stamps = 'revision, added_at, changed_at, device_id, others_revision, deleted_at, person_id';

/** A user with so many diary entries of this length, and a token. */
async function keepEntries(count: number, length: number): Promise<string> {
  const { database: tables } = server;
  const phone = await signIn(server, await createUser(server, 'Jana'));
  const athlete = newRow();
  const entry = newRow({ athlete_id: athlete.id, content: 'x'.repeat(length) });
  await phone.sync({ athletes: [athlete], diary_entries: [entry] });
  const columns = sql.raw(`${places}, ${stamps}, data`);
  await sql`
    insert into records (id, ${columns})
    with recursive numbers (n) as (select 1 union all select n + 1 from numbers where n < ${count})
    select id || n, ${columns} from records, numbers where id = ${entry.id}`.execute(tables);
  return phone.token;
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
}, 60_000);

afterAll(async () => {
  if (program.exitCode !== null || program.signalCode !== null) return;
  program.kill('SIGTERM');
  await once(program, 'exit');
});

const beginSync = (token: string, understands: string[]) =>
  fetch(`${url}/api/sync`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' },
    body: JSON.stringify({ request_id: randomUUID(), changes: {}, understands }),
  });

test('a whole camp synchronises at once, each on a slow network', async () => {
  const tokens: string[] = [];
  for (let count = 0; count < 7; count++) tokens.push(await keepEntries(110, 90_000));
  const asked = tokens.flatMap((token) => [token, token, token, token]);
  // Nobody reads on before all have their answer begun.
  const answers = await Promise.all(asked.map((token) => beginSync(token, ['parts'])));
  const texts = await Promise.all(answers.map((answer) => answer.text()));
  expect(texts.filter((text) => !JSON.parse(text).continues_after)).toEqual([]);
}, 60_000);

test('so does somebody who sees a hundred thousand records', async () => {
  const token = await keepEntries(100_000, 10);
  const part = await beginSync(token, ['parts']);
  expect(await part.json()).toMatchObject({ continues_after: expect.any(String) });
  const whole = await beginSync(token, []);
  expect((await whole.json()).server_changes.diary_entries).toHaveLength(100_001);
}, 60_000);
