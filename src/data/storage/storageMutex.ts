import { logger } from '@/shared/logger';

type Release = () => void;

interface Waiter {
  enter: () => void;
  timer: ReturnType<typeof setTimeout>;
}

/** The storage lock: one holder at a time, in the order of asking; it can't be entered twice. */
export class StorageMutex {
  /** After this time a waiter takes the lock over from a holder that never lets go. */
  static readonly LOCK_TIMEOUT_MS = 30_000;

  /** Null while the lock is free. Who was passed over is no longer the holder. */
  private holder: symbol | null = null;
  private readonly waiting: Waiter[] = [];

  acquire(): Promise<Release> {
    const self = Symbol('holder');
    const release = () => {
      if (this.holder === self) this.admitNext();
    };
    if (!this.holder) {
      this.holder = self;
      return Promise.resolve(release);
    }
    return new Promise((resolve) => {
      const enter = () => {
        clearTimeout(waiter.timer);
        this.holder = self;
        resolve(release);
      };
      const waiter: Waiter = {
        enter,
        timer: setTimeout(() => {
          logger.error(
            '[StorageMutex] Lock acquisition timed out, forcing release',
            new Error('StorageMutex: Lock acquisition timed out after 30 seconds'),
          );
          this.waiting.splice(this.waiting.indexOf(waiter), 1);
          enter();
        }, StorageMutex.LOCK_TIMEOUT_MS),
      };
      this.waiting.push(waiter);
    });
  }

  async withLock<Result>(work: () => Promise<Result>): Promise<Result> {
    const release = await this.acquire();
    try {
      return await work();
    } finally {
      release();
    }
  }

  private admitNext(): void {
    const next = this.waiting.shift();
    if (next) next.enter();
    else this.holder = null;
  }
}
