import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { darkColors } from '@/ui/theme/tokens';
import { type SyncStatus, syncDotColor, syncStatusText } from './syncStatus';

const { error, warning, success, textAccent } = darkColors;
const isSyncing = true;
const hasSyncError = true;

test.each<[Partial<SyncStatus>, string, string]>([
  [{ isOnline: false, pendingChangesDataLoss: 2, isSyncing }, error, 'Offline'],
  [{ pendingChangesDataLoss: 2, pendingChangesWarning: true }, error, '2 changes set aside'],
  [{ pendingChangesWarning: true, isSyncing }, warning, 'Many changes waiting'],
  [{ hasSyncError, isSyncing }, warning, 'Syncing...'],
  [{ hasSyncError, pendingChangesCount: 5 }, warning, 'Sync error'],
  [{ isSyncing, pendingChangesCount: 5 }, textAccent, 'Syncing...'],
  [{ pendingChangesCount: 799 }, warning, '799 pending changes'],
  [{}, success, 'Online'],
])('%j', (change, color, text) => {
  const status = { ...useStore.getInitialState(), ...change };
  expect(syncDotColor(status, darkColors)).toBe(color);
  expect(syncStatusText(status, i18n.t)).toBe(text);
});
