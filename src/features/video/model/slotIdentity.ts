import { offsetFromReferenceFrames } from './alignment';
import type { VideoFingerprint, VideoProject, VideoRef, VideoSlot } from './videoProject';

export const FRAME_RATE_CHOICES = [30, 60, 120, 240] as const;
export const DEFAULT_FRAME_RATE = 30;

const SIZE_TOLERANCE = 0.02;
const DURATION_TOLERANCE_MS = 1000;
/** Messengers make films smaller, and round their edges to whole blocks. */
const SHAPE_TOLERANCE = 0.03;
const SENT_DURATION_TOLERANCE_MS = 300;

interface FileLookup {
  found: boolean;
  fingerprint?: VideoFingerprint;
}

/** A file of unknown size may be any. */
export function fingerprintMatches(a: VideoFingerprint, b: VideoFingerprint): boolean {
  if (!(a.sizeBytes > 0 && b.sizeBytes > 0)) return false;
  const most = SIZE_TOLERANCE * Math.max(a.sizeBytes, b.sizeBytes);
  return (
    Math.abs(a.sizeBytes - b.sizeBytes) <= most &&
    Math.abs(a.durationMs - b.durationMs) <= DURATION_TOLERANCE_MS
  );
}

export const slotAvailability = (slot: VideoSlot, file: FileLookup) =>
  file.found && file.fingerprint && fingerprintMatches(slot.video.fingerprint, file.fingerprint)
    ? 'available'
    : 'unavailable';
export const shouldRenderAnnotations = (slot: VideoSlot, file: FileLookup) =>
  slotAvailability(slot, file) === 'available';

const rateOr = (fps: number) => (fps > 0 ? fps : DEFAULT_FRAME_RATE);

export const framesIn = (durationMs: number, fps: number) =>
  Math.max(1, Math.round((durationMs / 1000) * fps));

export function retimeVideo(video: VideoRef, rate: number): VideoRef {
  const fps = rateOr(rate);
  const frameCount = framesIn(video.fingerprint.durationMs, fps);
  return { ...video, fps, fingerprint: { ...video.fingerprint, frameCount } };
}

export function retimeFrame(frame: number | undefined, from: number, to: number) {
  if (frame === undefined || !(from > 0 && to > 0)) return frame;
  return Math.max(0, Math.round((frame * to) / from));
}

/** What counts is how many frames there are up to it. */
export function retimeEndFrame(frame: number | undefined, from: number, to: number) {
  if (frame === undefined || !(from > 0 && to > 0)) return frame;
  return Math.max(0, Math.round(((frame + 1) * to) / from) - 1);
}

/** Annotations stay as they are: their times are seconds. */
export function retimeSlot(slot: VideoSlot, rate: number): VideoSlot {
  const from = slot.video.fps;
  const to = rateOr(rate);
  return from === to ? slot : withFramesAt(slot, retimeVideo(slot.video, to));
}

function withFramesAt(slot: VideoSlot, video: VideoRef): VideoSlot {
  const from = slot.video.fps;
  const to = video.fps;
  return {
    ...slot,
    video,
    trimStartFrame: retimeFrame(slot.trimStartFrame, from, to),
    trimEndFrame: retimeEndFrame(slot.trimEndFrame, from, to),
    referenceFrame: retimeFrame(slot.referenceFrame, from, to),
  };
}

const shapeOf = ({ width, height }: VideoRef) => width / height;

/** Also as a smaller copy. */
function isSameFilm(one: VideoRef, other: VideoRef): boolean {
  const apart = Math.abs(one.fingerprint.durationMs - other.fingerprint.durationMs);
  return (
    one.videoId === other.videoId ||
    fingerprintMatches(one.fingerprint, other.fingerprint) ||
    (apart <= SENT_DURATION_TOLERANCE_MS &&
      Math.abs(shapeOf(one) / shapeOf(other) - 1) <= SHAPE_TOLERANCE)
  );
}

/** Whether something that was made on the slot's film would go with it. */
export const losesWork = (current: VideoSlot | undefined, picked: VideoRef): boolean =>
  current !== undefined &&
  !isSameFilm(current.video, picked) &&
  (current.annotations.length > 0 ||
    [current.trimStartFrame, current.trimEndFrame, current.referenceFrame].some(
      (frame) => frame !== undefined,
    ));

/** The same film keeps all that was made on it, also when it is chosen at another frame rate. */
export function resolvePickedSlot(current: VideoSlot | undefined, picked: VideoRef): VideoSlot {
  return current && isSameFilm(current.video, picked)
    ? withFramesAt(current, picked)
    : { video: picked, annotations: [], annotationSpace: 'video' };
}

type Comparison = Pick<VideoProject, 'slots'> & Partial<Pick<VideoProject, 'alignmentOffset'>>;

/** The slots with the offset that their marks give; without both marks the project's own offset stays. */
export function withAlignment(slots: VideoSlot[]): Comparison {
  const [a, b] = slots.map(({ referenceFrame }) => referenceFrame);
  return a === undefined || b === undefined
    ? { slots }
    : { slots, alignmentOffset: offsetFromReferenceFrames(a, b) };
}

export const retimeComparison = (slots: VideoSlot[], index: number, rate: number): Comparison =>
  withAlignment(slots.map((slot, at) => (at === index ? retimeSlot(slot, rate) : slot)));

/**
 * The slots with a clip in one of them: it replaces the one that is there, and leaves no gap. An offset by a mark that
 * went with the old clip is gone, too.
 */
export function putSlot(slots: VideoSlot[], index: number, slot: VideoSlot): Comparison {
  const at = Math.min(index, slots.length);
  const next = [...slots.slice(0, at), slot, ...slots.slice(at + 1)];
  return slot.referenceFrame === undefined
    ? { slots: next, alignmentOffset: undefined }
    : withAlignment(next);
}

/** The picked files of a project that no other one uses. */
export function releasableSafUris(deleted: VideoProject, projects: VideoProject[]): string[] {
  const idsOf = ({ slots }: VideoProject) => slots.map(({ video }) => video.videoId);
  const used = new Set(projects.filter(({ id }) => id !== deleted.id).flatMap(idsOf));
  const released = idsOf(deleted).filter((id) => id.startsWith('content://') && !used.has(id));
  return [...new Set(released)];
}
