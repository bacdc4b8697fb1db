import { films } from '@/platform/video/films';
import { videoLibrary } from '@/platform/video/videoLibrary';
import { logger } from '@/shared/logger';
import { classifyModuleError, setExportAvailability } from './exportAvailability';
import { makeExporter } from './exporter';
import { configureVideoAnalyzerNative } from './registry';

let loading: Promise<void> | undefined;

/** Ends when the engine is there, or is known to be missing. */
export function ensureVideoAnalyzerNative(): Promise<void> {
  loading ??= load();
  return loading;
}

export const initVideoAnalyzerNative = (): void => void ensureVideoAnalyzerNative();

export async function openPath(videoId: string): Promise<string> {
  const path = await videoLibrary.resolveLocalVideoPath(videoId);
  if (path) return path;
  throw Object.assign(new Error(`No such video: ${videoId}`), { name: 'NotFoundError' });
}

async function load(): Promise<void> {
  try {
    const { videoEngine } = await import('@/platform/video/videoEngine');
    configureVideoAnalyzerNative({
      frameSource: {
        open: async ({ videoId, fps }) => videoEngine.openClip(await openPath(videoId), fps),
      },
      exporter: makeExporter(videoEngine, openPath),
    });
    setExportAvailability('ready', 'video engine loaded');
    films.discardOld().catch((error) => logger.warn('[VideoAnalyzer] Old films stay:', error));
  } catch (failure) {
    const { state, detail } = classifyModuleError(failure);
    logger.warn('[VideoAnalyzer] No video engine:', detail);
    setExportAvailability(state, detail);
  }
}
