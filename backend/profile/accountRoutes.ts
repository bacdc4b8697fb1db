import { Readable } from 'node:stream';
import { z } from 'zod';
import { requirePassword } from '../accounts/requirePassword';
import { drawsDocument, requireSession } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import { allowRepeated, hashRequest, noteAnswered } from '../http/repeatedRequests';
import type { Api } from '../http/validation';
import { piecesOf } from '../sync/answerPieces';
import { changeEarly } from '../sync/changeAsUser';
import { readAsUser } from '../sync/readAsUser';
import { deleteAccount, eraseYearsOfAccount } from './deleteAccount';
import { exportData } from './exportData';
import { previewDeletion, readHeirs } from './readHeirs';

const id = z.string().min(1).max(100);

const deletion = z.object({
  password: z.string().min(1).max(1000),
  confirm_deletion: z.literal(true),
  ownership_transfers: z
    .array(z.object({ athlete_id: id, new_owner_id: id }))
    .max(10_000)
    .default([]),
});

/** How users take their data along, and leave. */
export function addAccount(api: Api, database: Database): void {
  api.get('/auth/export-data', drawsDocument(database), async (request, reply) => {
    const { userId } = await requireSession(database, request);
    const parts = await readAsUser(database, userId, exportData);
    // People read it, and find their names.
    const pieces = piecesOf(database, userId, parts, Buffer.from);
    return reply.type('application/json').send(Readable.from(pieces));
  });

  api.get('/auth/account/deletion-preview', async (request) => {
    const { userId } = await requireSession(database, request);
    return previewDeletion(await readHeirs(database, userId));
  });

  api.delete('/auth/account', { schema: { body: deletion } }, async (request) => {
    const { password, ownership_transfers } = request.body;
    // The token is stored nowhere, and goes with the account.
    const hash = hashRequest(request, request.headers.authorization ?? '');
    await allowRepeated(database, hash, async () => {
      const { userId } = await requireSession(database, request);
      await requirePassword(database, userId, password);
      await eraseYearsOfAccount(database, userId, ownership_transfers);
      await changeEarly(database, request, async (turn) => {
        await deleteAccount(turn, ownership_transfers);
        await noteAnswered(turn.transaction, hash);
      });
    });
    return {};
  });
}
