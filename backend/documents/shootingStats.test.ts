/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { readPdf } from '../testing/readPdf';
import { shareItem } from '../testing/sharing';
import { signInTwo } from '../testing/signIn';

const database = freshDatabase('SQLite');
let server: Server;

beforeAll(async () => {
  server = await database.startServer();
});

type Device = Awaited<ReturnType<typeof signInTwo>>['phone'];

async function exportStats({ token }: Device, body: object, language = 'en') {
  const answer = await fetch(`${server.url}/api/shooting-stats/export-pdf`, {
    method: 'POST',
    headers: {
      Authorization: `Bearer ${token}`,
      'Content-Type': 'application/json',
      'Accept-Language': language,
    },
    body: JSON.stringify(body),
  });
  return { status: answer.status, body: await answer.json() };
}

async function textAt(url: string): Promise<string> {
  const answer = await fetch(url);
  expect(answer.headers.get('Content-Type')).toBe('application/pdf');
  return readPdf(new Uint8Array(await answer.arrayBuffer())).join(' ');
}

/** An athlete with a race and a training; the second user sees the athlete. */
async function trainSquad() {
  const users = await signInTwo(server);
  const athlete = { id: randomUUID(), firstname: 'Paweł', lastname: 'Żółć' };
  const other = { id: randomUUID(), firstname: 'Eva', lastname: 'Němcová' };
  const event = { id: randomUUID(), name: 'Závody Jabłonec', event_date: '2026-01-10' };
  const foreignEvent = { id: randomUUID(), name: 'Tajný kemp', event_date: '2026-01-12' };
  const session = (athlete_id: string, type: string, session_date: string, event_id?: string) => ({
    id: randomUUID(),
    athlete_id,
    type,
    session_date,
    event_id,
  });
  const board = [{ target_number: 1, hits: [true, true, true, true, false] }];
  const sessions = [
    { ...session(athlete.id, 'race', '2026-01-10', event.id), dry_fire_results: board },
    session(athlete.id, 'training', '2026-01-11'),
    session(other.id, 'zeroing', '2026-01-12', foreignEvent.id),
  ];
  await users.phone.sync({
    events: [event, foreignEvent],
    athletes: [athlete, other],
    shooting_sessions: sessions,
  });
  await shareItem(server, 'athlete', athlete.id, users.other);
  const figures = {
    athleteId: athlete.id,
    athleteName: 'Paweł Žluťoučký Żółć',
    period: '6months',
    stats: {
      overallAccuracy: 200 / 3,
      totalSessions: 2,
      totalShots: 30,
      totalHits: 20,
      proneAccuracy: 87.5,
      standingAccuracy: 0,
      shotPositionStats: [{ position: 1, total: 6, hits: 3, accuracy: 50 }],
    },
    sessionIds: [...sessions.map(({ id }) => id), randomUUID()],
  };
  return { ...users, athlete, figures };
}

test('the document shows the sender’s figures and the sessions in sight, with all letters', async () => {
  const { phone, laptop, figures } = await trainSquad();
  const { status, body } = await exportStats(phone, figures, 'cs');
  expect(status).toBe(200);
  expect(body.data.url).toContain(`${server.url}/api/`);
  const text = await textAt(body.data.url);
  expect(text).toMatch(/Paweł Žluťoučký Żółć.*66,7 %.*30.*20.*87,5 %/);
  expect(text).toMatch(/11\. 1\. 2026.*10\. 1\. 2026.*4\/5 · 80 %.*Závody Jabłonec/);
  expect(text).not.toContain('Tajný');

  const ofViewer = await exportStats(laptop, figures);
  expect(await textAt(ofViewer.body.data.url)).toMatch(/66\.7%.*Race/);
});

test('the latest of several bouts within a minute comes first', async () => {
  const { phone, athlete, figures } = await trainSquad();
  const bouts = [
    ['race', '10:00:20'],
    ['zeroing', '10:00:10'],
    ['training', '10:00:40'],
  ].map(([type, second], index) => ({
    ...{ id: `${index} ${randomUUID()}`, athlete_id: athlete.id, type },
    ...{ session_date: '2026-01-10', session_time: '11:00' },
    created_at: `2026-01-10T${second}.000Z`,
  }));
  await phone.sync({ shooting_sessions: bouts });
  const sessionIds = bouts.map(({ id }) => id);
  const { body } = await exportStats(phone, { ...figures, sessionIds });
  const list = (await textAt(body.data.url)).split('Sessions').at(-1);
  expect(list).toMatch(/Training.*Race.*Zeroing/);
});

test('few figures and no sessions are enough', async () => {
  const { phone, figures } = await trainSquad();
  // Of ticked boards nobody knows which shot was which.
  const shotPositionStats = [{ position: 1, total: 0, hits: 0, accuracy: 0 }];
  const stats = {
    ...{ overallAccuracy: 0, totalSessions: 0.5, totalShots: 0, totalHits: 0 },
    shotPositionStats,
  };
  const { body } = await exportStats(phone, { ...figures, stats, period: 'all', sessionIds: [] });
  const text = await textAt(body.data.url);
  expect(text).toMatch(/All.*0%.*0\.5.*-/);
  expect(text).not.toContain('1st');
});

test('only who sees the athlete gets a document', async () => {
  const { figures } = await trainSquad();
  const { laptop: stranger } = await signInTwo(server);
  const refused = await exportStats(stranger, figures, 'de');
  expect(refused).toMatchObject({
    status: 403,
    body: { message: expect.stringContaining('Athleten') },
  });
  expect((await exportStats({ ...stranger, token: 'none' }, figures)).status).toBe(401);
  expect((await exportStats(stranger, { ...figures, stats: {} })).status).toBe(422);
});

test('after ten minutes the address leads nowhere, and the next export drops the document', async () => {
  const { phone, figures } = await trainSquad();
  const { body } = await exportStats(phone, figures);
  const name = body.data.url.split('/').at(-1);
  const kept = () =>
    server.database.selectFrom('exported_documents').selectAll().where('name', '=', name).execute();
  const [document] = await kept();
  const minutes = (Date.parse(document!.expires_at) - Date.now()) / 60_000;
  expect(minutes).toBeGreaterThan(9);
  expect(minutes).toBeLessThanOrEqual(10);

  const expires_at = new Date().toISOString();
  await server.database
    .updateTable('exported_documents')
    .set({ expires_at })
    .where('name', '=', name)
    .execute();
  expect((await fetch(body.data.url)).status).toBe(404);
  await exportStats(phone, figures);
  expect(await kept()).toEqual([]);
});
