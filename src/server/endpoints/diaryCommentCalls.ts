import type { ApiRequests } from '../apiRequests';
import { path } from './path';

export interface DiaryComment {
  id: string;
  user_id: string;
  author_name?: string | null;
  created_at?: string;
  body: string;
}

export const diaryCommentCalls = (api: ApiRequests) => ({
  getDiaryEntryComments: (entryId: string) =>
    api.get<{ data?: DiaryComment[] | null }>(path`/diary-entries/${entryId}/comments`),
  createDiaryEntryComment: (entryId: string, body: string) =>
    api.post<{ data: DiaryComment }>(path`/diary-entries/${entryId}/comments`, { body }),
  deleteDiaryEntryComment: (commentId: string) => api.delete(path`/diary-comments/${commentId}`),
  markDiaryEntryCommentsRead: (entryId: string) =>
    api.post(path`/diary-entries/${entryId}/comments/read`, {}),
  getUnreadDiaryComments: () => api.get('/diary-comments/unread'),
});
