/** @jest-environment node */
import ICAL from 'ical.js';
import type { Server } from '../createServer';
import { readStartListPdf } from '../startlists/readStartListPdf';
import { freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { readPdf } from '../testing/readPdf';
import { shareItem } from '../testing/sharing';
import { signInTwo } from '../testing/signIn';
import { storeUnchecked } from '../testing/storeUnchecked';

const database = freshDatabase('SQLite');
let server: Server;

beforeAll(async () => {
  server = await database.startServer();
});

type Users = Awaited<ReturnType<typeof signInTwo>>;

async function get({ token }: Users['phone'], path: string, language = 'en') {
  const headers = { Authorization: `Bearer ${token}`, 'Accept-Language': language };
  const answer = await fetch(`${server.url}/api${path}`, { headers });
  const content = new Uint8Array(await answer.arrayBuffer());
  return { status: answer.status, type: answer.headers.get('Content-Type'), content };
}

const textOf = ({ content }: { content: Uint8Array }) =>
  new TextDecoder('utf-8', { ignoreBOM: true }).decode(content);

/** An event with two athletes, each with a shooting; the second user sees one of the two. */
async function holdEvent() {
  const users = await signInTwo(server);
  const event = newRow({
    name: 'Závody Jabłonec',
    event_date: '2026-01-10',
    end_date: '2026-01-11',
    event_type: 'competition',
  });
  const eva = newRow({ firstname: 'Eva', lastname: 'Němcová' });
  const jan = newRow({ firstname: 'Paweł', lastname: 'Żółć' });
  const entries = [eva, jan].map(({ id }, index) =>
    newRow({
      event_id: event.id,
      athlete_id: id,
      bib_number: String(12 - index),
      start_time: `10:0${index}`,
    }),
  );
  const shots = [50, 52, 54, 90, 130].map((position_x, index) =>
    newRow({ target_number: 1, shot_number: index + 1, position_x, position_y: 50 }),
  );
  const sessions = [eva, jan].map(({ id }) =>
    newRow({
      event_id: event.id,
      athlete_id: id,
      type: 'race',
      stance: 'prone',
      session_date: '2026-01-10',
      session_time: '10:12',
      wind: -3,
      shots,
      dry_fire_results: [{ target_number: 2, hits: [true, true, true, true, false] }],
    }),
  );
  await users.phone.sync({
    events: [event],
    athletes: [eva, jan],
    event_athletes: entries,
    shooting_sessions: sessions,
  });
  await shareItem(server, 'athlete', eva.id, users.other);
  return { ...users, event, entries };
}

test('the PDFs hold what their reader sees, with all letters', async () => {
  const { phone, laptop, event, entries } = await holdEvent();
  const all = await get(phone, `/events/${event.id}/shooting-pdf`, 'cs');
  expect(all).toMatchObject({ status: 200, type: 'application/pdf' });
  const text = readPdf(all.content).join(' ');
  const names = ['Závody Jabłonec', '12 · Eva Němcová', '11 · Paweł Żółć'];
  for (const part of [...names, '7/10 · 70 %', 'Terč 2', 'Vítr zleva, síla 3']) {
    expect(text).toContain(part);
  }

  const entry = `/events/${event.id}/athletes/${entries[1]!.id}/shooting-pdf`;
  const ofOne = readPdf((await get(phone, entry)).content).join(' ');
  expect(ofOne).toContain('Paweł Żółć');
  expect(ofOne).not.toContain('Němcová');

  const list = await get(phone, `/events/${event.id}/start-list-pdf`, 'pl');
  const words = readPdf(list.content).join(' ');
  expect(words).toMatch(/Lista startowa.*12.*Eva Němcová.*10:00.*11.*Paweł Żółć.*10:01/);
  // Another coach imports it.
  expect(await readStartListPdf(list.content, 2026)).toMatchObject({
    rows: [
      { bib: '12', name: 'Eva Němcová', start_time: '10:00:00' },
      { bib: '11', name: 'Paweł Żółć', start_time: '10:01:00' },
    ],
  });

  // Through one of the athletes only.
  for (const document of ['shooting-pdf', 'start-list-pdf']) {
    const seen = readPdf((await get(laptop, `/events/${event.id}/${document}`)).content).join(' ');
    expect(seen).toContain('Němcová');
    expect(seen).not.toContain('Żółć');
  }
  expect((await get(laptop, entry)).status).toBe(404);
});

test('a start list over midnight goes on after it', async () => {
  const { phone, event, entries } = await holdEvent();
  const starts = ['00:00:30', '23:59:30'];
  await phone.sync({
    event_athletes: entries.map((entry, index) => ({ ...entry, start_time: starts[index] })),
  });
  const list = await get(phone, `/events/${event.id}/start-list-pdf`);
  expect(readPdf(list.content).join(' ')).toMatch(/23:59:30.*00:00:30/);
});

test('a name that ends in the middle of an emoji keeps no document from its reader', async () => {
  const { phone, event } = await holdEvent();
  await phone.sync({ events: [{ ...event, name: 'Sprint 🎯'.slice(0, -1) }] });
  expect((await get(phone, `/events/${event.id}/start-list-pdf`)).status).toBe(200);
});

test('what isn’t there, or not for the caller, is refused in the caller’s language', async () => {
  const { phone, entries } = await holdEvent();
  const empty = newRow({ name: 'Camp' });
  await phone.sync({ events: [empty] });
  const { laptop: stranger } = await signInTwo(server);
  for (const [user, path, message] of [
    [phone, `/events/${empty.id}/shooting-pdf`, /nicht geschossen/],
    [phone, `/events/${empty.id}/athletes/${entries[0]!.id}/shooting-pdf`, /nicht geschossen/],
    [phone, `/events/${empty.id}/start-list-pdf`, /keine Athleten/],
    [stranger, `/events/${empty.id}/start-list-pdf`, /nicht sehen/],
  ] as const) {
    const answer = await get(user, path, 'de');
    expect(answer.status).toBe(404);
    expect(JSON.parse(textOf(answer)).message).toMatch(message);
  }
  expect((await get({ ...phone, token: 'none' }, '/events/ics')).status).toBe(401);
});

test('a calendar takes the events as whole days, and changes them by their ids', async () => {
  const { phone, laptop } = await signInTwo(server);
  const camp = newRow({
    name: 'Soustředění; Ramsau, část 1',
    event_date: '2026-02-27',
    end_date: '2026-02-28',
    notes: `Lyže\nPuška ${'ě'.repeat(80)}`,
  });
  const undated = newRow({ name: 'Undated' });
  await phone.sync({ events: [camp, undated] });
  await storeUnchecked(server, undated);
  const answer = await get(phone, '/events/ics');
  const text = textOf(answer);
  expect(answer.type).toContain('text/calendar');
  for (const line of text.split('\r\n')) expect(Buffer.byteLength(line)).toBeLessThanOrEqual(75);
  const entries = new ICAL.Component(ICAL.parse(text)).getAllSubcomponents('vevent');
  expect(entries).toHaveLength(1);
  const event = new ICAL.Event(entries[0]!);
  expect(event).toMatchObject({ uid: camp.id, summary: camp.name, description: camp.notes });
  expect(event.startDate.isDate).toBe(true);
  expect(`${event.startDate} ${event.endDate}`).toBe('2026-02-27 2026-03-01');

  const nothing = textOf(await get(laptop, '/events/ics'));
  expect(new ICAL.Component(ICAL.parse(nothing)).getAllSubcomponents()).toEqual([]);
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
