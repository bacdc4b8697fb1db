import { logger } from '@/app/shared/logger';
import { storage } from '@/data/storage/storage';
import { healthService } from './store/healthService';

/** To call once the consent to health data is in the store. Never fails. */
export async function enableHealthAfterConsent({
  logPrefix = '[EnableHealthAfterConsent]',
} = {}): Promise<void> {
  try {
    await storage.updateHealthSettings({
      health_enabled: true,
      health_connected_at: new Date().toISOString(),
    });
    logger.info(`${logPrefix} Health settings enabled after consent`);
  } catch (error) {
    logger.error(`${logPrefix} Failed to persist health settings:`, error);
    return;
  }
  if (!(await healthService.isAvailable())) {
    logger.warn(`${logPrefix} Health service not available on this device`);
  }
}
