import type { Transaction } from 'kysely';
import { z } from 'zod';
import { OBJECTION_TYPES, RESTRICTABLE_PURPOSES } from '@/features/account/model/consents';
import { requireSession } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import type { Api } from '../http/validation';
import { rootScope } from '../sync/access';
import { ownedBy } from '../sync/accessQueries';
import { changeAsUser, type Turn } from '../sync/changeAsUser';
import { formerProfiles, ownProfiles } from '../sync/ownProfiles';
import { noteViewers } from '../sync/readAsUser';

const reason = z.string().max(2000).optional();
/** All that is to rest from now on. To end every restriction is a request of its own. */
const restriction = z.object({ purposes: z.array(z.enum(RESTRICTABLE_PURPOSES)).min(1), reason });
const types = z.array(z.enum(OBJECTION_TYPES));
const objection = z.object({ types, reason });
const endedObjection = z.object({ types });

type Kind = 'restriction' | 'objection';

/**
 * What users forbid to do with their data without deleting them. Who may see what hangs on it from the
 * next request on; see `loadAccess`.
 */
export function addLimits(api: Api, database: Database): void {
  api.get('/consent/restriction', async (request) => {
    const { userId } = await requireSession(database, request);
    return restrictionStatus(database, userId);
  });

  api.post('/consent/restriction', { schema: { body: restriction } }, async (request) => {
    const { purposes, reason } = request.body;
    return changeAsUser(database, request, async (turn) => {
      const { transaction, session } = turn;
      const { userId } = session;
      const ended = RESTRICTABLE_PURPOSES.filter((purpose) => !purposes.includes(purpose));
      await endLimits(transaction, userId, 'restriction', ended);
      await addLimitRows(turn, 'restriction', purposes, reason);
      return restrictionStatus(transaction, userId);
    });
  });

  api.delete('/consent/restriction', (request) =>
    changeAsUser(database, request, async ({ transaction, session: { userId } }) => {
      await endLimits(transaction, userId, 'restriction', RESTRICTABLE_PURPOSES);
      return restrictionStatus(transaction, userId);
    }),
  );

  api.get('/consent/objection', async (request) => {
    const { userId } = await requireSession(database, request);
    return objectionStatus(database, userId);
  });

  api.post('/consent/objection', { schema: { body: objection } }, async (request) => {
    const { types, reason } = request.body;
    return changeAsUser(database, request, async (turn) => {
      await addLimitRows(turn, 'objection', types, reason);
      return objectionStatus(turn.transaction, turn.session.userId);
    });
  });

  api.delete('/consent/objection', { schema: { body: endedObjection } }, (request) =>
    changeAsUser(database, request, async ({ transaction, session: { userId } }) => {
      await endLimits(transaction, userId, 'objection', request.body.types);
      return objectionStatus(transaction, userId);
    }),
  );
}

function limitsOf(database: Database, userId: string, kind: Kind) {
  return database
    .selectFrom('processing_limits')
    .select(['purpose', 'reason', 'since'])
    .where('user_id', '=', userId)
    .where('kind', '=', kind)
    .orderBy('since', 'desc')
    .execute();
}

async function restrictionStatus(database: Database, userId: string) {
  const limits = await limitsOf(database, userId, 'restriction');
  const restricted_purposes = RESTRICTABLE_PURPOSES.filter((purpose) =>
    limits.some((limit) => limit.purpose === purpose),
  );
  return { is_restricted: limits.length > 0, restricted_purposes };
}

async function objectionStatus(database: Database, userId: string) {
  const limits = await limitsOf(database, userId, 'objection');
  const since = (type: string) => limits.find(({ purpose }) => purpose === type)?.since ?? null;
  return {
    objections: Object.fromEntries(OBJECTION_TYPES.map((type) => [type, since(type)])),
    objection_reason: limits.find(({ reason }) => reason)?.reason ?? null,
  };
}

/** One that holds already keeps its time, and its reason unless there is a new one. */
async function addLimitRows(
  turn: Turn,
  kind: Kind,
  purposes: readonly string[],
  reason: string | undefined,
): Promise<void> {
  if (purposes.length === 0) return;
  const { transaction, clock, session } = turn;
  const user_id = session.userId;
  await transaction
    .insertInto('processing_limits')
    .values(
      [...new Set(purposes)].map((purpose) => ({
        user_id,
        kind,
        purpose,
        reason: reason ?? null,
        since: clock.time,
      })),
    )
    .onConflict((conflict) => {
      const known = conflict.columns(['user_id', 'kind', 'purpose']);
      return reason ? known.doUpdateSet({ reason }) : known.doNothing();
    })
    .execute();
  const items = await ownedBy(transaction, user_id);
  const profiles = await ownProfiles(transaction, user_id)
    .union(formerProfiles(transaction, user_id))
    .execute();
  await noteViewers(turn, [
    ...items.map(({ type, id }) => rootScope(type, id)),
    ...profiles.map(({ id }) => rootScope('athlete', id)),
  ]);
}

async function endLimits(
  transaction: Transaction<Tables>,
  userId: string,
  kind: Kind,
  purposes: readonly string[],
): Promise<void> {
  if (purposes.length === 0) return;
  await transaction
    .deleteFrom('processing_limits')
    .where('user_id', '=', userId)
    .where('kind', '=', kind)
    .where('purpose', 'in', purposes)
    .execute();
}
