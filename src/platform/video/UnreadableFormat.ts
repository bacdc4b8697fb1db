/** Of a sound film that only lacks what decodes it here. */
export class UnreadableFormat extends Error {
  override name = 'EncodingError';
  constructor(
    /** What people call it, such as "HEVC". */
    readonly format: string,
    /** No other browser reads it either: only another file helps. */
    readonly isOutdated = false,
  ) {
    super(`Nothing here decodes ${format}`);
  }
}
