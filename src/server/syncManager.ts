import { QUEUE_LIMIT_FOR_IMPORTS, TOO_LARGE } from '@/data/storage/pendingChange';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { onForegroundChange } from '@/platform/appForeground';
import { network } from '@/platform/network';
import { logger } from '@/shared/logger';
import { Wait } from '@/shared/wait';
import { sameSession } from './auth/sameSession';
import { syncConnections } from './connectionQueue';
import { syncAndSettle } from './sync/syncAndSettle';
import { syncConfig } from './sync/syncConfig';
import { syncService } from './sync/syncService';
import type { SyncOptions, SyncResult } from './sync/syncTypes';

type Timer = ReturnType<typeof setTimeout>;

/** Decides when the sync service runs, and shows in the store how it went. */
export class SyncManager {
  /** While the server no longer serves this version of the app, `initialize` starts nothing. */
  isHeldBack = false;

  private isInitialized = false;
  private unsubscribe: (() => void)[] = [];
  private debounceTimer?: Timer;
  private periodicTimer?: Timer;
  /** Between the starts of two automatic syncs. */
  private readonly gap = new Wait();

  async initialize(): Promise<void> {
    if (this.isInitialized || this.isHeldBack) return;
    this.isInitialized = true;
    this.unsubscribe = [
      network.onChange((isConnected) => void this.handleNetworkChange(isConnected)),
      onForegroundChange((isInForeground) => void this.handleAppStateChange(isInForeground)),
    ];
    this.startPeriodicSync();
    await this.updatePendingChangesCount();
  }

  /** Until `initialize` runs again, only a forced sync runs. */
  destroy(): void {
    this.isInitialized = false;
    this.gap.end();
    syncService.refusal.end();
    for (const unsubscribe of this.unsubscribe) unsubscribe();
    this.unsubscribe = [];
    clearTimeout(this.debounceTimer);
    this.stopPeriodicSync();
  }

  /** After every local change that the server must hear of. */
  async notifyMutation(): Promise<void> {
    if (!useStore.getState().user) return;
    await this.updatePendingChangesCount();
    clearTimeout(this.debounceTimer);
    if (!this.isInitialized) return;
    this.debounceTimer = setTimeout(() => void this.triggerSync('mutation'), syncConfig.debounceMs);
  }

  /** The next change waits for no gap: what somebody no longer shares has to leave other devices. */
  skipGap(): void {
    this.gap.end();
  }

  /** A sync that the user asked for. Never fails. */
  async forceSync(options?: SyncOptions): Promise<SyncResult> {
    if (!useStore.getState().user) return { success: false, conflicts: [] };
    logger.info('[SyncManager] Force sync requested', options?.exportMode ? '(export mode)' : '');
    this.gap.end();
    clearTimeout(this.debounceTimer);
    return this.syncAndShow(options);
  }

  /** Answers false when the queue could not be read; the count stays as it was then. */
  async updatePendingChangesCount(): Promise<boolean> {
    try {
      const { length } = await storage.getPendingChanges();
      useStore.getState().setPendingChangesCount(length);
      return true;
    } catch (error) {
      logger.error('[SyncManager] Failed to count the pending changes:', error);
      return false;
    }
  }

  private async triggerSync(reason: string): Promise<void> {
    const { user, isOnline, offlineOnlyMode } = useStore.getState();
    if (!user || !isOnline) return;
    if (offlineOnlyMode) {
      logger.info('[SyncManager] Offline-only mode enabled, skipping auto-sync for:', reason);
      return;
    }
    if (!this.gap.isOver || !syncService.refusal.isOver) {
      logger.debug('[SyncManager] Sync rate limited, skipping');
      return;
    }
    this.gap.begin(syncConfig.minGapMs);
    await this.syncAndShow();
  }

  private async syncAndShow(options?: SyncOptions): Promise<SyncResult> {
    const isSameSession = sameSession();
    const { pendingChangesCount, setSyncConflicts, setSyncError } = useStore.getState();
    const result = await syncAndSettle(options);
    if (!isSameSession()) return result;
    // After a failure the error says what went wrong, and earlier conflicts are as open as before.
    if (result.success) {
      setSyncConflicts(result.conflicts);
      // The list of what waits says why.
      const queue = await storage.getPendingChanges();
      setSyncError(queue.some(({ keptFor }) => keptFor === TOO_LARGE));
    }
    // A full queue leaves most of a large import waiting beside it, and of what the server has lost.
    const wasFull = pendingChangesCount >= QUEUE_LIMIT_FOR_IMPORTS;
    const mayHaveMore = result.success && (wasFull || (await storage.areLostChangesWaiting()));
    const hasMore = mayHaveMore && (await this.queueWhatWaits());
    await this.updatePendingChangesCount();
    return hasMore && isSameSession() ? this.syncAndShow(options) : result;
  }

  private async queueWhatWaits(): Promise<boolean> {
    try {
      return (await storage.reconcilePendingChanges()) > 0;
    } catch (error) {
      logger.error('[SyncManager] Failed to queue what waits:', error);
      return false;
    }
  }

  private async handleNetworkChange(isConnected: boolean): Promise<void> {
    const { isOnline: wasOnline, setIsOnline } = useStore.getState();
    setIsOnline(isConnected);
    if (wasOnline || !isConnected) return;
    logger.info('[SyncManager] Came online, triggering sync');
    await syncConnections();
    await this.triggerSync('network_restored');
  }

  private async handleAppStateChange(isInForeground: boolean): Promise<void> {
    if (!isInForeground) {
      this.stopPeriodicSync();
      await this.handleAppBackground();
    } else {
      this.startPeriodicSync();
      await syncConnections();
      await this.triggerSync('app_resume');
    }
  }

  /** The system may end the app at any time from now on: what waits goes at once. */
  private async handleAppBackground(): Promise<void> {
    const { user, isOnline, offlineOnlyMode } = useStore.getState();
    if (!user || !isOnline || offlineOnlyMode) return;
    await this.updatePendingChangesCount();
    const hasNothing = useStore.getState().pendingChangesCount === 0;
    if (hasNothing || !syncService.refusal.isOver) return;
    clearTimeout(this.debounceTimer);
    this.gap.end();
    await this.syncAndShow();
  }

  private startPeriodicSync(): void {
    this.periodicTimer ??= setInterval(
      () => void this.triggerSync('periodic'),
      syncConfig.periodMs,
    );
  }

  private stopPeriodicSync(): void {
    clearInterval(this.periodicTimer);
    this.periodicTimer = undefined;
  }
}

export const syncManager = new SyncManager();
