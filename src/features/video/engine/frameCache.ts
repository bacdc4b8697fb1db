import type { DecodedFrame, OpenClip } from '@/platform/video/videoEngine.types';
import { prefetchWindow } from '../model/frameClock';

const RADIUS = 8;
const WARM_DECODES = 3;

export interface FrameCache {
  get(index: number): DecodedFrame | undefined;
  /** Null when the frame can't be decoded, or the cache was released. Warms the frames around it. */
  prefetch(index: number): Promise<DecodedFrame | null>;
  size(): number;
  release(): void;
}

/** Keeps the frames around the last wanted one, so that a step finds its picture decoded. */
export function createFrameCache(source: OpenClip, radius = RADIUS): FrameCache {
  const decoded = new Map<number, DecodedFrame>();
  const inFlight = new Map<number, Promise<DecodedFrame | null>>();
  let queue: number[] = [];
  let warming = 0;
  let isReleased = false;

  const decode = (index: number) => {
    let decoding = inFlight.get(index);
    if (!decoding) {
      decoding = source
        .decodeFrame(index)
        .then((frame) => {
          if (isReleased) return null;
          decoded.set(index, frame);
          return frame;
        })
        .catch(() => null)
        .finally(() => inFlight.delete(index));
      inFlight.set(index, decoding);
    }
    return decoding;
  };

  const isThere = (index: number) => decoded.has(index) || inFlight.has(index);

  const warm = () => {
    while (!isReleased && warming < WARM_DECODES && queue.length > 0) {
      const index = queue.shift()!;
      if (isThere(index)) continue;
      warming += 1;
      void decode(index).then(() => {
        warming -= 1;
        warm();
      });
    }
  };

  return {
    get: (index) => decoded.get(index),
    prefetch: async (index) => {
      if (isReleased) return null;
      const around = prefetchWindow(index, radius, source.frameCount);
      const kept = new Set(around);
      for (const old of decoded.keys()) if (!kept.has(old)) decoded.delete(old);
      const frame = decoded.get(index) ?? (await decode(index));
      if (isReleased) return frame;
      queue = around
        .filter((other) => other !== index && !isThere(other))
        .sort((a, b) => Math.abs(a - index) - Math.abs(b - index) || a - b);
      warm();
      return frame;
    },
    size: () => decoded.size,
    release: () => {
      isReleased = true;
      queue = [];
      decoded.clear();
      inFlight.clear();
      source.release();
    },
  };
}
