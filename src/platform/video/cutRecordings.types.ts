/** What a page has left that was closed, or reloaded, while it filmed. */
export interface CutRecording {
  /** As it was given to the camera. */
  note: string;
  startedAt: Date;
  /** Makes a clip of it, in the app's own folder, and gives its id. */
  keep(): Promise<string>;
  discard(): Promise<void>;
}

export type FindCutRecordings = () => Promise<CutRecording[]>;
