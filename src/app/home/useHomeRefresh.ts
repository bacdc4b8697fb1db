import { useEffect, useState } from 'react';
import { useStore } from '@/data/store/useStore';
import { syncManager } from '@/server/syncManager';
import { logger } from '@/shared/logger';

const MESSAGE_MS = 2000;

type Progress = 'syncingData' | 'syncComplete' | 'syncFailed';

/** A sync that the user asked for, and for a moment how it ended. */
export function useHomeRefresh() {
  const [progress, setProgress] = useState<Progress | null>(null);
  const isRefreshing = progress === 'syncingData';

  useEffect(() => {
    if (!progress || isRefreshing) return;
    const timer = setTimeout(() => setProgress(null), MESSAGE_MS);
    return () => clearTimeout(timer);
  }, [progress, isRefreshing]);

  const handleRefresh = async () => {
    setProgress('syncingData');
    try {
      const { success } = await syncManager.forceSync();
      // What waits for an answer, or a consent, has its own notice.
      const isAllSent = useStore.getState().pendingChangesCount === 0;
      if (success) setProgress(isAllSent ? 'syncComplete' : null);
      else setProgress('syncFailed');
    } catch (error) {
      logger.error('[HomeScreen] Refresh error:', error);
      setProgress('syncFailed');
    }
  };

  return { isRefreshing, message: progress && (`home.${progress}` as const), handleRefresh };
}
