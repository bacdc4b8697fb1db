import { i18n } from '@/i18n';
import { healthConnect } from '@/platform/healthConnect';
import { openAddress } from '@/platform/openAddress';
import { confirm, showDialog, tellFailure } from '@/shared/dialogs';
import { HEALTH_CONNECT_URL } from '@/shared/legalLinks';
import { orTell } from '@/ui/orTell';
import { clearAvailabilityCache } from '../import/syncEngine';
import { healthService } from '../store/healthService';
import type { HealthStoreStatus } from '../store/healthStoreTypes';
import { askForPermissions } from './askForPermissions';

/** Asks for what the app may read. Whatever stands in the way, the user reads it. */
export async function connectHealth(): Promise<boolean> {
  let isConnected = false;
  await orTell('[Health] Connection error:', 'health.settings.connectionError', async () => {
    // What failed before may work now.
    clearAvailabilityCache();
    healthService.resetInitialization();
    const status = await healthService.getDetailedStatus();
    if (!status.available && !(await provideStore(status))) return;
    isConnected = await askForPermissions();
    if (isConnected) return;
    showDialog({
      title: i18n.t('health.settings.permissionDenied'),
      message: i18n.t('health.settings.permissionDeniedMessage'),
    });
  });
  return isConnected;
}

/** Whether there is one now. */
async function provideStore({ status, message }: HealthStoreStatus): Promise<boolean> {
  const title = i18n.t('health.settings.notAvailable');
  if (healthConnect.openFile) {
    const wantsFile = await confirm({
      title,
      message: i18n.t('browser.noHealthStore'),
      confirmText: i18n.t('browser.openHealthFile'),
    });
    return wantsFile && openHealthFile();
  }
  if (status === 'error') showDialog({ title, message });
  else {
    const confirmText = i18n.t('health.settings.installHealthConnect');
    if (await confirm({ title, message, confirmText })) await openAddress(HEALTH_CONNECT_URL);
  }
  return false;
}

/** In browsers alone. */
export async function openHealthFile(): Promise<boolean> {
  const outcome = await healthConnect.openFile?.();
  if (outcome === 'unreadable') tellFailure(i18n.t('browser.healthFileUnreadable'));
  return outcome === 'opened';
}
