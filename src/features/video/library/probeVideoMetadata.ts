import type { VideoMetadata } from '@/platform/video/videoEngine.types';
import { logger } from '@/shared/logger';

const LIMIT_MS = 8000;

/** Null when the file can't be decoded, or nothing here could. */
export async function probeVideoMetadata(path: string): Promise<VideoMetadata | null> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  try {
    const { videoEngine } = await import('@/platform/video/videoEngine');
    const limit = new Promise<null>((resolve) => {
      timer = setTimeout(resolve, LIMIT_MS, null);
    });
    return await Promise.race([videoEngine.probe(path), limit]);
  } catch (error) {
    logger.debug('[VideoAnalyzer] Unreadable:', path, error);
    return null;
  } finally {
    clearTimeout(timer);
  }
}

export function shownSize({ width, height, rotation }: VideoMetadata) {
  return rotation % 180 === 0 ? { width, height } : { width: height, height: width };
}
