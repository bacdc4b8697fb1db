import { STORAGE_KEYS } from '@/data/storage/keys';
import { keyValueStore } from '@/platform/keyValueStore';
import type { LiveMapPoint } from '@/server/endpoints/liveMapCalls';
import { logger } from '@/shared/logger';
import { TaskChain } from '@/shared/taskChain';
import {
  MAX_BUFFERED_AGE_MS,
  MAX_BUFFERED_POINTS,
  MAX_POINTS_PER_BATCH,
} from './model/liveMapLimits';

export const LIVE_MAP_BUFFER_KEY = STORAGE_KEYS.LIVE_MAP_BUFFER;

const defaults = {
  maxPoints: MAX_BUFFERED_POINTS,
  maxAgeMs: MAX_BUFFERED_AGE_MS,
  /** Milliseconds since the epoch. */
  now: () => Date.now(),
};

/**
 * Points that the server hasn't taken yet, oldest first. The list in memory counts; the storage follows it,
 * and when it fails nothing else does. "Size" is the number of points that are neither too old nor too many.
 */
export class LiveMapBuffer {
  private readonly options: typeof defaults;
  /** Null until they were read. */
  private points: LiveMapPoint[] | null = null;
  /** Each operation sees what the one before it left. */
  private readonly chain = new TaskChain();

  constructor(options: Partial<typeof defaults> = {}) {
    this.options = { ...defaults, ...options };
  }

  /** The oldest ones. `drop` knows these very objects again, so they must not be copied. */
  peek(most = MAX_POINTS_PER_BATCH): Promise<LiveMapPoint[]> {
    return this.chain.run(async () => (await this.load()).slice(0, Math.max(0, most)));
  }

  /** Gives the size. */
  append(added: readonly LiveMapPoint[]): Promise<number> {
    return this.chain.run(async () => {
      const present = await this.load();
      return added.length > 0 ? this.keep([...present, ...added]) : present.length;
    });
  }

  /** Gives the size. Points with equal fields stay. */
  drop(dropped: readonly LiveMapPoint[]): Promise<number> {
    return this.chain.run(async () => {
      const present = await this.load();
      const gone = new Set(dropped);
      return gone.size > 0
        ? this.keep(present.filter((point) => !gone.has(point)))
        : present.length;
    });
  }

  size(): Promise<number> {
    return this.chain.run(async () => (await this.load()).length);
  }

  /** Leaves nothing in the storage that is too old. Gives the size. */
  pruneStored(): Promise<number> {
    return this.chain.run(async () => {
      const present = await this.load();
      if (present.length > 0) return this.keep(present);
      await this.removeKey('[LiveMapBuffer] Failed to remove empty buffer:');
      return 0;
    });
  }

  clear(): Promise<void> {
    return this.chain.run(async () => {
      this.points = [];
      await this.removeKey('[LiveMapBuffer] Failed to clear buffer:');
    });
  }

  private async load(): Promise<LiveMapPoint[]> {
    this.points = this.prune(this.points ?? (await readStored()));
    return this.points;
  }

  private async keep(points: LiveMapPoint[]): Promise<number> {
    this.points = this.prune(points);
    try {
      await keyValueStore.setItem(LIVE_MAP_BUFFER_KEY, JSON.stringify(this.points));
    } catch (error) {
      logger.warn('[LiveMapBuffer] Failed to persist buffer:', error);
    }
    return this.points.length;
  }

  private prune(points: readonly LiveMapPoint[]): LiveMapPoint[] {
    const { maxPoints, maxAgeMs, now } = this.options;
    const oldest = now() - maxAgeMs;
    // Anything may lie in the storage.
    return points
      .filter(
        (point) =>
          typeof point?.lat === 'number' &&
          typeof point.lng === 'number' &&
          Date.parse(point.captured_at) >= oldest,
      )
      .slice(-maxPoints);
  }

  private async removeKey(warning: string): Promise<void> {
    try {
      await keyValueStore.removeItem(LIVE_MAP_BUFFER_KEY);
    } catch (error) {
      logger.warn(warning, error);
    }
  }
}

async function readStored(): Promise<LiveMapPoint[]> {
  const text = await keyValueStore.getItem(LIVE_MAP_BUFFER_KEY).catch((error) => {
    logger.warn('[LiveMapBuffer] Failed to read buffer:', error);
    return null;
  });
  if (!text) return [];
  try {
    const stored = JSON.parse(text);
    return Array.isArray(stored) ? stored : [];
  } catch (error) {
    logger.warn('[LiveMapBuffer] Corrupt buffer, discarding:', error);
    return [];
  }
}

export const liveMapBuffer = new LiveMapBuffer();
