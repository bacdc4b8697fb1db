import type { PendingChange } from '@/data/storage/pendingChange';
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
    const data = await authService.downloadData();
    await shareFile({
      name: 'Kestrova Data Export.json',
      type: 'application/json',
      content: withUnsent(data, await storage.getUnsentChanges()),
    });
    tellSuccess(i18n.t('settings.exportDataSuccess'));
  });
}

/** Years of a squad are handled as bytes: as objects, or as one text, they have no room on a phone. */
function withUnsent(
  data: Uint8Array<ArrayBuffer>,
  unsent_changes: readonly PendingChange[],
): Uint8Array<ArrayBuffer> {
  if (unsent_changes.length === 0) return data;
  const end = JSON.stringify({ unsent_changes }, null, 2).replace('{', ',');
  const rest = new TextEncoder().encode(end);
  const start = data.lastIndexOf('}'.charCodeAt(0));
  const whole = new Uint8Array(start + rest.length);
  whole.set(data.subarray(0, start));
  whole.set(rest, start);
  return whole;
}
