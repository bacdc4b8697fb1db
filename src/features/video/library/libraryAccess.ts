import { useStore } from '@/data/store/useStore';
import { videoLibrary } from '@/platform/video/videoLibrary';
import type { LibraryAccess, LibraryVideo, VideoPage } from '@/platform/video/videoLibrary.types';
import { logger } from '@/shared/logger';

export async function ensureVideoLibraryAccess(): Promise<LibraryAccess> {
  try {
    return await videoLibrary.ensureAccess();
  } catch (error) {
    logger.debug('[VideoAnalyzer] No answer about the access to the library:', error);
    return 'unavailable';
  }
}

/** Where nothing tells of the access, the query itself will. */
export const canReadLibrary = (access: LibraryAccess) =>
  access !== 'denied' && access !== 'blocked';

export async function openLibrarySettings(): Promise<void> {
  await videoLibrary.openSettings().catch((error) => {
    logger.debug('[VideoAnalyzer] The settings did not open:', error);
  });
}

/** The device's videos, or where it shows none to an app, those of the user's own analyses. */
export async function readLibrary(page: { first: number; after?: string }): Promise<VideoPage> {
  const library = videoLibrary.getCameraRoll();
  return library === 'missing' ? readOwnClips() : library.getPhotos(page);
}

async function readOwnClips(): Promise<VideoPage> {
  const clips = new Map<string, LibraryVideo>();
  const newestFirst = [...useStore.getState().videoProjects]
    .reverse()
    .flatMap(({ slots }) => slots);
  for (const { video } of newestFirst) {
    const { videoId, width, height, fingerprint } = video;
    if (clips.has(videoId) || !(await videoLibrary.resolveLocalVideoPath(videoId))) continue;
    clips.set(videoId, {
      uri: videoId,
      width,
      height,
      fileSize: fingerprint.sizeBytes,
      playableDuration: fingerprint.durationMs / 1000,
    });
  }
  return { videos: [...clips.values()], hasNextPage: false };
}
