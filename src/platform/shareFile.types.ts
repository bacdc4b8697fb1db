interface SharedFile {
  name: string;
  type: string;
  /** A film goes by its address: it may be larger than the memory. */
  content: string | Uint8Array<ArrayBuffer> | { uri: string };
}

/** Ends when the user is through with it. To close the share sheet without sharing is no failure. */
export type ShareFile = (file: SharedFile) => Promise<void>;
