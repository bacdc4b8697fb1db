import { useStore } from '@/data/store/useStore';
import { videoLibrary } from '@/platform/video/videoLibrary';
import type { SavedVideo } from '@/platform/video/videoLibrary.types';
import { logger } from '@/shared/logger';
import { releaseSafAccess } from '../library/pickedFiles';
import { probeVideoMetadata, shownSize } from '../library/probeVideoMetadata';
import { makeVideoRef } from '../library/videoRefs';
import { putSlot } from '../model/slotIdentity';
import type { VideoProject, VideoRef, VideoSlot } from '../model/videoProject';
import { draftProject } from '../screens/commands';

interface Asked {
  width: number;
  height: number;
  fps: number;
}

/** The recorded film as a clip: in the device's gallery, or where that doesn't take it in the app's own folder. */
export async function saveRecording(recorded: string, { fps, ...asked }: Asked): Promise<VideoRef> {
  const path = await videoLibrary.resolveLocalVideoPath(recorded);
  const metadata = path ? await probeVideoMetadata(path) : null;
  const saved = path ? await addToGallery(path) : null;
  const durationSec = saved?.playableDuration || metadata?.durationSec;
  if (!durationSec) {
    await releaseSafAccess(recorded);
    throw new Error('The camera has filmed nothing');
  }
  if (saved) await releaseSafAccess(recorded);
  const size = metadata ? shownSize(metadata) : asked;
  const videoId = saved ? saved.uri : recorded;
  const sizeBytes = saved ? (saved.fileSize ?? 0) : await videoLibrary.sizeOf(recorded);
  return makeVideoRef({ videoId, durationSec, sizeBytes, ...size }, fps);
}

async function addToGallery(path: string): Promise<SavedVideo | null> {
  const library = videoLibrary.getCameraRoll();
  if (library === 'missing') return null;
  try {
    return await library.saveAsset(path, 'video');
  } catch (error) {
    logger.warn('[VideoAnalyzer] The gallery did not take the recording:', error);
    return null;
  }
}

export interface CaptureTarget {
  projectId: string;
  slotIndex: number;
  /** Not stored before it has a clip. */
  draft?: VideoProject;
}

/** The clip that a recording is to replace; it may have been replaced before the film is there. */
export const clipIn = ({ projectId, slotIndex }: CaptureTarget) =>
  useStore.getState().getVideoProjectById(projectId)?.slots[slotIndex]?.video.videoId;

/** A slot that got another clip since the recording began keeps it: then the film is an analysis of its own. */
export function fillSlot(video: VideoRef, target: CaptureTarget, clipBefore?: string): void {
  const { getVideoProjectById, updateVideoProject, addVideoProject } = useStore.getState();
  const { projectId, slotIndex, draft } = target;
  const slot: VideoSlot = { video, annotations: [], annotationSpace: 'video' };
  const stored = getVideoProjectById(projectId);
  if ((!stored && !draft) || clipIn(target) !== clipBefore) {
    addVideoProject({ ...draftProject('single'), slots: [slot] });
    return;
  }
  const patch = putSlot((stored ?? draft)!.slots, slotIndex, slot);
  if (stored) updateVideoProject(projectId, patch);
  else addVideoProject({ ...draft!, ...patch, updatedAt: new Date().toISOString() });
}

/** What a recording is for, known from its beginning. */
export interface RecordingPlan {
  userId: string | undefined;
  asked: Asked;
  target: CaptureTarget;
  clipBefore: string | undefined;
}

/** False when somebody else has the device by now: then nothing of the film stays. */
export async function placeFilm(film: string, plan: RecordingPlan): Promise<boolean> {
  const video = await saveRecording(film, plan.asked);
  if (useStore.getState().user?.id !== plan.userId) {
    await releaseSafAccess(video.videoId);
    return false;
  }
  fillSlot(video, plan.target, plan.clipBefore);
  return true;
}
