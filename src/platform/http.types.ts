/** A file that the device can read: a picked one, or one below the app's documents folder. */
export interface FileReference {
  uri: string;
  type: string;
  name: string;
}

/** Reaches the app's own server; its addresses are written as they are from outside: https. */
export interface Http {
  /** Where this client finds what the server offers at the address. */
  addressOf(url: string): string;
  /** Ends when the answer's head has arrived; the body may still be on its way, or break off. */
  send(url: string, request: RequestInit): Promise<Response>;
  /** A multipart form with one field. Fails when the file can't be read. */
  fileForm(field: string, file: FileReference): Promise<FormData>;
}
