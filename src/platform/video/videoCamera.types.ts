import type { ComponentType } from 'react';

/** Pictures a second, both included. */
export interface RateRange {
  min: number;
  max: number;
}

export interface Recording {
  stop(): Promise<void>;
}

export interface Film {
  /** Of a clip in the app's own folder. */
  videoId: string;
  /** The device had no room for the rest. */
  isCutShort: boolean;
}

/** Films without sound. */
export interface ReadyCamera {
  /**
   * Resolves once it films. The film comes when the recording is stopped, and also when the camera goes or the device
   * is full. The note is found again by `findCutRecordings` if the page goes meanwhile.
   */
  record(
    note: string,
    onFinished: (film: Promise<Film>) => void,
    onFailure: (cause: unknown) => void,
  ): Promise<Recording>;
}

export interface CameraViewProps {
  /** The camera is on. */
  isActive: boolean;
  /** What is asked of it; `width` is the longer edge. */
  width: number;
  height: number;
  fps: number;
  /** The rates of the back camera; null when there is none. */
  onRates: (rates: RateRange[] | null) => void;
  /** Pixels of the picture, as shown. */
  onPicture: (size: { width: number; height: number }) => void;
  /** Null when it can't record any more. */
  onReady: (camera: ReadyCamera | null) => void;
  onFailure: (cause: unknown) => void;
}

export interface VideoCamera {
  isAllowed(): Promise<boolean>;
  /** Asks the user, where that still helps. */
  ask(): Promise<boolean>;
  /** The whole picture of the back camera, in the middle of its place. */
  View: ComponentType<CameraViewProps>;
}
