export interface SharedFile {
  name: string;
  type: string;
  content: string | Uint8Array<ArrayBuffer>;
}

/** Ends when the user is through with it. To close the share sheet without sharing is no failure. */
export type ShareFile = (file: SharedFile) => Promise<void>;
