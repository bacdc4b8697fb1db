import { loadDeviceSettings, loadLongLists } from '@/data/loadStoredData';
import { readAfresh, tellRest } from '@/data/readAfresh';
import { STORAGE_KEYS } from '@/data/storage/keys';
import { storage } from '@/data/storage/storage';
import { connectSessionLibrary } from '@/data/store/sessionLibrarySlice';
import { useStore } from '@/data/store/useStore';
import { languageReady } from '@/i18n';
import { afterInteractions } from '@/platform/afterInteractions';
import { onForegroundChange } from '@/platform/appForeground';
import { askToKeepStorage } from '@/platform/askToKeepStorage';
import { getDeviceName } from '@/platform/deviceInfo';
import { keyValueStore } from '@/platform/keyValueStore';
import { hearUncaughtErrors } from '@/platform/uncaughtErrors';
import { apiClient } from '@/server/apiClient';
import { authService } from '@/server/auth/authService';
import { tellUserLeft } from '@/server/auth/userLeft';
import { processConnectionQueue } from '@/server/connectionQueue';
import { errorReporting } from '@/server/errorReporting';
import { setDeviceId, setDeviceName } from '@/server/requestHeaders';
import { syncService } from '@/server/sync/syncService';
import { syncManager } from '@/server/syncManager';
import { analytics } from '@/shared/analytics';
import { logger } from '@/shared/logger';
import { isVersionServed, requireUpdate } from './update/servedVersion';

/** So long the loading screen waits for the server. What it answers later is applied then. */
const SERVER_WAIT_MS = 2000;
/** So long the screens wait for the first sync. */
const FIRST_SYNC_WAIT_MS = 5000;

/**
 * Connects the layers and restores the last session; the first screen waits for it. Never fails, and
 * gives the way to stop what it started. A browser tab starts anew when another one was used meanwhile.
 */
export async function startApp(): Promise<() => void> {
  logger.info('[App] Kestrova starting...');
  const { user: shownUser, setRecordsLoaded } = useStore.getState();
  const run = { isStopped: false };
  storage.listeners.changeQueued = () => void syncManager.notifyMutation();
  connectSessionLibrary(apiClient);
  apiClient.setOnUpgradeRequired((refusal) => void requireUpdate(refusal));
  // Before the sync manager's own listener: its first requests may then be refused in passing.
  const stopListening = onForegroundChange((isInForeground) => {
    if (isInForeground) void comeBack();
    else void storage.foldLogs();
  });
  void errorReporting.initialize();
  analytics.initialize();

  await attempt('forgetValues', () => storage.forgetValues());
  await attempt('readAfresh', readAfresh);
  await attempt('deviceId', async () => setDeviceId(await storage.getOrCreateDeviceId()));
  await attempt('deviceName', async () => setDeviceName(await getDeviceName()));
  await attempt('deviceSettings', loadDeviceSettings);
  await attempt('repairDuplicates', () => storage.repairDuplicates('short'));
  // The server answers in it.
  await languageReady;
  const isServed = isVersionServed();
  await attempt('checkConnection', syncService.checkConnection);
  await attempt('forgetLastUser', forgetLastUser);
  await attempt('livePoints', discardLivePoints);

  if (useStore.getState().areVideoProjectsLoaded) {
    // Another tab may have changed them, and the next edit here would write the older ones.
    await attempt('videoProjects', useStore.getState().hydrateVideoProjects);
  }

  if (await authService.initialize()) {
    // Some browsers agree only once an app is used often.
    void askToKeepStorage();
    if (shownUser) {
      // The screens stand already, and must not show what is about to change.
      await loadRecords();
      void synchronise(run, isServed);
    } else {
      setRecordsLoaded(false);
      await answeredInTime(isServed, refreshConsents());
      afterInteractions(() => void loadRecords().then(() => synchronise(run, isServed)));
    }
  } else {
    useStore.getState().setInitialSyncComplete(true);
    await answeredInTime(isServed);
  }

  // Not before: an app that fails before its first screen would stay empty.
  const stopHearing = hearUncaughtErrors((error) => void errorReporting.reportUncaughtError(error));
  return () => {
    run.isStopped = true;
    stopHearing();
    tellRest();
    // The tab that works next would not find a panel that is still linked here.
    useStore.getState().setLedPanelDevice(null);
    useStore.getState().setLedPanelConnectingId(null);
    stopListening();
    syncManager.destroy();
    syncService.stop();
  };
}

