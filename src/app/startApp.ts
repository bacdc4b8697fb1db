import { loadDeviceSettings } from '@/data/loadStoredData';
import { storage } from '@/data/storage/storage';
import { connectSessionLibrary } from '@/data/store/sessionLibrarySlice';
import { useStore } from '@/data/store/useStore';
import { languageReady } from '@/i18n';
import { onForegroundChange } from '@/platform/appForeground';
import { apiClient } from '@/server/apiClient';
import { authService } from '@/server/auth/authService';
import { setDeviceId } from '@/server/requestHeaders';
import { syncService } from '@/server/sync/syncService';
import { syncManager } from '@/server/syncManager';
import { logger } from './shared/logger';

/**
 * Connects the layers and restores the last session; the first screen waits for it. Never fails, and
 * gives the way to stop what it started. A browser tab starts anew whenever the user comes back to it.
 */
export async function startApp(): Promise<() => void> {
  storage.events.changeQueued = () => void syncManager.notifyMutation();
  connectSessionLibrary(apiClient);
  // Before the sync manager's own listener: its first requests may then be refused in passing.
  const stopListening = onForegroundChange((isInForeground) => {
    if (isInForeground) authService.noteAppForegrounded();
    else void storage.foldLogs();
  });

  await attempt('forgetValues', () => storage.forgetValues());
  await attempt('deviceId', async () => setDeviceId(await storage.getOrCreateDeviceId()));
  await attempt('repairDuplicates', () => storage.repairDuplicates());
  await attempt('deviceSettings', loadDeviceSettings);
  await attempt('checkConnection', syncService.checkConnection);
  await attempt('session', restoreSession);
  await languageReady;

  return () => {
    stopListening();
    syncManager.destroy();
    syncService.stop();
  };
}

async function restoreSession(): Promise<void> {
  await forgetLastUser();
  if (!(await authService.initialize())) return;
  await syncManager.initialize();
  void syncManager.forceSync();
}

/** In another tab they may have signed out, and somebody else in. */
async function forgetLastUser(): Promise<void> {
  const { user, logout } = useStore.getState();
  if (!user || ((await storage.getToken()) && (await storage.getUser())?.id === user.id)) return;
  apiClient.setToken(null);
  logout();
}

async function attempt(name: string, step: () => Promise<unknown>): Promise<void> {
  try {
    await step();
  } catch (error) {
    logger.warn(`[App] Startup step "${name}" failed (continuing):`, error);
  }
}
