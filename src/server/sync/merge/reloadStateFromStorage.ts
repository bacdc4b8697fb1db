import { logger } from '@/app/shared/logger';
import { loadStoredData } from '@/data/loadStoredData';

export async function reloadStateFromStorage(): Promise<void> {
  logger.info('[SyncService] Reloading state from storage');
  try {
    await loadStoredData();
  } catch (error) {
    logger.error('[SyncService] Failed to reload state from storage:', error);
  }
}
