/** Of one diary entry. The server keeps them, and no device does. */
export interface DiaryComment {
  id: string;
  user_id: string;
  /** Missing once the author has no account any more. */
  author_name?: string | null;
  created_at?: string;
  body: string;
}

/** Characters as a text field counts them. */
export const MAX_COMMENT_LENGTH = 2000;

/** Its author, and whoever made the entry. */
export function canDeleteComment(
  comment: Pick<DiaryComment, 'user_id'>,
  entryUserId: string | null | undefined,
  userId: string | null | undefined,
): boolean {
  if (userId == null) return false;
  return [comment.user_id, entryUserId].some((id) => id != null && String(id) === String(userId));
}
