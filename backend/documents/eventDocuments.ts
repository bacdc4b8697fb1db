import type { FastifyReply } from 'fastify';
import { z } from 'zod';
import type { Event } from '@/features/events/model/event';
import { drawsDocument } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import { Refusal, requestLanguage, type Texts } from '../http/refusal';
import type { Api } from '../http/validation';
import { readAsCaller } from '../sync/readAsCaller';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { eventsCalendar } from './eventsCalendar';
import { eventsCsv } from './eventsCsv';
import { readEventDay } from './readEventDay';
import { shootingPdf } from './shootingPdf';
import { startListPdf } from './startListPdf';

const noShootings: Texts = {
  en: 'There are no shootings in this event.',
  cs: 'V této akci nejsou žádné střelby.',
  de: 'Bei diesem Termin wurde noch nicht geschossen.',
  pl: 'W tym wydarzeniu nie ma żadnych strzelań.',
  fr: 'Il n’y a aucun tir dans cet événement.',
};

const noEntries: Texts = {
  en: 'There are no athletes in this event.',
  cs: 'V této akci nejsou žádní sportovci.',
  de: 'Bei diesem Termin sind keine Athleten eingetragen.',
  pl: 'W tym wydarzeniu nie ma zawodników.',
  fr: 'Il n’y a aucun athlète dans cet événement.',
};

const id = z.string().min(1).max(100);
const ofEvent = { schema: { params: z.object({ id }) } };
const ofEntry = { schema: { params: z.object({ id, entryId: id }) } };

/** A file holds what the caller's devices would show, and nothing else. */
export function addEventDocuments(api: Api, database: Database): void {
  const drawn = drawsDocument(database);
  api.get('/events/:id/shooting-pdf', { ...ofEvent, ...drawn }, async (request, reply) => {
    const day = await readAsCaller(database, request, (sight) =>
      readEventDay(sight, request.params.id, 'sessions'),
    );
    if (day.sessions.length === 0) throw new Refusal(404, noShootings);
    return sendPdf(reply, await shootingPdf(day, requestLanguage(request)));
  });

  api.get(
    '/events/:id/athletes/:entryId/shooting-pdf',
    { ...ofEntry, ...drawn },
    async (request, reply) => {
      const { id, entryId } = request.params;
      const day = await readAsCaller(database, request, (sight) =>
        readEventDay(sight, id, 'sessions'),
      );
      const entry = day.entries.find((each) => each.id === entryId);
      const sessions = day.sessions.filter(({ athlete_id }) => athlete_id === entry?.athlete_id);
      if (sessions.length === 0) throw new Refusal(404, noShootings);
      return sendPdf(reply, await shootingPdf({ ...day, sessions }, requestLanguage(request)));
    },
  );

  api.get('/events/:id/start-list-pdf', { ...ofEvent, ...drawn }, async (request, reply) => {
    const day = await readAsCaller(database, request, (sight) =>
      readEventDay(sight, request.params.id, 'entries'),
    );
    if (day.entries.length === 0) throw new Refusal(404, noEntries);
    return sendPdf(reply, await startListPdf(day, requestLanguage(request)));
  });

  api.get('/events/ics', async (request, reply) => {
    const calendar = eventsCalendar(
      await readAsCaller(database, request, readEvents),
      requestLanguage(request),
    );
    return reply.type('text/calendar; charset=utf-8').send(calendar);
  });

  api.get('/events/export-csv', async (request, reply) => {
    const csv = eventsCsv(
      await readAsCaller(database, request, readEvents),
      requestLanguage(request),
    );
    return reply.type('text/csv; charset=utf-8').send(csv);
  });
}

async function readEvents(sight: Sight): Promise<Event[]> {
  const ids = sight.access.idsInSight('event');
  const events = await readRecords<Event>(sight, { type: 'event', ids });
  return events.sort((one, other) =>
    String(one.event_date).localeCompare(String(other.event_date)),
  );
}

const sendPdf = (reply: FastifyReply, pdf: Buffer) => reply.type('application/pdf').send(pdf);
