import { logger } from '@/app/shared/logger';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { healthService } from './healthService';

/** To call once the consent to health data is in the store. Never fails. */
export async function enableHealthAfterConsent({
  logPrefix = '[EnableHealthAfterConsent]',
} = {}): Promise<void> {
  const { healthSettings, setHealthSettings } = useStore.getState();
  const enabled = {
    ...healthSettings,
    health_enabled: true,
    health_connected_at: new Date().toISOString(),
  };
  try {
    await storage.setHealthSettings(enabled);
    setHealthSettings(enabled);
    logger.info(`${logPrefix} Health settings enabled after consent`);
  } catch (error) {
    logger.error(`${logPrefix} Failed to persist health settings:`, error);
    return;
  }
  if (!(await healthService.isAvailable())) {
    logger.warn(`${logPrefix} Health service not available on this device`);
  }
}
