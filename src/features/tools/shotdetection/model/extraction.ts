import type { ImagePoint } from './contours';

export interface ExtractOptions {
  /** The sides of the median filter's window and of the threshold's neighbourhood, in pixels; odd. */
  medianBlurKsize: number;
  adaptiveBlockSize: number;
  /** How much darker than its neighbourhood a pixel has to be. */
  adaptiveC: number;
}

export const DEFAULT_EXTRACT_OPTIONS: ExtractOptions = {
  medianBlurKsize: 5,
  adaptiveBlockSize: 51,
  adaptiveC: 10,
};

/** What is looked for: dark marks on a light ground, or light ones. */
export type Foreground = 'dark' | 'bright';

export interface ContourExtraction {
  /** In pixels. */
  imageWidth: number;
  imageHeight: number;
  /** The outer outline of every mark, of those inside of others too. */
  contours: ImagePoint[][];
  /** What counted as a mark, as a PNG image. */
  debugMaskBase64?: string;
  /** Why there is nothing of all this. */
  error?: string;
}

export const failedExtraction = (error: unknown): ContourExtraction => ({
  imageWidth: 0,
  imageHeight: 0,
  contours: [],
  error: error instanceof Error ? error.message : String(error),
});

export type OpenCvProbe = { ok: true; contourCount: number } | { ok: false; message: string };
