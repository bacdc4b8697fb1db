import { logger } from '@/shared/logger';
import { preferencesOf, wantsNews } from '../accounts/users';
import type { Database } from '../database/openDatabase';
import { formatDay } from '../documents/documentDays';
import { commentMail } from '../mail/commentMail';
import { mailedName } from '../mail/mailedText';
import type { Mail, SendMail } from '../mail/sendMail';
import type { Turn } from '../sync/changeAsUser';
import { loadAccess } from '../sync/loadAccess';
import type { PostedComment } from './comments';

interface Notice {
  userId: string;
  entryId: string;
  mail: Mail;
}

/**
 * Mails for the athlete, for whoever made the entry and for all who have commented on it, as far as they still see it
 * and want to know.
 * Nobody gets a second one before they have read the comments.
 */
export async function noticesOf(
  { transaction, session }: Turn,
  { comment, entry, isNew }: PostedComment,
): Promise<Notice[]> {
  if (!isNew) return [];
  const { id: entryId, owner_id, day, athlete_id } = entry;
  const told = transaction
    .selectFrom('diary_comment_notices')
    .select('user_id')
    .where('entry_id', '=', entryId);
  const commenters = transaction
    .selectFrom('diary_comments')
    .select('author_id')
    .where('entry_id', '=', entryId);
  // A coach has made many entries in her diary, of which she hears nothing otherwise.
  const athlete = transaction
    .selectFrom('connections')
    .select('user_id')
    .where('athlete_id', '=', athlete_id!)
    .where('status', '=', 'accepted');
  const readers = await transaction
    .selectFrom('users')
    .selectAll()
    .where(({ or, eb }) =>
      or([
        eb('id', '=', owner_id),
        eb('id', 'in', commenters),
        eb('id', 'in', athlete),
        eb('my_athlete_id', '=', athlete_id),
      ]),
    )
    .where('id', '!=', session.userId)
    .where('id', 'not in', told)
    .execute();
  const notices: Notice[] = [];
  for (const reader of readers) {
    if (!wantsNews(reader, 'diary_comments')) continue;
    if (!(await loadAccess(transaction, reader.id)).sees(entry)) continue;
    const { language = 'en' } = preferencesOf(reader);
    const { subject, text } = commentMail[language];
    const author = mailedName(comment.author_name ?? '');
    const content = { name: reader.name, author, day: formatDay(day, language, 'long') };
    const mail = { to: reader.email, subject, text: text(content) };
    notices.push({ userId: reader.id, entryId, mail });
    await transaction
      .insertInto('diary_comment_notices')
      .values({ user_id: reader.id, entry_id: entryId })
      .execute();
  }
  return notices;
}

/** Nobody waits for them. After one that could not be sent, the next comment tries again. */
export function sendNotices(
  database: Database,
  sendMail: SendMail,
  notices: readonly Notice[],
): void {
  for (const { userId, entryId, mail } of notices) {
    sendMail(mail)
      .catch(async (failure) => {
        logger.error('[Mail] No notice of a comment sent:', failure);
        await forgetNotice(database, userId, entryId);
      })
      .catch((failure) => logger.error('[Mail] A notice could not be taken back:', failure));
  }
}

export async function forgetNotice(
  database: Database,
  userId: string,
  entryId: string,
): Promise<void> {
  await database
    .deleteFrom('diary_comment_notices')
    .where('user_id', '=', userId)
    .where('entry_id', '=', entryId)
    .execute();
}
