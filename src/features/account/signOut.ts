import { waitingEntries } from '@/data/drafts';
import type { PendingChange } from '@/data/storage/pendingChange';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { authService } from '@/server/auth/authService';
import { processConnectionQueue } from '@/server/connectionQueue';
import { findLoss, takeUpLoss } from '@/server/sync/lostByServer';
import { syncManager } from '@/server/syncManager';
import { showDialog } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { askAboutConflicts } from '@/shared/syncQuestions';
import { buildLogoutPrompt } from './model/logoutPrompt';

/** The server has mostly answered before the user has. */
const ONLY_ATTEMPT_MS = 5000;

/** Asks first: signing out deletes the device's records, and what was not sent is gone. */
export async function askToSignOut(): Promise<void> {
  const { t } = i18n;
  const { isOnline, refusedChanges } = useStore.getState();
  const prompt = buildLogoutPrompt(await readUnsent(), isOnline, t, {
    refusedCount: refusedChanges.length,
    hasDrafts: (await waitingEntries()).length > 0,
  });
  const { title, message, warning, offerSyncFirst } = prompt;
  const isLossFound = isOnline ? takeUpNewLoss() : null;
  const signOut = async () => {
    // What was asked said nothing of it.
    if (await isLossFound) return askToSignOut();
    await authService.logout();
  };
  showDialog({
    title,
    message,
    buttons: [
      { text: t('common.cancel'), style: 'cancel' },
      ...(offerSyncFirst
        ? [{ text: t('auth.logoutSyncFirst'), onPress: () => void sendAndSignOut() }]
        : []),
      {
        text: t(warning ? 'auth.logoutAnyway' : 'auth.logout'),
        style: 'destructive',
        onPress: () => void signOut(),
      },
    ],
  });
}

async function sendAndSignOut(): Promise<void> {
  await processConnectionQueue();
  const { success, conflicts } = await syncManager.forceSync();
  const changes = await readUnsent();
  if (success && changes?.length === 0) {
    await authService.logout();
    return;
  }
  // Until they are settled their changes can't go.
  if (conflicts.length > 0) return askAboutConflicts();
  const { t } = i18n;
  const count = changes?.length ?? useStore.getState().pendingChangesCount;
  const message = t('auth.logoutSyncIncomplete', { count });
  showDialog({ title: t('sync.syncFailed'), message });
}

/** Whether the server turns out to have lost records: they may lie nowhere else. */
async function takeUpNewLoss(): Promise<boolean> {
  try {
    const loss = await findLoss({ onlyAttemptMs: ONLY_ATTEMPT_MS });
    if (loss) await takeUpLoss(loss, useStore.getState().user?.id);
    return Boolean(loss);
  } catch (error) {
    logger.warn('[SettingsScreen] Not known whether the server still has all:', error);
    return false;
  }
}

/** Null when it can't be read. */
async function readUnsent(): Promise<Pick<PendingChange, 'type'>[] | null> {
  try {
    const connections = await storage.getConnectionActions();
    const changes = await storage.getUnsentChanges();
    return [...changes, ...connections.map(() => ({ type: 'athlete_connection' }))];
  } catch (error) {
    logger.error('[SettingsScreen] Failed to read pending changes before logout:', error);
    return null;
  }
}
