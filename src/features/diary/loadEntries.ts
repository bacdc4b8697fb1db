import { rowsBy } from '@/data/rows';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import { isApiError } from '@/server/apiError';
import { syncManager } from '@/server/syncManager';
import { logger } from '@/shared/logger';
import type { DiaryEntry } from './model/diaryEntry';
import { searchDiaryEntriesLocally } from './model/searchEntries';
import { receiveEntries } from './receiveEntries';

/** The latest load of each diary. */
const latest = new Map<string, object>();

interface Days {
  /** Both included. */
  start_date?: string;
  end_date?: string;
}

/**
 * Brings what is new in an athlete's diary, or in some days of it; the store follows. Fails with the
 * server's refusal, and the device has what it had.
 */
export async function loadEntries(athleteId: string, days: Days = {}): Promise<void> {
  // Nobody else can have written about an athlete whom the server doesn't know yet.
  if (await isUnsent(athleteId)) return;
  const changed_since = await storage.getLastSync();
  const load = {};
  const key = [athleteId, days.start_date, days.end_date].join();
  latest.set(key, load);
  const answered = await receiveEntries(
    async () => {
      const wanted = { athlete_id: athleteId, ...days, changed_since };
      return (await apiClient.getDiaryEntries(wanted)).data ?? [];
    },
    () => latest.get(key) === load,
  );
  logger.info('[Diary] Loaded entries:', answered?.length);
}

const isUnsent = async (athleteId: string) =>
  (await storage.getPendingChanges()).some(
    ({ type, id, action }) => type === 'athlete' && id === athleteId && action === 'create',
  );

/** One entry as the server has it now. With unsent edits it stays as it is. */
export async function refreshEntry(entryId: string): Promise<void> {
  try {
    await receiveEntries(async () => {
      const { data } = await apiClient.getDiaryEntry(entryId);
      return data ? [data] : [];
    });
  } catch (failure) {
    // Deleted elsewhere, or not for this user any more: only a synchronisation takes it from the device.
    if (!isApiError(failure) || failure.status !== 404) throw failure;
    if (!(await syncManager.forceSync()).success) throw failure;
  }
}

export interface FoundEntries {
  entries: readonly DiaryEntry[];
  /** The server was not asked, or said nothing. */
  areLocal: boolean;
}

/** Nobody waits longer than this for a server that says nothing. */
const SEARCH_MS = 5000;

/** Whatever is found is on the device then, and can be opened. Never fails. */
export async function searchEntries(
  athleteId: string,
  text: string,
  entriesHere: () => readonly DiaryEntry[],
): Promise<FoundEntries> {
  if (useStore.getState().isOnline) {
    try {
      const options = { onlyAttemptMs: SEARCH_MS };
      const found = await receiveEntries(
        async () => (await apiClient.searchDiaryEntries(athleteId, text, options)).data ?? [],
      );
      const { diaryEntries } = useStore.getState();
      const entries = (found ?? []).flatMap(({ id }) => rowsBy(diaryEntries, 'id', id));
      return { entries, areLocal: false };
    } catch (error) {
      logger.error('[DiarySearchBar] Search failed, falling back to local entries:', error);
    }
  }
  return { entries: searchDiaryEntriesLocally(entriesHere(), text), areLocal: true };
}
