import { z } from 'zod';
import { keyValueStore } from '@/platform/keyValueStore';
import { logger } from '@/shared/logger';

const KEY = '@stopwatch_saved_to_diary';

/** The session that was saved last; like the stopwatch it belongs to the device. */
export interface StopwatchSaveRecord {
  stopwatchId: string;
  diaryEntryId: string;
  athleteId: string;
  /** By the device's clock. */
  savedAt: number;
}

const id = z.string().min(1);
const storedRecord: z.ZodType<StopwatchSaveRecord> = z.object({
  stopwatchId: id,
  diaryEntryId: id,
  athleteId: z.string(),
  savedAt: z.number(),
});

// None fails towards its caller.

export async function loadStopwatchDiarySaveRecord(): Promise<StopwatchSaveRecord | null> {
  try {
    const text = await keyValueStore.getItem(KEY);
    return text === null ? null : (storedRecord.safeParse(JSON.parse(text)).data ?? null);
  } catch (error) {
    logger.error('[stopwatchToDiary] Error loading save record:', error);
    return null;
  }
}

export async function saveStopwatchDiarySaveRecord(record: StopwatchSaveRecord): Promise<void> {
  try {
    await keyValueStore.setItem(KEY, JSON.stringify(record));
  } catch (error) {
    logger.error('[stopwatchToDiary] Error saving record:', error);
  }
}

export async function clearStopwatchDiarySaveRecord(): Promise<void> {
  try {
    await keyValueStore.removeItem(KEY);
  } catch (error) {
    logger.error('[stopwatchToDiary] Error clearing record:', error);
  }
}
