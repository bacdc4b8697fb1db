import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { isApiError, isRefusal } from '@/server/apiError';
import { whyFailed } from '@/server/whyFailed';
import { logger } from '@/shared/logger';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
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
 * A report that only the server can give, and that is never kept on the device. Of several loads the
 * latest counts.
 */
export function useReport<Data>({ key = '', ask, logText }: Request<Data>): Report<Data> {
  const { t, i18n } = useTranslation();
  const isOnline = useStore((state) => state.isOnline);
  const today = useToday();
  const [data, setData] = useState<Data | null>(null);
  const [isLoading, setIsLoading] = useState(true);
  const [refreshing, setRefreshing] = useState(false);
  const [failure, setFailure] = useState<'offline' | { text: string } | null>(null);
  const latest = useRef(0);
  const changedBySyncAt = useSeenState((state) => state.changedBySyncAt);
  const heardOfSync = useRef(changedBySyncAt);
  /** The user waits for another report than the one that stands, whichever load brings it. */
  const isAwaited = useRef(false);

  /** On its own account it leaves a report that stands as it is when the new one can't be had. */
  const load = useSteadyHandler(async (isUnasked = false) => {
    latest.current += 1;
    const number = latest.current;
    if (!isUnasked) isAwaited.current = true;
    const end = () => {
      isAwaited.current = false;
      setIsLoading(false);
      setRefreshing(false);
    };
    if (!isOnline) {
      setFailure('offline');
      return end();
    }
    setFailure(null);
    try {
      const answer = (await ask()) ?? null;
      if (number !== latest.current) return;
      setData(answer);
    } catch (error) {
      if (number !== latest.current) return;
      logger.error(logText, error);
      const isRefused = isApiError(error) && isRefusal(error);
      if (!isAwaited.current && data && !isRefused) return end();
      setFailure({ text: whyFailed(error, 'common.loadFailed') });
    }
    end();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them makes another report
  useEffect(() => {
    load();
    return () => {
      latest.current += 1;
    };
  }, [load, key, isOnline, today, i18n.language]);
  useEffect(() => {
    if (heardOfSync.current === changedBySyncAt) return;
    heardOfSync.current = changedBySyncAt;
    load(true);
  }, [load, changedBySyncAt]);

  const isOffline = failure === 'offline';
  const text = isOffline
    ? t('sync.offlineFeatureUnavailable')
    : (failure?.text ?? t('common.loadFailed'));
  return {
    data,
    isLoading,
    // Nothing held after a load is a failure too, if the server sent an answer without a report.
    problem: failure || (!data && !isLoading) ? { isOffline, text } : null,
    refreshing,
    onRefresh: () => {
      setRefreshing(true);
      load();
    },
    retry: () => void load(),
  };
}
