import { Readable } from 'node:stream';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { z } from 'zod';
import { isForbidden, type SyncConflict } from '@/shared/syncConflict';
import { requireSession, type Session, takesMuch } from '../accounts/sessions';
import { changePreferences, findUser, syncedProfile } from '../accounts/users';
import type { Database } from '../database/openDatabase';
import { wholeAnswerTurns } from '../http/accountTurns';
import { Refusal, type Texts } from '../http/refusal';
import type { Api } from '../http/validation';
import { type AnswerPart, piecesOf } from './answerPieces';
import { buryRest } from './buryYears';
import { changeAsUser } from './changeAsUser';
import { answerParts } from './changedRows';
import { ChangeCollector } from './collectChanges';
import { Push } from './push';
import { type KnownAccess, readAsUser, type Sight } from './readAsUser';
import { type ReadChanges, readChanges } from './readChanges';
import { kindOfType } from './recordKinds';
import type { StoredRecord } from './records';
import { findLoss, findStart } from './restarts';
import { notAllowed } from './rights';

const requestId = z.string().min(1).max(100);

const MAX_HELD = 1000;

const isObject = (value: unknown) => value !== null && typeof value === 'object';

const syncRequest = z.object({
  request_id: requestId,
  last_synced_at: z.iso.datetime().nullish().catch(null),
  /** What changed until then has come with earlier answers, or comes with their next parts. */
  received_until: z.iso.datetime().nullish().catch(null),
  /** The time of the last answer that the device took in. */
  answered_at: z.iso.datetime().nullish().catch(null),
  /** What that answer said of the server's latest start. */
  started_at: z.iso.datetime().nullish().catch(null),
  changes: z.custom<Record<string, unknown>>(isObject),
  /** What the device can read beyond the first form of an answer. */
  understands: z.array(z.string()).catch([]).default([]),
  /** With what an earlier answer said: the next part of that answer. */
  continues_after: z.string().max(300).nullish(),
  /** After a loss, the keys of records that the device has: the answer tells which of them the user doesn't see. */
  held: z.array(z.string()).max(MAX_HELD).default([]),
});

const decision = z.object({
  request_id: requestId,
  type: z.string(),
  id: z.string().min(1).max(100),
  resolution: z.enum(['keep_local', 'keep_server', 'keep_both', 'discard']),
  local_data: z.looseObject({}).nullish(),
});

const notPossible: Texts = {
  en: 'Your version can’t be kept.',
  cs: 'Vaši verzi nelze zachovat.',
  de: 'Ihre Version kann nicht behalten werden.',
  pl: 'Nie można zachować Twojej wersji.',
  fr: 'Votre version ne peut pas être conservée.',
};

interface Outcome {
  conflicts: SyncConflict[];
  shown: Iterable<string>;
  takenOver: ReadonlyMap<string, StoredRecord>;
  lastingAccess?: KnownAccess;
}

async function applyPush(
  database: Database,
  request: FastifyRequest,
  requestId: string,
  lastSyncedAt: string | null,
  { lists, profile }: ReadChanges,
): Promise<Outcome> {
  const hasRecords = [...lists.values()].some((items) => items.length > 0);
  const hasProfile = Object.keys(profile).length > 0;
  if (!hasRecords && !hasProfile) return { conflicts: [], shown: [], takenOver: new Map() };
  return changeAsUser(database, request, async (turn) => {
    const push = await Push.begin(turn, { requestId, lastSyncedAt, changes: lists });
    await push.applyChanges();
    const { userId } = turn.session;
    if (hasProfile && !push.touches.isApplied('profile', userId)) {
      await changePreferences(turn.transaction, userId, profile);
      push.touches.add('profile', userId);
    }
    await push.save();
    return push;
  });
}

/** Until the answer before it has left, or its caller. */
async function takeWholeTurn(userId: string, { raw }: FastifyReply): Promise<void> {
  const end = await wholeAnswerTurns.take(userId);
  if (raw.closed) end();
  else raw.once('close', end);
}

