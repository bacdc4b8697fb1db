import type { Database } from '../database/openDatabase';
import { inTransaction } from '../database/transaction';
import type { Api } from '../http/validation';
import { deleteSessions, endSessions, requireSession } from './sessions';

/** Where the user is signed in. */
export function addDevices(api: Api, database: Database): void {
  api.get('/auth/devices', async (request) => {
    const { userId, deviceId } = await requireSession(database, request);
    const sessions = await database
      .selectFrom('sessions')
      .select(['device_id as id', 'device_name as name', 'platform', 'last_used_at'])
      .where('user_id', '=', userId)
      .where('revoked_at', 'is', null)
      .orderBy('last_used_at', 'desc')
      .execute();
    return { data: sessions.map((each) => ({ ...each, is_current: each.id === deviceId })) };
  });

  api.delete('/auth/devices/others', async (request) => {
    const { userId, tokenHash } = await requireSession(database, request);
    await inTransaction(database, async (transaction) => {
      await deleteSessions(transaction, 'SIGNED_OUT', ({ and, eb }) =>
        and([eb('user_id', '=', userId), eb('token_hash', '!=', tokenHash)]),
      );
      await endSessions(transaction, userId, tokenHash);
    });
    return {};
  });

  api.delete<{ Params: { id: string } }>('/auth/devices/:id', async (request) => {
    const { userId } = await requireSession(database, request);
    await inTransaction(database, (transaction) =>
      deleteSessions(transaction, 'SIGNED_OUT', ({ and, eb }) =>
        and([eb('user_id', '=', userId), eb('device_id', '=', request.params.id)]),
      ),
    );
    return {};
  });
}
