import { storage } from '@/data/storage/storage';
import { i18n } from '@/i18n';
import { healthConnect } from '@/platform/healthConnect';
import { openAddress } from '@/platform/openAddress';
import { formatDateShort } from '@/shared/dateFormat';
import { confirm, tellSuccess } from '@/shared/dialogs';
import { HEALTH_CONNECT_URL } from '@/shared/legalLinks';
import { logger } from '@/shared/logger';
import { haptics } from '@/ui/haptics';
import { orTell } from '@/ui/orTell';
import { connectHealth, openHealthFile } from '../connect/connectHealth';
import { clearAvailabilityCache } from '../import/syncEngine';
import { startOwnHealthImport, syncOwnHealthData } from '../import/syncOwnHealthData';
import { healthService } from '../store/healthService';

/** Nothing where all nights were read. */
export function unreadNightsText(nights: readonly string[] = []): string[] {
  const days = nights.map(formatDateShort).join(', ');
  return days ? [i18n.t('health.settings.unreadNights', { days })] : [];
}

/** Says "synced" only when the health store was really read. */
export async function resyncHealth(): Promise<void> {
  haptics.light();
  clearAvailabilityCache();
  await orTell('[HealthSettings] Resync error:', 'health.settings.resyncFailed', async () => {
    const result = await syncOwnHealthData(true);
    const failure = result ? (result.error?.type ?? result.skipped) : 'no athlete';
    if (failure) throw new Error(failure);
    const complete = i18n.t('health.settings.resyncComplete');
    tellSuccess([complete, ...unreadNightsText(result?.unreadNights)].join('\n'));
  });
}

/** Where the user says what may be read. In a browser that is a dialog of ours. */
export async function manageHealthStore(): Promise<void> {
  if (healthConnect.openFile) {
    if (await healthService.requestPermissions()) startOwnHealthImport();
    else await storage.updateHealthSettings({ health_connected_at: null });
    return;
  }
  try {
    healthService.client!.openHealthConnectSettings();
  } catch (error) {
    logger.warn('[HealthSettings] Failed to open Health Connect settings:', error);
    await openAddress(HEALTH_CONNECT_URL);
  }
}

export async function openOtherFile(): Promise<void> {
  if ((await openHealthFile()) && (await connectHealth())) startOwnHealthImport();
}

/** What is here stays, and so do the switches for the next time. */
export async function disconnectHealth(): Promise<void> {
  const isSure = await confirm({
    title: i18n.t('health.settings.disconnect'),
    message: i18n.t('health.settings.disconnectConfirm'),
    confirmText: i18n.t('health.settings.disconnect'),
    isDestructive: true,
  });
  if (!isSure) return;
  await orTell('[HealthSettings] Failed to disconnect:', 'common.saveFailed', () =>
    storage.updateHealthSettings({ health_enabled: false }),
  );
  clearAvailabilityCache();
}
