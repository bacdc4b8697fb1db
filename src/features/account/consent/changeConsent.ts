import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import { adoptConsentStatus } from '@/server/auth/consentStatus';
import { sameSession } from '@/server/auth/sameSession';
import type { ConsentGrant } from '@/server/endpoints/consentCalls';
import { syncService } from '@/server/sync/syncService';
import { syncManager } from '@/server/syncManager';
import { APP_VERSION } from '@/shared/config';
import { logger } from '@/shared/logger';
import type { ConsentType } from '../model/consents';

/** False when the user has signed out before the server answered: nothing more is to be done. */
export async function giveConsents(
  consents: ConsentGrant['consents'],
  app_version?: string,
): Promise<boolean> {
  const isSameSession = sameSession();
  const { status } = await apiClient.grantConsent({ consents, source: 'app', app_version });
  if (!isSameSession()) return false;
  await adoptConsentStatus(status);
  return true;
}

/** What a switch does. Changes that waited for the consent go up, and the health import starts. */
export async function grantConsent(
  type: ConsentType,
  logPrefix: string,
  { startsImport = true } = {},
): Promise<void> {
  if (!(await giveConsents([{ type }], APP_VERSION))) return;
  logger.info(`${logPrefix} Consent granted:`, type);
  void syncManager.forceSync();
  if (type !== 'health_data') return;
  try {
    const connecting = await import('@/features/health/connect/enableHealthAfterConsent');
    await connecting.enableHealthAfterConsent({ logPrefix, startsImport });
  } catch (error) {
    // The consent stands all the same, and the settings can connect later.
    logger.error(`${logPrefix} Failed to load the health import:`, error);
  }
}

/** The switch turns off last: as long as it is on, some of the data may still be here. */
export async function withdrawConsent(type: ConsentType, logPrefix: string): Promise<void> {
  const isSameSession = sameSession();
  const { status } = await apiClient.withdrawConsent({
    consent_type: type,
    confirm_data_deletion: true,
    source: 'app',
    app_version: APP_VERSION,
  });
  if (!isSameSession()) return;
  await clearDataUnder(type);
  await adoptConsentStatus(status);
  logger.info(`${logPrefix} Consent withdrawn:`, type);
}

async function clearDataUnder(type: ConsentType): Promise<void> {
  if (type !== 'health_data' && type !== 'cycle_data') return;
  // An answer from before the withdrawal would bring the data back.
  syncService.stop();
  // The store also holds what was computed from the records, and how their import went.
  const { clearHealthData, clearCycleData, clearSyncConflicts } = useStore.getState();
  // They hold records, too; those that stay open come with the next synchronisation.
  clearSyncConflicts();
  if (type === 'health_data') {
    await storage.clearHealthData();
    clearHealthData();
  } else {
    await storage.clearCycleData();
    clearCycleData();
  }
}
