import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import { syncManager } from '../syncManager';
import { sameSession } from './sameSession';

const POST_LOGIN_SYNC_TIMEOUT_MS = 30_000;

/** The first sync after a sign-in. Screens wait for it, but not for ever. */
export async function runFirstSync(): Promise<void> {
  const isSameSession = sameSession();
  const { setInitialSyncComplete, setSyncError } = useStore.getState();
  const timer = setTimeout(() => {
    if (!isSameSession()) return;
    logger.warn('[AuthService] Post-login sync timeout, marking complete with error flag');
    setSyncError(true);
    setInitialSyncComplete(true);
  }, POST_LOGIN_SYNC_TIMEOUT_MS);
  await syncManager.forceSync();
  clearTimeout(timer);
  if (isSameSession()) setInitialSyncComplete(true);
}
