import type { DiaryComment } from '@/features/diary/model/diaryComment';
import type { ApiRequests } from '../apiRequests';
import { orGone } from './orGone';
import { path } from './path';

export const diaryCommentCalls = (api: ApiRequests) => ({
  getDiaryEntryComments: (entryId: string) =>
    api.get<{ data?: DiaryComment[] | null }>(path`/diary-entries/${entryId}/comments`),
  createDiaryEntryComment: (entryId: string, body: string) =>
    api.post<{ data: DiaryComment }>(path`/diary-entries/${entryId}/comments`, { body }),
  deleteDiaryEntryComment: (commentId: string) =>
    orGone(api.delete(path`/diary-comments/${commentId}`)),
  markDiaryEntryCommentsRead: (entryId: string) =>
    api.post(path`/diary-entries/${entryId}/comments/read`, {}),
  getUnreadDiaryComments: () => api.get('/diary-comments/unread'),
});
