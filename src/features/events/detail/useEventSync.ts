import { useEffect } from 'react';
import { useStore } from '@/data/store/useStore';
import { onForegroundChange } from '@/platform/appForeground';
import { syncManager } from '@/server/syncManager';

export const EVENT_DETAIL_SYNC_INTERVAL_MS = 30_000;

/** On a race day several coaches note things at once: while an event is open they see each other's. */
export function useEventSync(): void {
  const mayRun = useStore((state) => state.isOnline && !state.offlineOnlyMode);
  useEffect(() => {
    if (!mayRun) return;
    let timer: ReturnType<typeof setInterval>;
    let isRunning = false;
    const sync = async () => {
      if (isRunning) return;
      isRunning = true;
      await syncManager.forceSync();
      isRunning = false;
    };
    const start = () => {
      timer = setInterval(() => void sync(), EVENT_DETAIL_SYNC_INTERVAL_MS);
    };
    start();
    const endListening = onForegroundChange((isInForeground) => {
      clearInterval(timer);
      if (isInForeground) start();
    });
    return () => {
      clearInterval(timer);
      endListening();
    };
  }, [mayRun]);
}
