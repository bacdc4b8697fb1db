import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useRef, useState } from 'react';
import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import { hydrateDiaryTemplates, refreshDiaryTemplates } from './templateCache';

type Problem = 'loadError' | 'offlineNoCache';

/** Brings the list up to date whenever the screen is seen again or the connection changes. */
export function useDiaryTemplates() {
  const isOnline = useStore((state) => state.isOnline);
  const [isLoading, setIsLoading] = useState(true);
  const [refreshing, setRefreshing] = useState(false);
  /** Why the list may be out of date. */
  const [problem, setProblem] = useState<Problem | null>(null);

  /** An earlier load that ends later says nothing about the list. */
  const latest = useRef({});
  const load = useCallback(async () => {
    const current = {};
    latest.current = current;
    const found = await loadTemplates(isOnline);
    if (latest.current !== current) return;
    setProblem(found);
    setIsLoading(false);
    setRefreshing(false);
  }, [isOnline]);
  useFocusEffect(useCallback(() => void load(), [load]));

  const onRefresh = () => {
    setRefreshing(true);
    void load();
  };
  return { isLoading, refreshing, onRefresh, load, problem, isOnline };
}

/** Gives what keeps the list from being up to date. */
async function loadTemplates(isOnline: boolean): Promise<Problem | null> {
  const kept = await hydrateDiaryTemplates();
  if (!isOnline) return kept.length > 0 ? null : 'offlineNoCache';
  try {
    await refreshDiaryTemplates();
    return null;
  } catch (error) {
    logger.error('[DiaryTemplatesScreen] Failed to load templates', error);
    return 'loadError';
  }
}
