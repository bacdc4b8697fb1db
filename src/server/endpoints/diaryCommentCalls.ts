import type { DiaryComment } from '@/features/diary/model/diaryComment';
import type { ApiRequests, RequestOptions } from '../apiRequests';
import { keeping } from './keeping';
import { orGone } from './orGone';
import { path } from './path';

export const diaryCommentCalls = (api: ApiRequests) => ({
  getDiaryEntryComments: (entryId: string) =>
    api.get<{ data?: DiaryComment[] | null }>(path`/diary-entries/${entryId}/comments`),
  createDiaryEntryComment: (entryId: string, body: string, options?: RequestOptions) =>
    keeping(
      api.post<{ data: DiaryComment }>(path`/diary-entries/${entryId}/comments`, { body }, options),
      ({ data: { id, created_at } }) => ({
        subject: `comment ${id}`,
        method: 'POST',
        path: path`/diary-entries/${entryId}/comments`,
        body: { id, body, created_at },
        sentAt: created_at,
      }),
    ),
  deleteDiaryEntryComment: (commentId: string, options?: RequestOptions) =>
    keeping(orGone(api.delete(path`/diary-comments/${commentId}`, undefined, options)), {
      subject: `comment ${commentId}`,
      method: 'DELETE',
      path: path`/diary-comments/${commentId}`,
    }),
  markDiaryEntryCommentsRead: (entryId: string) =>
    api.post(path`/diary-entries/${entryId}/comments/read`, {}),
  getUnreadDiaryComments: () => api.get('/diary-comments/unread'),
});
