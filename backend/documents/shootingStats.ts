import { randomBytes } from 'node:crypto';
import { z } from 'zod';
import type { Athlete } from '@/features/athletes/model/athlete';
import type { Event } from '@/features/events/model/event';
import { inOrderShot } from '@/features/shooting/model/sessionOrder';
import { drawsDocument, requireSession } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import { notFound, Refusal, requestLanguage, type Texts } from '../http/refusal';
import { storedFile, storedLength } from '../http/storedFile';
import { todayOf } from '../http/todayOf';
import type { Api } from '../http/validation';
import { readAsUser, type Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import type { SessionWithShots } from './readEventDay';
import { shootingStatsPdf } from './shootingStatsPdf';

/** For this long the address of a document opens it. */
const keptMs = 10 * 60 * 1000;

const unknownAthlete: Texts = {
  en: 'The server doesn’t know this athlete yet, or you can’t see them.',
  cs: 'Server tohoto sportovce ještě nezná, nebo ho nevidíte.',
  de: 'Der Server kennt diesen Athleten noch nicht, oder Sie können ihn nicht sehen.',
  pl: 'Serwer jeszcze nie zna tego zawodnika lub nie masz do niego dostępu.',
  fr: 'Le serveur ne connaît pas encore cet athlète, ou vous n’y avez pas accès.',
};

const id = z.string().min(1).max(100);
const figure = z.number().min(0);
const accuracy = figure.optional();

const statsExport = z.object({
  athleteId: id,
  athleteName: z.string().max(300),
  period: z.string().max(100),
  stats: z.object({
    overallAccuracy: figure,
    totalSessions: figure,
    totalShots: figure,
    totalHits: figure,
    proneAccuracy: accuracy,
    standingAccuracy: accuracy,
    trainingAccuracy: accuracy,
    zeroingAccuracy: accuracy,
    raceAccuracy: accuracy,
    shotPositionStats: z
      .array(z.object({ position: figure, total: figure, hits: figure, accuracy: figure }))
      .max(100)
      .optional(),
  }),
  sessionIds: z.array(id),
});

export function addShootingStatsPdf(api: Api, database: Database): void {
  const options = { schema: { body: statsExport }, ...drawsDocument(database) };
  api.post('/shooting-stats/export-pdf', options, async (request) => {
    const { userId } = await requireSession(database, request);
    const figures = request.body;
    const shown = await readAsUser(database, userId, (sight) =>
      readSessions(sight, figures.athleteId, figures.sessionIds),
    );
    const today = todayOf(request);
    const pdf = await shootingStatsPdf({ figures, today, ...shown }, requestLanguage(request));
    const name = await keepDocument(database, userId, pdf);
    const url = `${request.protocol}://${request.host}/api/shooting-stats/documents/${name}`;
    return { data: { url } };
  });

  /** Without a token: whoever has the address was given it. */
  api.get('/shooting-stats/documents/:name', async (request, reply) => {
    const { name } = request.params as { name: string };
    const document = await database
      .selectFrom('exported_documents')
      .select(storedLength)
      .where('name', '=', name)
      .where('expires_at', '>', new Date().toISOString())
      .executeTakeFirst();
    if (!document) throw new Refusal(404, notFound);
    const stored = { table: 'exported_documents', name, ...document } as const;
    return reply.type('application/pdf').send(storedFile(database, request, stored));
  });
}

/** The athlete's own among them, newest first, with their events. */
async function readSessions(sight: Sight, athleteId: string, sessionIds: readonly string[]) {
  const [athlete] = await readRecords<Athlete>(sight, { type: 'athlete', ids: [athleteId] });
  if (!athlete) throw new Refusal(403, unknownAthlete);
  const ids = new Set(sessionIds);
  const found = await readRecords<SessionWithShots>(sight, { type: 'shooting_session', ids });
  const sessions = found.filter(({ athlete_id }) => athlete_id === athleteId);
  sessions.sort((one, other) => inOrderShot(other, one));
  const eventIds = new Set(sessions.flatMap(({ event_id }) => event_id ?? []));
  const events = await readRecords<Event>(sight, { type: 'event', ids: eventIds });
  return { sessions, events: new Map(events.map((event) => [event.id, event])) };
}

/** Gives the name that its address ends with, which nobody can guess. */
async function keepDocument(database: Database, user_id: string, pdf: Buffer): Promise<string> {
  const now = Date.now();
  await database
    .deleteFrom('exported_documents')
    .where('expires_at', '<=', new Date(now).toISOString())
    .execute();
  const name = randomBytes(24).toString('base64url');
  const expires_at = new Date(now + keptMs).toISOString();
  const contents = pdf.toString('base64');
  await database
    .insertInto('exported_documents')
    .values({ name, user_id, expires_at, contents })
    .execute();
  return name;
}
