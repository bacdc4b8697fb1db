/** Of a sound film, when this device only lacks what decodes it. */
export class UnreadableFormat extends Error {
  override name = 'EncodingError';
  constructor(
    /** What people call it, such as "HEVC". */
    readonly format: string,
  ) {
    super(`Nothing here decodes ${format}`);
  }
}
