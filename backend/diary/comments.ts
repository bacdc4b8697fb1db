import { randomUUID } from 'node:crypto';
import type { Transaction } from 'kysely';
import { canDeleteComment, type DiaryComment } from '@/features/diary/model/diaryComment';
import type { Tables } from '../database/tables';
import { notFound, Refusal } from '../http/refusal';
import { repeatedMs } from '../http/repeatedRequests';
import { tooManyKept } from '../http/validation';
import type { Access } from '../sync/access';
import type { Turn } from '../sync/changeAsUser';
import { ChangeSet } from '../sync/changeSet';
import { loadAccess } from '../sync/loadAccess';
import { findLoss } from '../sync/restarts';
import { notAllowed } from '../sync/rights';

type Entry = Pick<Tables['records'], 'id' | 'type' | 'scope' | 'owner_id' | 'athlete_id' | 'day'>;

/** Whoever sees the entry sees its comments; nobody else hears that there is one. */
export async function findEntry(
  transaction: Transaction<Tables>,
  access: Access,
  id: string,
): Promise<Entry> {
  const entry = await transaction
    .selectFrom('records')
    .select(['id', 'type', 'scope', 'owner_id', 'athlete_id', 'day'])
    .where('type', '=', 'diary_entry')
    .where('id', '=', id)
    .where('deleted_at', 'is', null)
    .executeTakeFirst();
  if (!entry || !access.sees(entry)) throw new Refusal(404, notFound);
  return entry;
}

function selectComments(transaction: Transaction<Tables>) {
  return transaction
    .selectFrom('diary_comments as comment')
    .leftJoin('users as author', 'author.id', 'comment.author_id')
    .select([
      'comment.id',
      'comment.author_id as user_id',
      'author.name as author_name',
      'comment.created_at',
      'comment.body',
    ]);
}

/** The oldest first. */
export function readComments(
  transaction: Transaction<Tables>,
  entryId: string,
): Promise<DiaryComment[]> {
  return selectComments(transaction)
    .where('comment.entry_id', '=', entryId)
    .orderBy('comment.created_at')
    .execute();
}

/** Of an entry. Each new one is held against them, and whoever opens the entry reads them all. */
export const commentLimit = { most: 500 };

export interface PostedComment {
  comment: DiaryComment;
  entry: Entry;
  /** False for one that the author has sent before: its answer was lost, or the server lost it. */
  isNew: boolean;
}

export async function postComment(
  { transaction, clock, session }: Turn,
  entryId: string,
  { body, created_at }: { body: string; created_at?: string },
): Promise<PostedComment> {
  const access = await loadAccess(transaction, session.userId);
  const entry = await findEntry(transaction, access, entryId);
  const present = await readComments(transaction, entryId);
  const isSame = (other: DiaryComment) => other.user_id === session.userId && other.body === body;
  const known = created_at && present.find((one) => isSame(one) && one.created_at === created_at);
  if (known) return { comment: known, entry, isNew: false };
  const isLost = Boolean(created_at && (await findLoss(transaction, created_at)));
  const last = present.at(-1);
  const isRepeated =
    !isLost &&
    last &&
    isSame(last) &&
    Date.parse(last.created_at!) > Date.parse(clock.time) - repeatedMs;
  if (isRepeated) return { comment: last, entry, isNew: false };
  if (present.length >= commentLimit.most) throw new Refusal(422, tooManyKept);
  const id = randomUUID();
  await transaction
    .insertInto('diary_comments')
    .values({
      id,
      entry_id: entryId,
      author_id: session.userId,
      created_at: isLost ? created_at! : clock.time,
      body,
    })
    .execute();
  await keepAnswered(new ChangeSet(transaction, clock, ''), entryId);
  const comment = selectComments(transaction).where('comment.id', '=', id);
  return { comment: await comment.executeTakeFirstOrThrow(), entry, isNew: !isLost };
}

/** Like one that somebody has written in, it stays whatever becomes of the log that made it. */
async function keepAnswered(records: ChangeSet, entryId: string): Promise<void> {
  await records.load([entryId]);
  const entry = records.find('diary_entry', entryId)!;
  if (!entry.data.is_made_by_log) return;
  records.put({ ...entry, data: { ...entry.data, is_made_by_log: null } });
  await records.save();
}

export async function deleteComment({ transaction, session }: Turn, id: string): Promise<void> {
  const comment = await transaction
    .selectFrom('diary_comments')
    .select(['entry_id', 'author_id as user_id'])
    .where('id', '=', id)
    .executeTakeFirst();
  if (!comment) throw new Refusal(404, notFound);
  const access = await loadAccess(transaction, session.userId);
  const entry = await findEntry(transaction, access, comment.entry_id);
  if (!canDeleteComment(comment, entry.owner_id, session.userId)) {
    throw new Refusal(403, notAllowed);
  }
  await transaction.deleteFrom('diary_comments').where('id', '=', id).execute();
}
