import type {
  ContourExtraction,
  ExtractOptions,
  Foreground,
  OpenCvProbe,
} from '@/features/tools/shotdetection/model/extraction';

/** Finds marks on images. It never fails: what went wrong, or is missing, stands in the answers. */
export interface OpenCv {
  extractContours(
    photoUri: string,
    foreground: Foreground,
    options?: ExtractOptions,
  ): Promise<ContourExtraction>;
  /** Whether it works on this device, tried on an image with one dot. */
  probe(): Promise<OpenCvProbe>;
  /** Frees its memory, which is much, until it is used again. */
  release(): void;
}
