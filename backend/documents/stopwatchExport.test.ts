/** @jest-environment node */
import { strFromU8, unzipSync } from 'fflate';
import type { StopwatchExport } from '@/features/tools/stopwatch/model/stopwatchExport';
import { createAccount } from '../accounts/users';
import { freshDatabase } from '../testing/freshDatabase';
import { readPdf } from '../testing/readPdf';
import { password, signIn } from '../testing/signIn';

const { startServer } = freshDatabase('SQLite');

const laps = [
  { lap_number: 1, lap_time_ms: 43_000, total_time_ms: 43_000, note: '=HYPERLINK("x")' },
  {
    lap_number: 2,
    lap_time_ms: 3_640_120,
    total_time_ms: 3_683_120,
    note: 'Žluťoučký <kůň>\u0007',
  },
];
const session: Omit<StopwatchExport, 'format'> = {
  laps,
  elapsed_ms: 3_700_400,
  best_lap_ms: 43_000,
  worst_lap_ms: 3_640_120,
  average_lap_ms: 1_841_560,
};

test('laps come as a table, a spreadsheet and a report, in the language of the account', async () => {
  const server = await startServer();
  const account = { email: 'jana@example.org', name: 'Jana', password };
  const preferences = { email_verified: true, language: 'de' } as const;
  await createAccount(server.database, { ...account, preferences });
  const { token } = await signIn(server, account);
  const send = (body: object, authorization = `Bearer ${token}`) =>
    fetch(`${server.url}/api/stopwatch/export`, {
      method: 'POST',
      headers: { Authorization: authorization, 'Content-Type': 'application/json' },
      body: JSON.stringify(body),
    });
  const read = async (format: StopwatchExport['format']) =>
    new Uint8Array(await (await send({ ...session, format })).arrayBuffer());

  expect(new TextDecoder().decode(await read('csv')).split('\r\n')).toEqual([
    '#;Runde (s);Gesamt (s);Notiz',
    `1;43;43;"'=HYPERLINK(""x"")"`,
    '2;3640,12;3683,12;Žluťoučký <kůň>\u0007',
    '',
    'Gesamt;3700,4',
    'Beste;43',
    'Schlechteste;3640,12',
    'Schnitt;1841,56',
    '',
  ]);

  const files = unzipSync(await read('xlsx'));
  const sheet = strFromU8(files['xl/worksheets/sheet1.xml']!);
  const texts = strFromU8(files['xl/sharedStrings.xml']!);
  expect(texts).toContain('Žluťoučký &lt;kůň&gt;<');
  expect(sheet).not.toContain('<f>');
  const numbers = [...sheet.matchAll(/<c r="B\d+"[^>]*><v>([\d.]+)<\/v>/g)].map(([, days]) =>
    Math.round(Number(days) * 86_400_000),
  );
  expect(numbers.slice(-6)).toEqual([43_000, 3_640_120, 3_700_400, 43_000, 3_640_120, 1_841_560]);

  const [page] = readPdf(await read('pdf'));
  for (const text of ['Zeitnahme', 'Gesamt 1:01:40,4', '1:00:40,1', 'Žluťoučký <kůň>']) {
    expect(page).toContain(text);
  }

  expect((await send({ ...session, format: 'csv' }, '')).status).toBe(401);
  expect((await send({ ...session, laps: [], format: 'csv' })).status).toBe(422);
});
