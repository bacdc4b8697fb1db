import { logger } from '@/shared/logger';
import { syncConfig } from './syncConfig';

interface Waiter {
  wake: () => void;
  timer: ReturnType<typeof setTimeout>;
}

/** One run at a time. A release wakes all who wait, and the first to ask gets the lock. */
export class SyncMutex {
  private locked = false;
  private waitQueue: Waiter[] = [];

  tryAcquire(): boolean {
    if (this.locked) return false;
    this.locked = true;
    return true;
  }

  release(): void {
    this.locked = false;
    const woken = this.waitQueue;
    this.waitQueue = [];
    for (const { wake, timer } of woken) {
      clearTimeout(timer);
      wake();
    }
  }

  waitForRelease(limitMs: number = syncConfig.syncTimeoutMs): Promise<'released' | 'timeout'> {
    return new Promise((resolve) => {
      const waiter: Waiter = {
        wake: () => resolve('released'),
        timer: setTimeout(() => {
          this.waitQueue = this.waitQueue.filter((other) => other !== waiter);
          logger.warn('[SyncMutex] Timed out waiting for sync to release');
          resolve('timeout');
        }, limitMs),
      };
      this.waitQueue.push(waiter);
    });
  }
}
