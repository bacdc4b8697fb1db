import type { FindCutRecordings } from './cutRecordings.types';

/** A phone's recorder leaves a file that nothing can read; it goes with the clips that no analysis has. */
export const findCutRecordings: FindCutRecordings = async () => [];
