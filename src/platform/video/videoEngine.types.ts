import type { ComponentType } from 'react';

export interface VideoMetadata {
  /** Pixels of the stored picture, before its rotation. */
  width: number;
  height: number;
  /** Degrees clockwise by which the picture is turned when it is shown. */
  rotation: number;
  durationSec: number;
}

export interface DecodedFrame {
  /** For an image view; good while the clip is open. */
  uri: string;
}

export interface OpenClip {
  frameCount: number;
  /** Frame i is what the clip shows at (i + 0.5) / fps, since phones film unevenly. */
  decodeFrame(index: number): Promise<DecodedFrame>;
  release(): void;
}

export interface PictureProps {
  path: string;
  fps: number;
  index: number;
  /** The clip plays by itself at normal speed, from `index` on. */
  live: boolean;
  /** While it plays: what it shows now, in seconds of the clip. Without it the clip keeps to `index`. */
  onPlayed?: (seconds: number) => void;
  /** Pixels of the longer edge; the picture is never enlarged. */
  maxEdge?: number;
  onFailure: (cause: unknown) => void;
}

export interface Place {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** What is drawn onto a film. A browser draws at once, Android records the calls for its film writer. */
export interface FilmCanvas {
  save(): void;
  restore(): void;
  translate(x: number, y: number): void;
  /** A line through the points. */
  line(points: readonly { x: number; y: number }[], color: string, width: number): void;
  dot(x: number, y: number, radius: number, color: string): void;
  /** `x` and `y` are where the text begins on its base line. */
  text(text: string, x: number, y: number, size: number, color: string): void;
}

export interface FilmClip {
  path: string;
  /** Where its picture lies on the film, in pixels. */
  place: Place;
  /** Seconds of the clip. */
  startSec: number;
  /** Seconds of the clip for which its first picture stands still before it moves. */
  waitSec?: number;
}

/** Film picture j shows each clip at `startSec` + max(0, (j + 0.5) / `frameRate` × `speed` − `waitSec`). */
export interface FilmJob {
  width: number;
  height: number;
  frameRate: number;
  frameCount: number;
  speed: number;
  clips: readonly FilmClip[];
  /** `shownSec` has the times of the pictures that the clips really show, in their order. */
  draw(canvas: FilmCanvas, shownSec: readonly number[]): void;
  /** The first picture alone, as an image file. */
  isStill?: boolean;
}

/**
 * Plays, decodes and writes films. What it rejects with has as its `name` or `code` "EncodingError" for a clip that
 * can't be decoded (as an `UnreadableFormat` where its format is why), "NotSupportedError" where no film can be written, "QuotaExceededError" where there is no room.
 */
export interface VideoEngine {
  /** Rejects when the file can't be decoded. */
  probe(path: string): Promise<VideoMetadata>;
  openClip(path: string, fps: number, maxEdge?: number): Promise<OpenClip>;
  /** One frame of a clip, filling its place without distortion. */
  Picture: ComponentType<PictureProps>;
  /** Resolves to the path of the film or image. Aborted it rejects, and nothing of the film stays. */
  render(job: FilmJob, onProgress: (share: number) => void, signal?: AbortSignal): Promise<string>;
}