/** In another tab they may have signed out, and somebody else in. */
async function forgetLastUser(): Promise<void> {
  const { user, logout } = useStore.getState();
  if (!user || ((await storage.getToken()) && (await storage.getUser())?.id === user.id)) return;
  apiClient.setToken(null);
  tellUserLeft();
  logout();
}

/** Those that an earlier run could not send any more. Hardly ever are there any. */
async function discardLivePoints(): Promise<void> {
  if ((await keyValueStore.getItem(STORAGE_KEYS.LIVE_MAP_BUFFER)) === null) return;
  const { liveMapBroadcaster } = await import('@/features/tools/livemap');
  await liveMapBroadcaster.discardOrphanedBuffer();
}

async function loadRecords(): Promise<void> {
  await attempt('records', loadLongLists);
  await attempt('repairDuplicates', () => storage.repairDuplicates('long'));
}

async function synchronise(run: { isStopped: boolean }, isServed: Promise<boolean>): Promise<void> {
  const { setInitialSyncComplete } = useStore.getState();
  const timer = setTimeout(() => {
    logger.warn('[App] Sync taking too long, marking complete for offline use');
    setInitialSyncComplete(true);
  }, FIRST_SYNC_WAIT_MS);
  if (!(await isServed)) {
    logger.warn('[App] Skipping startup sync - force update required');
  } else if (!run.isStopped && useStore.getState().isAuthenticated) {
    await attempt('syncManager.initialize', () => syncManager.initialize());
    if (!useStore.getState().offlineOnlyMode) {
      // The sync replaces what was decided offline.
      await processConnectionQueue();
      await syncManager.forceSync();
    }
  }
  clearTimeout(timer);
  if (run.isStopped) return;
  setInitialSyncComplete(true);
  // An earlier run may have ended before it could clear away what was deleted.
  void storage.foldLogs();
  if (await isServed) await importHealth();
}

/** What the phone's health store has got since the last time, and from now on also while the app is closed. */
async function importHealth(): Promise<void> {
  const { areRecordsLoaded, hasHealthConsent, isHealthConnected } = useStore.getState();
  if (!areRecordsLoaded || !hasHealthConsent() || !isHealthConnected()) return;
  await attempt('healthImport', async () => {
    const { syncOwnHealthData } = await import('@/features/health/import/syncOwnHealthData');
    await syncOwnHealthData();
  });
  await attempt('healthBackgroundSync', async () => {
    const { setBackgroundSyncEnabled } = await import(
      '@/features/health/background/backgroundSync'
    );
    await setBackgroundSyncEnabled(true);
  });
}

/** Back in the foreground. */
async function comeBack(): Promise<void> {
  authService.noteAppForegrounded();
  await refreshConsents();
  if ((await isVersionServed()) && useStore.getState().isAuthenticated) {
    await attempt('syncManager.initialize', () => syncManager.initialize());
    await importHealth();
  }
}

async function refreshConsents(): Promise<void> {
  const { isOnline, isAuthenticated } = useStore.getState();
  if (!isOnline || !isAuthenticated) return;
  await attempt('consents', () => authService.refreshConsentStatus());
}

async function attempt(name: string, step: () => Promise<unknown>): Promise<void> {
  try {
    await step();
  } catch (error) {
    logger.warn(`[App] Startup step "${name}" failed (continuing):`, error);
  }
}

/** Without a network there is nothing to wait for. */
async function answeredInTime(...answers: Promise<unknown>[]): Promise<void> {
  if (!useStore.getState().isOnline) return;
  const limit = new Promise((resolve) => setTimeout(resolve, SERVER_WAIT_MS));
  await Promise.race([Promise.all(answers), limit]);
}
