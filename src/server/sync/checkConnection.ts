import { useStore } from '@/data/store/useStore';
import { network } from '@/platform/network';
import { logger } from '@/shared/logger';

export async function checkConnection(): Promise<boolean> {
  try {
    const isOnline = await network.isConnected();
    useStore.getState().setIsOnline(isOnline);
    return isOnline;
  } catch (error) {
    logger.warn('[SyncService] Failed to ask for the connection:', error);
    return false;
  }
}
