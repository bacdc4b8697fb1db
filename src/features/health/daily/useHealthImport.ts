import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import { getLastSyncError, resetSyncState } from '../import/syncEngine';
import { syncOwnHealthData } from '../import/syncOwnHealthData';

/**
 * Imports what the user's own phone knows whenever the page opens, whoever the page is about. The app
 * itself does so when it comes back to the foreground.
 */
export function useHealthImport() {
  const isSeen = useIsFocused();
  // Not the user: each synchronisation brings another object.
  const userId = useStore((state) => state.user?.id);
  const isOnline = useStore((state) => state.isOnline);
  const isEnabled = useStore((state) => state.isHealthEnabled());
  const connectedAt = useStore((state) => state.healthSettings.health_connected_at);
  const mayImport = useStore(
    (state) => state.areRecordsLoaded && state.isHealthConnected() && state.hasHealthConsent(),
  );
  const isImporting = useStore((state) => state.isHealthSyncing);
  const [error, setError] = useState(getLastSyncError);

  // Whoever started the import, the page tells how it ended; until then the last failure stands.
  useEffect(() => {
    if (!isImporting) setError(getLastSyncError());
  }, [isImporting]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: Each of them may have been in the way.
  useEffect(() => {
    if (isSeen && userId && mayImport) void importDue();
  }, [isSeen, userId, mayImport, isOnline, connectedAt]);

  const retry = async () => {
    resetSyncState();
    await importDue();
    setError(getLastSyncError());
  };
  // It outlives the connection.
  return { isImporting, error: isEnabled ? error : null, retry };
}

async function importDue(): Promise<void> {
  try {
    await syncOwnHealthData();
  } catch (error) {
    logger.error('[DailyHealthView] Health sync error:', error);
  }
}
