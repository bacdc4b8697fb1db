export interface FileInfo {
  /** Bytes. */
  size: number;
  modifiedAt: Date;
}

/**
 * Files below the app's documents folder, named by their path in it ("photos/athletes/a.jpg").
 * Folders are made when a file needs them.
 */
export interface Files {
  /** Ends with a slash; the folder's address and a path make a file's address. */
  readonly documentsUri: string;
  /** Null when there is no such file. */
  info(path: string): Promise<FileInfo | null>;
  /** The names in a folder; none when it is missing. */
  list(folder: string): Promise<string[]>;
  readText(path: string): Promise<string>;
  readBase64(path: string): Promise<string>;
  /** A long text goes in parts: those that the file written last had as well cost nothing. */
  writeText(path: string, text: string | readonly string[]): Promise<void>;
  /** The source is any address that the system hands out, such as a picked photo's. */
  copyFrom(sourceUri: string, path: string): Promise<void>;
  /** Replaces a file that is in the way. */
  move(from: string, to: string): Promise<void>;
  /** A missing file is no failure. */
  delete(path: string): Promise<void>;
}
