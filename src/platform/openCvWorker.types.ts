import type {
  ContourExtraction,
  ExtractOptions,
  Foreground,
  OpenCvProbe,
} from '@/features/tools/shotdetection/model/extraction';

export interface OpenCvTask {
  /** Where the library lies. */
  library: string;
  /** Without one it only tries the library. */
  photo?: { file: Blob; foreground: Foreground; options: ExtractOptions };
}

export type OpenCvAnswer = ContourExtraction | OpenCvProbe;
