import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useState } from 'react';
import { logger } from '@/app/shared/logger';
import { useStore } from '@/data/store/useStore';
import { hydrateDiaryTemplates, refreshDiaryTemplates } from './templateCache';

type Problem = 'loadError' | 'offlineNoCache';

/** Brings the list up to date whenever the screen is seen again or the connection changes. */
export function useDiaryTemplates() {
  const isOnline = useStore((state) => state.isOnline);
  const [isLoading, setIsLoading] = useState(true);
  const [refreshing, setRefreshing] = useState(false);
  /** Why the list may be out of date. */
  const [problem, setProblem] = useState<Problem | null>(null);

  const load = useCallback(async () => {
    const kept = await hydrateDiaryTemplates();
    if (isOnline) {
      try {
        await refreshDiaryTemplates();
        setProblem(null);
      } catch (error) {
        logger.error('[DiaryTemplatesScreen] Failed to load templates', error);
        setProblem('loadError');
      }
    } else setProblem(kept.length > 0 ? null : 'offlineNoCache');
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
