import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { whyFailed } from '@/server/whyFailed';
import { useServerReport } from '@/ui/hooks/useServerReport';
import { useToday } from '@/ui/hooks/useToday';

interface Request<Data> {
  /** What the report depends on, besides day and language: another key asks anew. */
  key?: string;
  ask: () => Promise<Data | null | undefined>;
  /** Of a failure: "[SomeScreen] Failed to load something:". */
  logText: string;
}

export interface Report<Data> {
  /** The latest that arrived, also after a failure. */
  data: Data | null;
  /** Until the first load has ended. */
  isLoading: boolean;
  problem: { isOffline: boolean; text: string } | null;
  refreshing: boolean;
  onRefresh: () => void;
  retry: () => void;
}

/**
 * A report that only the server can give, and that is never kept on the device. The last one stays in
 * sight until another that the user waits for has arrived or failed.
 */
export function useReport<Data>({ key = '', ask, logText }: Request<Data>): Report<Data> {
  const { t, i18n } = useTranslation();
  const isOnline = useStore((state) => state.isOnline);
  const today = useToday();
  const [timesRepeated, setTimesRepeated] = useState(0);
  const [latest, setLatest] = useState<Data | null>(null);
  const { data, error, isLoading } = useServerReport<Data>({
    key: [key, today, i18n.language, timesRepeated].join(),
    isWanted: isOnline,
    isLasting: true,
    ask: async () => ({ data: (await ask()) ?? null }),
    onAnswer: setLatest,
    logText,
  });
  const [hasLoaded, setHasLoaded] = useState(false);
  const [refreshing, setRefreshing] = useState(false);
  if (!isLoading && !hasLoaded) setHasLoaded(true);
  if (!isLoading && refreshing) setRefreshing(false);

  const retry = () => setTimesRepeated(timesRepeated + 1);
  const text = isOnline
    ? whyFailed(error, 'common.loadFailed')
    : t('sync.offlineFeatureUnavailable');
  const hasFailed = !isOnline || (isLoading ? hasLoaded && !latest : !data);
  return {
    data: latest,
    isLoading: !hasLoaded,
    problem: hasFailed ? { isOffline: !isOnline, text } : null,
    refreshing,
    onRefresh: () => {
      setRefreshing(true);
      retry();
    },
    retry,
  };
}
