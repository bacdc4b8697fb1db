import { storage } from '@/data/storage/storage';
import { logger } from '@/shared/logger';
import { startOwnHealthImport } from '../import/syncOwnHealthData';
import { healthService } from '../store/healthService';
import { askForPermissions } from './askForPermissions';

interface Options {
  logPrefix?: string;
  athleteId?: string;
  userId?: string | null;
  /** Of the user's own athlete, whoever is named; by default where somebody is. */
  startsImport?: boolean;
}

/**
 * To call once the consent to health data is in the store. Waits for the user's answer, but not for the
 * import. Never fails.
 */
export async function enableHealthAfterConsent({
  logPrefix = '[EnableHealthAfterConsent]',
  athleteId,
  userId,
  startsImport = Boolean(athleteId && userId),
}: Options = {}): Promise<void> {
  try {
    await storage.updateHealthSettings({ health_enabled: true });
    if (!(await healthService.isAvailable())) {
      logger.warn(`${logPrefix} Health service not available on this device`);
    } else if (!(await askForPermissions())) {
      logger.warn(`${logPrefix} User denied native health permissions`);
    } else if (startsImport) {
      startOwnHealthImport();
    }
  } catch (error) {
    logger.error(`${logPrefix} Failed to enable health data:`, error);
  }
}
