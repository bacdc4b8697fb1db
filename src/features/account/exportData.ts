import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { shareFile } from '@/platform/shareFile';
import { authService } from '@/server/auth/authService';
import { syncManager } from '@/server/syncManager';
import { tellSuccess } from '@/shared/dialogs';
import { orTell } from '@/ui/orTell';

/** As a file: a share sheet takes only short texts. */
export async function exportData(): Promise<void> {
  await orTell('[SettingsScreen] Export data error:', 'settings.exportDataFailed', async () => {
    // The server's file lacks what still waits here.
    const { offlineOnlyMode, pendingChangesCount } = useStore.getState();
    if (pendingChangesCount > 0 && !offlineOnlyMode) await syncManager.forceSync();
    const data = await authService.exportData();
    const unsent_changes = await storage.getUnsentChanges();
    await shareFile({
      name: 'Kestrova Data Export.json',
      type: 'application/json',
      content: JSON.stringify(
        unsent_changes.length > 0 ? { ...data, unsent_changes } : data,
        null,
        2,
      ),
    });
    tellSuccess(i18n.t('settings.exportDataSuccess'));
  });
}
