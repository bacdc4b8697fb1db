import type { ActivityType } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry, EntryType } from '@/features/diary/model/diaryEntry';
import type { ApiRequests, RequestOptions } from '../apiRequests';
import { orGone } from './orGone';
import { path } from './path';
import { withQuery } from './withQuery';

interface DiaryEntryFilters {
  athlete_id?: string;
  /** Calendar days, both included. */
  start_date?: string;
  end_date?: string;
  entry_type?: EntryType;
  activity_type?: ActivityType;
  /** The cursor of a synchronisation: what it has brought is left out. */
  changed_since?: string | null;
}

/** Activities that are left out stay as they are; `deleted` takes one away. */
type SentEntry = Omit<Partial<DiaryEntry>, 'activities'> & { activities?: readonly object[] };

/** Entries come with their activities. */
export const diaryCalls = (api: ApiRequests) => ({
  getDiaryEntries: ({
    athlete_id,
    start_date,
    end_date,
    entry_type,
    activity_type,
    changed_since,
  }: DiaryEntryFilters = {}) => {
    const query = { athlete_id, start_date, end_date, entry_type, activity_type, changed_since };
    return api.get<{ data: DiaryEntry[] }>(withQuery('/diary-entries', query));
  },
  getDiaryEntry: (entryId: string) =>
    api.get<{ data: DiaryEntry }>(path`/diary-entries/${entryId}`),
  searchDiaryEntries: (athlete_id: string, query: string, options?: RequestOptions) =>
    api.get<{ data?: DiaryEntry[] | null }>(
      `/diary-entries/search?${new URLSearchParams({ athlete_id, query })}`,
      options,
    ),
  createDiaryEntry: (entry: SentEntry, options?: RequestOptions) =>
    api.post<{ data: DiaryEntry | null }>('/diary-entries', entry, options),
  updateDiaryEntry: (entryId: string, changes: SentEntry, options?: RequestOptions) =>
    api.put<{ data: DiaryEntry | null }>(path`/diary-entries/${entryId}`, changes, options),
  deleteDiaryEntry: (entryId: string, options?: RequestOptions) =>
    orGone(api.delete(path`/diary-entries/${entryId}`, undefined, options)),
  bulkDeleteDiaryEntries: (ids: readonly string[], options?: RequestOptions) =>
    api.delete<{ data?: { deleted_ids?: string[]; deleted_count?: number } | null }>(
      '/diary-entries/bulk',
      { ids },
      options,
    ),
  /** All entries of the athlete, or the given ones. */
  exportDiaryEntries: (athlete_id: string, ids?: readonly string[]) =>
    api.post<{ data: { filename: string; mime_type: string; content: string } }>(
      '/diary-entries/export',
      { athlete_id, ids: ids?.length ? ids : undefined },
      { exportMode: true },
    ),
  linkShootingSessionToDiary: (entryId: string, sessionId: string) =>
    api.post(path`/diary-entries/${entryId}/shooting-sessions/${sessionId}`, {}),
  unlinkShootingSessionFromDiary: (entryId: string, sessionId: string) =>
    api.delete(path`/diary-entries/${entryId}/shooting-sessions/${sessionId}`),
});
