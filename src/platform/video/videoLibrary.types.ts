export interface LibraryVideo {
  uri: string;
  /** Pixels as displayed. */
  width: number;
  height: number;
  /** Bytes, where the library tells them. */
  fileSize?: number;
  /** Seconds. */
  playableDuration: number;
  /** "VideoHighFrameRate" marks a slow-motion clip. */
  subTypes?: string | string[];
}

export interface VideoPage {
  videos: LibraryVideo[];
  hasNextPage: boolean;
  endCursor?: string;
}

export interface SavedVideo {
  uri: string;
  playableDuration?: number;
  fileSize?: number;
}

/** The device's own videos; in browsers those that the user has chosen or recorded here. */
export interface CameraRoll {
  getPhotos(page: { first: number; after?: string }): Promise<VideoPage>;
  /** Adds a file to the gallery. */
  saveAsset(path: string, kind: 'video' | 'photo'): Promise<SavedVideo>;
}

export type LibraryAccess = 'granted' | 'limited' | 'blocked' | 'unavailable' | 'denied';

interface PickedVideo {
  /** Begins with "content://"; access lasts until it is given back. */
  uri: string;
  /** Bytes; 0 where the system doesn't tell them. */
  sizeBytes: number;
}

/** A clip goes by its `videoId`: what the library calls it, or the address of a picked or recorded file. */
export interface VideoLibrary {
  getCameraRoll(): CameraRoll | 'missing';
  /** Asks the user only where asking still helps. */
  ensureAccess(): Promise<LibraryAccess>;
  openSettings(): Promise<void>;
  canPickFiles(): boolean;
  /** Null when the user cancels. */
  pickFile(): Promise<PickedVideo | null>;
  /** A clip in the app's own folder is deleted, one in the phone's library never is. */
  releaseFile(videoId: string): Promise<void>;
  /** A path that the engine can open; null when the video is gone. */
  resolveLocalVideoPath(videoId: string): Promise<string | null>;
  /** Bytes; 0 when unknown. */
  sizeOf(videoId: string): Promise<number>;
  /** An address from which an image view shows the clip's first picture. */
  pictureOf(videoId: string): Promise<string>;
}
