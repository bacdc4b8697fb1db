import { Readable } from 'node:stream';
import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { newestMatches } from '@/features/diary/model/searchEntries';
import { drawsDocument } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import { notFound, Refusal, requestLanguage } from '../http/refusal';
import { todayOf } from '../http/todayOf';
import type { Api } from '../http/validation';
import { changeAsUser } from '../sync/changeAsUser';
import { readAsCaller } from '../sync/readAsCaller';
import type { Sight } from '../sync/readAsUser';
import { notAllowed } from '../sync/rights';
import { deleteEntries } from './deleteEntries';
import { diaryHeadings, diaryRows } from './diaryCsv';
import { pagesOfEntries, readEntriesById, readEntry } from './readEntries';
import { readWithNights } from './readWithNights';
import { readRosterFeed } from './rosterFeed';
import { saveEntry, sentChanges, sentEntry } from './saveEntry';

const day = z.iso.date().optional();
const name = z.string().max(100).optional();
const id = z.string().min(1).max(100);

const filters = z.object({
  athlete_id: name,
  start_date: day,
  end_date: day,
  entry_type: name,
  activity_type: name,
  changed_since: z.iso.datetime().optional(),
});

const search = z.object({ athlete_id: id, query: z.string().max(1000) });
const feed = z.object({
  month: z
    .string()
    .regex(/^\d{4}-(0[1-9]|1[0-2])$/)
    .optional(),
  athlete_id: id.optional(),
});
const ofEntry = { schema: { params: z.object({ id }) } };
/** As many as a request has room for. */
const selection = z.object({ ids: z.array(id) });
const exported = z.object({ athlete_id: id, ids: z.array(id).optional() });

export function addDiary(api: Api, database: Database): void {
  api.get('/diary-entries', { schema: { querystring: filters } }, async (request, reply) => {
    const { athlete_id, start_date: from, end_date: to, changed_since } = request.query;
    const pages = await readAsCaller(database, request, async (sight) => {
      if (athlete_id) requireAthlete(sight, athlete_id);
      const wanted = { athleteIds: athlete_id ? [athlete_id] : undefined, from, to };
      return pagesOfEntries(sight, wanted, changed_since);
    });
    async function* texts() {
      let comma = '';
      yield '{"data":[';
      for await (const entries of entriesOf(database, request, pages)) {
        const wanted = entries.filter((entry) => isWanted(entry, request.query));
        if (wanted.length === 0) continue;
        yield comma + JSON.stringify(wanted).slice(1, -1);
        comma = ',';
      }
      yield ']}';
    }
    return reply.type('application/json').send(Readable.from(texts()));
  });

  api.get('/diary-entries/roster-feed', { schema: { querystring: feed } }, async (request) => {
    const { month, athlete_id: athleteId } = request.query;
    const today = todayOf(request);
    const wanted = { month: month ?? today.slice(0, 7), athleteId };
    return {
      data: await readAsCaller(database, request, (sight) => readRosterFeed(sight, wanted, today)),
    };
  });

  api.get('/diary-entries/search', { schema: { querystring: search } }, async (request) => {
    const { athlete_id, query } = request.query;
    const pages = await readAsCaller(database, request, (sight) => {
      requireAthlete(sight, athlete_id);
      return pagesOfEntries(sight, { athleteIds: [athlete_id] });
    });
    let data: DiaryEntry[] = [];
    for await (const entries of entriesOf(database, request, pages)) {
      data = newestMatches([...data, ...entries], query);
    }
    return { data };
  });

  api.get('/diary-entries/:id', ofEntry, async (request) => {
    const entry = await readAsCaller(database, request, (sight) =>
      readEntry(sight, request.params.id),
    );
    if (!entry) throw new Refusal(404, notFound);
    return { data: entry };
  });

  api.post('/diary-entries', { schema: { body: sentEntry } }, async (request) => ({
    data: await changeAsUser(database, request, (turn) => saveEntry(turn, request.body, true)),
  }));

  api.put('/diary-entries/:id', { schema: { body: sentChanges } }, async (request) => {
    const { id } = request.params as { id: string };
    const changes = { ...request.body, id };
    return {
      data: await changeAsUser(database, request, (turn) => saveEntry(turn, changes, false)),
    };
  });

  api.delete('/diary-entries/:id', ofEntry, async (request, reply) => {
    const { id } = request.params;
    const { missing, hidden, forbidden } = await changeAsUser(database, request, (turn) =>
      deleteEntries(turn, [id]),
    );
    if (missing.length + hidden.length > 0) throw new Refusal(404, notFound);
    if (forbidden.length > 0) throw new Refusal(403, notAllowed);
    return reply.status(204).send();
  });

  api.delete('/diary-entries/bulk', { schema: { body: selection } }, async (request) => {
    const { deleted, missing } = await changeAsUser(database, request, (turn) =>
      deleteEntries(turn, request.body.ids),
    );
    const ids = [...deleted, ...missing];
    return { data: { deleted_ids: ids, deleted_count: ids.length } };
  });

  const csv = { schema: { body: exported }, ...drawsDocument(database) };
  api.post('/diary-entries/export', csv, async (request, reply) => {
    const { athlete_id, ids } = request.body;
    const pages = await readAsCaller(database, request, (sight) => {
      requireAthlete(sight, athlete_id);
      return pagesOfEntries(sight, { athleteIds: [athlete_id] });
    });
    const language = requestLanguage(request);
    const chosen = ids?.length ? new Set(ids) : null;
    const wanted = pages.map((page) => page.filter((each) => !chosen || chosen.has(each)));
    const file = { filename: `diary_${todayOf(request)}.csv`, mime_type: 'text/csv' };
    const piece = (text: string) => JSON.stringify(text).slice(1, -1);
    async function* texts() {
      yield `{"data":${JSON.stringify(file).slice(0, -1)},"content":"`;
      yield piece(diaryHeadings(language));
      for await (const entries of entriesOf(database, request, wanted, readWithNights)) {
        yield piece(diaryRows(entries, language));
      }
      yield '"}}';
    }
    return reply.type('application/json').send(Readable.from(texts()));
  });
}

/** Others are served between the pages, and of years none but one lies in memory. */
async function* entriesOf(
  database: Database,
  request: FastifyRequest,
  pages: readonly string[][],
  read = readEntriesById,
): AsyncGenerator<DiaryEntry[]> {
  for (const ids of pages) {
    if (ids.length === 0) continue;
    yield await readAsCaller(database, request, (sight) => read(sight, ids));
  }
}

function requireAthlete({ access }: Sight, id: string): void {
  if (!access.level('athlete', id)) throw new Refusal(404, notFound);
}

function isWanted(
  entry: DiaryEntry,
  { entry_type, activity_type }: z.output<typeof filters>,
): boolean {
  return (
    (!entry_type || entry.entry_type === entry_type) &&
    (!activity_type || hasActivity(entry, activity_type))
  );
}

/** What the entry itself says counts only when it has no activities. */
function hasActivity({ activity_type, activities }: DiaryEntry, type: string): boolean {
  return activities?.length
    ? activities.some((activity) => activity.activity_type === type)
    : activity_type === type;
}
