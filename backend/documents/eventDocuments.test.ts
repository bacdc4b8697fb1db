/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { signInTwo } from '../testing/signIn';

const database = freshDatabase('SQLite');
const newRow = <Fields extends object>(fields: Fields) => ({ id: randomUUID(), ...fields });
let server: Server;

beforeAll(async () => {
  server = await database.startServer();
});

type Users = Awaited<ReturnType<typeof signInTwo>>;

async function get({ token }: Pick<Users['phone'], 'token'>, path: string, language = 'en') {
  const headers = { Authorization: `Bearer ${token}`, 'Accept-Language': language };
  const answer = await fetch(`${server.url}/api${path}`, { headers });
  const content = new Uint8Array(await answer.arrayBuffer());
  return { status: answer.status, type: answer.headers.get('Content-Type'), content };
}

const textOf = ({ content }: { content: Uint8Array }) =>
  new TextDecoder('utf-8', { ignoreBOM: true }).decode(content);

test('a calendar takes the events as whole days, and changes them by their ids', async () => {
  const { phone, laptop } = await signInTwo(server);
  const camp = newRow({
    name: 'Soustředění; Ramsau, část 1',
    event_date: '2026-02-27',
    end_date: '2026-02-28',
    notes: `Lyže\nPuška ${'ě'.repeat(80)}`,
  });
  await phone.sync({ events: [camp, newRow({ name: 'Undated' })] });
  const answer = await get(phone, '/events/ics');
  expect(answer.type).toContain('text/calendar');
  const text = textOf(answer);
  for (const line of text.split('\r\n')) expect(Buffer.byteLength(line)).toBeLessThanOrEqual(75);
  const lines = text.replaceAll('\r\n ', '').split('\r\n');
  expect(lines.filter((line) => line === 'BEGIN:VEVENT')).toHaveLength(1);
  expect(lines).toEqual(
    expect.arrayContaining([
      `UID:${camp.id}`,
      'DTSTART;VALUE=DATE:20260227',
      'DTEND;VALUE=DATE:20260301',
      'SUMMARY:Soustředění\\; Ramsau\\, část 1',
      `DESCRIPTION:Lyže\\nPuška ${'ě'.repeat(80)}`,
    ]),
  );
  // Others get their own events, or an empty calendar.
  expect(textOf(await get(laptop, '/events/ics'))).toMatch(/^BEGIN:VCALENDAR\r\n.*END:VCALENDAR/s);
  expect((await get({ token: 'none' }, '/events/ics')).status).toBe(401);
});

test('a spreadsheet shows the events and runs nothing', async () => {
  const { phone } = await signInTwo(server);
  const name = '=HYPERLINK("https://example.org","Sprint")';
  await phone.sync({
    events: [newRow({ name, event_date: '2026-01-10', event_type: 'competition', notes: '-3 °C' })],
  });
  expect(textOf(await get(phone, '/events/export-csv'))).toBe(
    '\uFEFFEvent,From,To,Type,Location,Notes\r\n' +
      `"'=HYPERLINK(""https://example.org"",""Sprint"")",2026-01-10,2026-01-10,Competition,,'-3 °C\r\n`,
  );
  expect(textOf(await get(phone, '/events/export-csv', 'cs'))).toContain('Akce;Od;Do;Typ;');
});
