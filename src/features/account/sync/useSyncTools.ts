import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { syncService } from '@/server/sync/syncService';
import type { SyncOptions } from '@/server/sync/syncTypes';
import { syncManager } from '@/server/syncManager';
import { confirm, showDialog, tellSuccess } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { askAboutConflicts } from '@/shared/syncQuestions';

/** What the settings offer when something does not reach the server, or does not come from it. */
export function useSyncTools() {
  const { t } = useTranslation();
  const [isSyncing, setIsSyncing] = useState(false);

  const syncOnline = async (options?: SyncOptions) => {
    if (!useStore.getState().isOnline) {
      showDialog({ title: t('sync.offline'), message: t('sync.connectToSync') });
      return;
    }
    setIsSyncing(true);
    const { success, conflicts } = await syncManager.forceSync(options);
    setIsSyncing(false);
    const { lastSyncErrorMessage } = useStore.getState();
    if (conflicts.length > 0) askAboutConflicts();
    else if (success) {
      // Some wait for a consent, for instance.
      const count = useStore.getState().pendingChangesCount;
      const message = [
        options?.fullPull && t('settings.forceFullSyncSuccess'),
        count > 0 && t('sync.pendingChangesCount', { count }),
      ];
      showDialog({ title: t('sync.syncComplete'), message: message.filter(Boolean).join('\n\n') });
    } else showDialog({ title: t('sync.syncFailed'), message: lastSyncErrorMessage ?? undefined });
  };

  const forceFullSync = async () => {
    const title = t('settings.forceFullSync');
    const message = t('settings.forceFullSyncConfirm');
    if (await confirm({ title, message, confirmText: title })) await syncOnline({ fullPull: true });
  };

  const clearPendingChanges = async () => {
    const { created, changed } = await storage.countUnsent();
    const isSure = await confirm({
      title: t('settings.clearPendingChanges'),
      message: [
        changed > 0 && t('settings.clearPendingChangesConfirm', { count: changed }),
        created > 0 && t('settings.clearNewRecordsConfirm', { count: created }),
      ]
        .filter(Boolean)
        .join('\n\n'),
      confirmText: t('common.clear'),
      isDestructive: true,
    });
    if (!isSure) return;
    logger.info('[SettingsScreen] Clearing pending changes');
    // What is under way would count as sent, and what it brings as news.
    syncService.stop();
    await storage.clearPendingChanges();
    useStore.getState().clearSyncConflicts();
    await syncManager.updatePendingChangesCount();
    tellSuccess(t('settings.pendingChangesCleared'));
    const { isOnline, offlineOnlyMode } = useStore.getState();
    if (isOnline && !offlineOnlyMode) await syncManager.forceSync();
  };

  return { sync: () => syncOnline(), isSyncing, forceFullSync, clearPendingChanges };
}
