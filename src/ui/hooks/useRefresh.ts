import { useState } from 'react';
import { syncManager } from '@/server/syncManager';
import { logger } from '@/shared/logger';
import { useRefreshFailedNotice } from './useRefreshFailedNotice';

const sync = async () => (await syncManager.forceSync()).success;

/**
 * What a screen's list needs to be refreshed by hand. `notice` goes to a `RefreshFailedNotice`.
 * `load` says whether it succeeded, or fails; without it the device is synchronised.
 */
export function useRefresh(load: () => Promise<boolean> = sync) {
  const [refreshing, setRefreshing] = useState(false);
  const notice = useRefreshFailedNotice();
  const onRefresh = async () => {
    setRefreshing(true);
    try {
      if (!(await load())) notice.show();
    } catch (error) {
      logger.error('[useRefresh] Refresh error:', error);
      notice.show();
    } finally {
      setRefreshing(false);
    }
  };
  return { refreshing, onRefresh, notice };
}
