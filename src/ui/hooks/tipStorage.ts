/*
 * Holds the dismissed tips in a set and writes the whole set as a JSON array at each dismissal.
 * The tip methods first await one shared read, so that a new tip joins the stored ones instead of
 * replacing them. The tutorial flag is not held in memory: each question goes to the store.
 * Failures of the store end here, and callers go on with what memory holds.
 */
import { keyValueStore } from '@/platform/keyValueStore';
import { logger } from '@/shared/logger';

// Neither is one of the storage service's keys: what was learnt outlives a sign-out.
const SEEN_TIPS_KEY = '@kestrova:seen_tips';
const TUTORIAL_KEY = '@kestrova:tutorial_completed';

/** Which tips the user has dismissed, and whether they have finished the tutorial. Never throws. */
export class TipStorageService {
  /**
   * Keeps the order of dismissal, which is also the order in the stored list.
   */
  private readonly seen = new Set<string>();
  private reading?: Promise<void>;

  get seenTips(): ReadonlySet<string> {
    return this.seen;
  }

  /** Reads the stored tips on first use; everything else waits for that by itself. */
  load(): Promise<void> {
    // The promise itself is kept, so calls that overlap share one read. A failed read counts as
    // done too, since `read` catches its errors, and is not repeated.
    this.reading ??= this.read();
    return this.reading;
  }

  private async read(): Promise<void> {
    try {
      const stored = await keyValueStore.getItem(SEEN_TIPS_KEY);
      const tips: unknown = stored === null ? [] : JSON.parse(stored);
      // Valid JSON may still be something else, such as {"swipe":true}. Throwing leads to the
      // catch below with the set still empty.
      if (!Array.isArray(tips)) throw new Error('No list');
      for (const tip of tips) this.seen.add(String(tip));
      logger.debug('[TipStorage] Loaded seen tips:', this.seen.size);
    } catch (error) {
      logger.error('[TipStorage] Failed to load tips:', error);
    }
  }

  async markSeen(tip: string): Promise<void> {
    await this.load();
    // Before the write, so that the tip stays hidden in this session even if storing fails.
    this.seen.add(tip);
    try {
      // Spread into an array first, because `JSON.stringify` turns a set into "{}".
      await keyValueStore.setItem(SEEN_TIPS_KEY, JSON.stringify([...this.seen]));
      logger.debug('[TipStorage] Marked tip as seen:', tip);
    } catch (error) {
      logger.error('[TipStorage] Failed to save tip:', error);
    }
  }

  async isSeen(tip: string): Promise<boolean> {
    await this.load();
    return this.seen.has(tip);
  }

  async resetAllTips(): Promise<void> {
    // Without this wait, a read still under way would put the old tips back after the clearing.
    await this.load();
    this.seen.clear();
    try {
      await keyValueStore.removeItem(SEEN_TIPS_KEY);
      logger.info('[TipStorage] Reset all tips');
    } catch (error) {
      logger.error('[TipStorage] Failed to reset tips:', error);
    }
  }

  async isTutorialCompleted(): Promise<boolean> {
    try {
      return (await keyValueStore.getItem(TUTORIAL_KEY)) === 'true';
    } catch {
      return false;
    }
  }

  async markTutorialCompleted(): Promise<void> {
    try {
      await keyValueStore.setItem(TUTORIAL_KEY, 'true');
      logger.info('[TipStorage] Tutorial marked as completed');
    } catch (error) {
      logger.error('[TipStorage] Failed to mark tutorial completed:', error);
    }
  }

  async resetTutorial(): Promise<void> {
    try {
      await keyValueStore.removeItem(TUTORIAL_KEY);
      logger.info('[TipStorage] Tutorial reset');
    } catch (error) {
      logger.error('[TipStorage] Failed to reset tutorial:', error);
    }
  }
}

export const tipStorage = new TipStorageService();
