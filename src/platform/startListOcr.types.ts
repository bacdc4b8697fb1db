import type { OcrReading } from '@/features/events/startlist/model/ocrLines';

/** Reads printed words on photos, on the device itself. */
export interface StartListOcr {
  /** Has the device keep what it reads with, so that the network is no longer needed. */
  prepare(): void;
  /** Whether it can do without the network. */
  isPrepared(): Promise<boolean>;
  /**
   * A browser lacks the reader until its files are loaded, which takes a network. Aborted it rejects there, and leaves
   * the processor to the next photo.
   */
  recognize(photoUri: string, signal?: AbortSignal): Promise<OcrReading | 'missing'>;
}
