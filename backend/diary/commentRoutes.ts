import { z } from 'zod';
import { MAX_COMMENT_LENGTH } from '@/features/diary/model/diaryComment';
import { requireSession } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import { type Api, otherwise, tooLong } from '../http/validation';
import type { SendMail } from '../mail/sendMail';
import { changeAsUser } from '../sync/changeAsUser';
import { readAsUser } from '../sync/readAsUser';
import { forgetNotice, noticesOf, sendNotices } from './commentMails';
import { deleteComment, findEntry, postComment, readComments } from './comments';

const params = z.object({ id: z.string().min(1).max(100) });
/** Counted as the app's text field does it, where zod takes an emoji for one character. */
const isShort = (text: string) => text.length <= MAX_COMMENT_LENGTH;
const body = z.object({
  /** Of one that a server has lost, see `findLoss`: when it was written. */
  created_at: z.iso.datetime().optional(),
  body: z
    .string()
    .trim()
    .min(1)
    .refine(isShort, otherwise(tooLong(MAX_COMMENT_LENGTH))),
});

export function addDiaryComments(api: Api, database: Database, sendMail: SendMail): void {
  api.get('/diary-entries/:id/comments', { schema: { params } }, async (request) => {
    const { userId } = await requireSession(database, request);
    const { id } = request.params;
    const comments = await readAsUser(database, userId, async ({ transaction, access }) => {
      await findEntry(transaction, access, id);
      return readComments(transaction, id);
    });
    return { data: comments };
  });

  api.post('/diary-entries/:id/comments', { schema: { params, body } }, async (request) => {
    const { comment, notices } = await changeAsUser(database, request, async (turn) => {
      const posted = await postComment(turn, request.params.id, request.body);
      return { comment: posted.comment, notices: await noticesOf(turn, posted) };
    });
    sendNotices(database, sendMail, notices);
    return { data: comment };
  });

  api.post('/diary-entries/:id/comments/read', { schema: { params } }, async (request, reply) => {
    const { userId } = await requireSession(database, request);
    await forgetNotice(database, userId, request.params.id);
    return reply.status(204).send();
  });

  api.delete('/diary-comments/:id', { schema: { params } }, async (request, reply) => {
    await changeAsUser(database, request, (turn) => deleteComment(turn, request.params.id));
    return reply.status(204).send();
  });
}
