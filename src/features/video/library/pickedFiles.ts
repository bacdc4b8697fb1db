import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { videoLibrary } from '@/platform/video/videoLibrary';
import type { LibraryVideo } from '@/platform/video/videoLibrary.types';
import { tellFailure } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { whyUnreadable } from '../engine/whyUnreadable';
import type { VideoRef } from '../model/videoProject';
import { probeVideoMetadata, shownSize } from './probeVideoMetadata';
import { makeVideoRef, photoToVideoRef } from './videoRefs';

export const isSafPickerAvailable = () => videoLibrary.canPickFiles();

/** Null when the user cancels, or has read why the file can't be used. Nothing of such a file stays. */
export async function pickVideoViaSaf(): Promise<VideoRef | null> {
  let videoId: string | undefined;
  try {
    const picked = await videoLibrary.pickFile();
    if (!picked) return null;
    videoId = picked.uri;
    // Some decoders take a film on, and fail at its first picture. It also tells why.
    await videoLibrary.pictureOf(videoId);
    const path = await videoLibrary.resolveLocalVideoPath(videoId);
    const metadata = path ? await probeVideoMetadata(path) : null;
    // Of a file that was copied in part, no length is known, and no second picture.
    if (!metadata?.durationSec) throw new Error('The file can’t be decoded');
    const { sizeBytes } = picked;
    const { durationSec } = metadata;
    return makeVideoRef({ videoId, durationSec, sizeBytes, ...shownSize(metadata) });
  } catch (error) {
    logger.error('[VideoAnalyzer] SAF import failed:', error);
    // First, so that another file can be picked as soon as the user has read why.
    if (videoId) await releaseSafAccess(videoId);
    tellFailure(whyNotKept(error, whyUnreadable(error)));
    return null;
  }
}

/** Some phones don't know how long the films of their library are: without it a clip would have one picture. */
export async function clipFromLibrary(video: LibraryVideo): Promise<VideoRef> {
  if (video.playableDuration > 0) return photoToVideoRef(video);
  const path = await videoLibrary.resolveLocalVideoPath(video.uri);
  const metadata = path ? await probeVideoMetadata(path) : null;
  if (!metadata?.durationSec) throw new Error('The film can’t be decoded');
  return photoToVideoRef({
    ...video,
    ...shownSize(metadata),
    playableDuration: metadata.durationSec,
  });
}

export const whyNotKept = (error: unknown, otherwise: string): string =>
  error instanceof Error && error.name === 'QuotaExceededError'
    ? i18n.t('videoAnalyzer.noRoomForVideo')
    : otherwise;

/**
 * Never fails. It may be called just before the clip's analysis is deleted: it waits until that is saved, and
 * keeps what another analysis still needs.
 */
export async function releaseSafAccess(videoId: string): Promise<void> {
  try {
    await Promise.resolve();
    if (!(await useStore.getState().areVideoProjectsSaved())) return;
    const { releaseClips } = await import('../model/videoProjectFile');
    await releaseClips([videoId]);
  } catch (error) {
    logger.debug('[VideoAnalyzer] Access was not given back:', videoId, error);
  }
}
