import type { LibraryVideo } from '@/platform/video/videoLibrary.types';
import { DEFAULT_FRAME_RATE, framesIn } from '../model/slotIdentity';
import type { VideoRef } from '../model/videoProject';

interface Film {
  videoId: string;
  durationSec: number;
  sizeBytes: number;
  /** Pixels as displayed. */
  width: number;
  height: number;
}

const pixels = (length: number) => Math.max(1, Math.round(length));

export function makeVideoRef(film: Film, fps = DEFAULT_FRAME_RATE): VideoRef {
  const { videoId, durationSec, sizeBytes, width, height } = film;
  const durationMs = Math.round(durationSec * 1000);
  return {
    videoId,
    fingerprint: { durationMs, sizeBytes, frameCount: framesIn(durationMs, fps) },
    fps,
    width: pixels(width),
    height: pixels(height),
  };
}

/** The user says afterwards at which rate it was filmed. */
export function photoToVideoRef(video: LibraryVideo): VideoRef {
  const { uri, playableDuration, fileSize = 0, width, height } = video;
  return makeVideoRef({
    videoId: uri,
    durationSec: playableDuration,
    sizeBytes: fileSize,
    width,
    height,
  });
}

export const isHighFrameRateAsset = ({ subTypes = [] }: LibraryVideo): boolean =>
  [subTypes].flat().includes('VideoHighFrameRate');