function* partsOf(lists: Iterable<AnswerPart>, rest: object): Generator<AnswerPart> {
  yield '{"server_changes":';
  yield* lists;
  yield `,${JSON.stringify(rest).slice(1)}`;
}

export function addSyncRoutes(api: Api, database: Database): void {
  const options = { ...takesMuch(database), config: { servesMovingCopies: true } };
  api.post('/sync', { ...options, schema: { body: syncRequest } }, async (request, reply) => {
    const session = await requireSession(database, request);
    const { request_id, last_synced_at, received_until, changes, understands } = request.body;
    const { answered_at, started_at, held } = request.body;
    const lost_since = answered_at && (await findLoss(database, answered_at, started_at));
    // Nothing is taken yet: the device has to send more, and parents first.
    if (lost_since) return { lost_since };
    const after = understands.includes('parts') ? (request.body.continues_after ?? '') : null;
    const cursor = last_synced_at ?? null;
    const pushed = readChanges(changes);
    const outcome = await applyPush(database, request, request_id, cursor, pushed);
    await buryRest(database, session, pushed.lists.get('athletes') ?? []);
    if (after === null) await takeWholeTurn(session.userId, reply);
    const briefly = understands.includes('brief_rows') ? outcome.takenOver : undefined;

    const read = async (sight: Sight) => {
      const user = await findUser(sight.transaction, session.userId);
      const since = received_until ?? cursor;
      const partBytes = understands.includes('small_parts') ? answerParts.smallBytes : undefined;
      const collector = new ChangeCollector(sight, since, user.my_athlete_id, after, partBytes);
      const lists = await collector.collect(outcome.shown, briefly, held);
      const { continuesAfter } = collector;
      const rest = {
        synced_at: sight.clock.time,
        started_at: await findStart(sight.transaction),
        conflicts: outcome.conflicts,
        profile: syncedProfile(user),
        consents: [...sight.access.consents],
        ...(continuesAfter && { continues_after: continuesAfter }),
      };
      return partsOf(lists, rest);
    };
    const answer = await readAsUser(database, session.userId, read, outcome.lastingAccess);
    return reply
      .type('application/json')
      .send(Readable.from(piecesOf(database, session.userId, answer)));
  });

  api.post(
    '/sync/resolve-conflict',
    { ...options, schema: { body: decision } },
    async (request, reply) => {
      const session = await requireSession(database, request);
      const { type, id, resolution } = request.body;
      // Whatever was decided: deletes that come now are meant.
      await database
        .deleteFrom('kept_records')
        .where('device_id', '=', session.deviceId)
        .where('id', '=', id)
        .where('type', '=', type)
        .execute();
      if (resolution === 'keep_local' || resolution === 'keep_both') {
        await keepLocal(database, request, session, request.body);
      }
      return reply.status(204).send();
    },
  );
}

async function keepLocal(
  database: Database,
  request: FastifyRequest,
  session: Session,
  { request_id, type, id, resolution, local_data }: z.output<typeof decision>,
): Promise<void> {
  const kind = kindOfType.get(type);
  if (!kind) throw new Refusal(409, notPossible);
  const { lists } = readChanges(local_data ? { [kind.list]: [{ ...local_data, id }] } : {});
  await changeAsUser(database, request, async (turn) => {
    const decided = { requestId: request_id, lastSyncedAt: null, changes: lists };
    const push = await Push.begin(turn, decided, [id]);
    const reason = await push.overrule(kind, id, resolution === 'keep_both');
    // Thrown here, so that nothing of it stays.
    if (reason) {
      throw isForbidden(reason) ? new Refusal(403, notAllowed) : new Refusal(409, notPossible);
    }
    await push.save();
  });
  await buryRest(database, session, lists.get('athletes') ?? []);
}
