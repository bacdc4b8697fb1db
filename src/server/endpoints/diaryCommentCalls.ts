import type { DiaryComment } from '@/features/diary/model/diaryComment';
import type { ApiRequests, RequestOptions } from '../apiRequests';
import { orGone } from './orGone';
import { path } from './path';

export const diaryCommentCalls = (api: ApiRequests) => ({
  getDiaryEntryComments: (entryId: string) =>
    api.get<{ data?: DiaryComment[] | null }>(path`/diary-entries/${entryId}/comments`),
  createDiaryEntryComment: (entryId: string, body: string, options?: RequestOptions) =>
    api.post<{ data: DiaryComment }>(path`/diary-entries/${entryId}/comments`, { body }, options),
  deleteDiaryEntryComment: (commentId: string, options?: RequestOptions) =>
    orGone(api.delete(path`/diary-comments/${commentId}`, undefined, options)),
  markDiaryEntryCommentsRead: (entryId: string) =>
    api.post(path`/diary-entries/${entryId}/comments/read`, {}),
  getUnreadDiaryComments: () => api.get('/diary-comments/unread'),
});
