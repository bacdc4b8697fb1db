import { logger } from '@/shared/logger';
import { deferred } from './deferred';

/**
 * Whole operations of one connection, one after another: a picture's pieces must not be mixed with anything else.
 * What waits or is under way when the connection ends answers false at once, and so does what fails.
 */
export class OperationQueue {
  private last: Promise<unknown> | null = null;
  private readonly ended = deferred<false>();
  private hasEnded = false;

  run(operate: () => Promise<boolean>): Promise<boolean> {
    if (this.hasEnded) return this.ended.promise;
    const start = () => (this.hasEnded ? Promise.resolve(false) : operate());
    // An empty queue sends at once.
    const result = (this.last ? this.last.then(start) : start()).catch((error) => {
      logger.error('[LedPanelService] Operation failed:', error);
      return false;
    });
    this.last = result;
    void result.then(() => {
      if (this.last === result) this.last = null;
    });
    return Promise.race([result, this.ended.promise]);
  }

  end(): void {
    this.hasEnded = true;
    this.ended.resolve(false);
  }
}
