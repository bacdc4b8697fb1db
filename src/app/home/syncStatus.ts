import type { TFunction } from 'i18next';
import type { AppState } from '@/data/store/useStore';
import type { Palette } from '@/ui/theme/tokens';

export type SyncStatus = Pick<
  AppState,
  | 'isOnline'
  | 'isSyncing'
  | 'lastSyncAt'
  | 'pendingChangesCount'
  | 'hasSyncError'
  | 'pendingChangesWarning'
  | 'pendingChangesDataLoss'
>;

/** A failed sync shows through the next one, until that one has succeeded. */
export function syncDotColor(status: SyncStatus, colors: Palette): string {
  if (!status.isOnline || status.pendingChangesDataLoss > 0) return colors.error;
  if (status.pendingChangesWarning || status.hasSyncError) return colors.warning;
  if (status.isSyncing) return colors.textAccent;
  return status.pendingChangesCount > 0 ? colors.warning : colors.success;
}

export function syncStatusText(status: SyncStatus, t: TFunction): string {
  const { pendingChangesDataLoss: lost, pendingChangesCount: pending } = status;
  if (!status.isOnline) return t('common.offline');
  if (lost > 0) return t('sync.dataLoss', { count: lost });
  if (status.pendingChangesWarning) return t('sync.pendingWarning');
  if (status.isSyncing) return t('sync.syncing');
  if (status.hasSyncError) return t('sync.error');
  return pending > 0 ? t('sync.pendingChangesCount', { count: pending }) : t('common.online');
}
