import { useTranslation } from 'react-i18next';
import { confirm, showDialog, tellSuccess } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import type { SyncOptions } from '@/server/sync/syncTypes';
import { syncManager } from '@/server/syncManager';
import { describePendingChanges, diagnoseSync } from '../model/pendingChangesReport';
import { useUserSync } from './useUserSync';

/** What the settings offer when something does not reach the server, or does not come from it. */
export function useSyncTools() {
  const { t } = useTranslation();
  const { sync, isSyncing, conflictDialog } = useUserSync(({ success }, options) => {
    if (!success) {
      const { lastSyncErrorMessage } = useStore.getState();
      showDialog({ title: t('sync.syncFailed'), message: lastSyncErrorMessage ?? undefined });
      return;
    }
    const message = options?.fullPull ? t('settings.forceFullSyncSuccess') : undefined;
    showDialog({ title: t('sync.syncComplete'), message });
  });

  const syncOnline = async (options?: SyncOptions) => {
    if (useStore.getState().isOnline) await sync(options);
    else showDialog({ title: t('sync.offline'), message: t('sync.connectToSync') });
  };

  const forceFullSync = async () => {
    const title = t('settings.forceFullSync');
    const message = t('settings.forceFullSyncConfirm');
    if (await confirm({ title, message, confirmText: title })) await syncOnline({ fullPull: true });
  };

  const clearQueue = async () => {
    await storage.clearPendingChanges();
    useStore.getState().setPendingChangesCount(0);
  };

  const clearPendingChanges = async () => {
    const isSure = await confirm({
      title: t('settings.clearPendingChanges'),
      message: t('settings.clearPendingChangesConfirm', {
        count: useStore.getState().pendingChangesCount,
      }),
      confirmText: t('common.clear'),
      isDestructive: true,
    });
    if (!isSure) return;
    logger.info('[SettingsScreen] Clearing pending changes');
    await clearQueue();
    tellSuccess(t('settings.pendingChangesCleared'));
  };

  const showPendingChanges = async () => {
    try {
      const changes = await storage.getPendingChanges();
      if (changes.length === 0) {
        showDialog({ title: 'No pending changes' });
        return;
      }
      const clearAll = async () => {
        await clearQueue();
        showDialog({ title: 'Cleared', message: 'All pending changes cleared' });
      };
      showDialog({
        title: `Pending Changes (${changes.length})`,
        message: describePendingChanges(changes),
        buttons: [
          { text: 'OK', style: 'cancel' },
          { text: 'Diagnose', onPress: () => void diagnose() },
          { text: 'Clear All', style: 'destructive', onPress: () => void clearAll() },
        ],
      });
    } catch (error) {
      logger.error('[SettingsScreen] Failed to get pending changes details:', error);
      showDialog({ title: 'Error', message: 'Failed to get pending changes details' });
    }
  };

  return {
    sync: () => syncOnline(),
    isSyncing,
    conflictDialog,
    forceFullSync,
    clearPendingChanges,
    showPendingChanges,
  };
}

async function diagnose(): Promise<void> {
  try {
    const { success, conflicts } = await syncManager.forceSync();
    const { length: pendingCount } = await storage.getPendingChanges();
    const { lastSyncErrorMessage: errorMessage } = useStore.getState();
    showDialog(diagnoseSync({ success, conflicts, errorMessage, pendingCount }));
  } catch (error) {
    const message =
      error instanceof Error
        ? error.message
        : 'The sync request itself failed (offline or server error).';
    showDialog({ title: 'Diagnose failed', message });
  }
}
