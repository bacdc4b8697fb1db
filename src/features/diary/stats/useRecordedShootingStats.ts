import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import { isRefusal } from '@/server/apiError';
import type { RecordedShootingStats } from '@/server/endpoints/diaryStatisticsCalls';
import { useServerReport } from '@/ui/hooks/useServerReport';

const MOST_HELD = 24;

/** The last answers by athlete and days, the latest at the end. */
const held = new Map<string, RecordedShootingStats>();

// Nobody who signs in next may see them.
useStore.subscribe(({ isAuthenticated }) => {
  if (!isAuthenticated) held.clear();
});

function hold(key: string, stats: RecordedShootingStats): void {
  held.delete(key);
  const [oldest] = held.keys();
  if (held.size >= MOST_HELD && oldest !== undefined) held.delete(oldest);
  held.set(key, stats);
}

function forgetAthlete(athleteId: string): void {
  for (const key of held.keys()) if (key.startsWith(`${athleteId}|`)) held.delete(key);
}

const isUsable = (stats: RecordedShootingStats | null | undefined) =>
  typeof stats?.total_shots === 'number' && typeof stats.total_sessions === 'number';

/**
 * What an athlete shot with the recorder from the first to the last day. What was seen of these days
 * before shows until the server answers, and is `stale` when it doesn't.
 */
export function useRecordedShootingStats(
  athleteId: string | null | undefined,
  startDate: string,
  endDate: string,
) {
  const id = athleteId || '';
  const key = [id, startDate, endDate].join('|');
  const { data, error, isLoading } = useServerReport({
    key,
    isWanted: id !== '',
    ask: async () => {
      const answer = await apiClient.getDiaryShootingStats(id, startDate, endDate);
      if (!isUsable(answer?.data)) throw new Error('The server sent no totals');
      return answer;
    },
    onAnswer: (stats) => stats && hold(key, stats),
    onFailure: (error) => {
      if (isRefusal(error)) forgetAthlete(id);
    },
  });
  const stats = data ?? held.get(key) ?? null;
  return { stats, loading: isLoading, stale: Boolean(error && stats) };
}
