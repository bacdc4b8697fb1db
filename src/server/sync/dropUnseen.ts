import { storage } from '@/data/storage/storage';
import { logger } from '@/shared/logger';
import { mergeAnswer } from './mergeAnswer';
import { type BatchRequest, nothing, sendBatch } from './sendBatch';
import type { SyncRun } from './syncRun';
import type { SyncOptions } from './syncTypes';

/** Of 40 bytes each: little enough for a weak network. */
const KEYS_AT_ONCE = 1000;

/** Takes out what the user saw by a share or a connection that the server has lost, or that ended before the loss. */
export async function dropUnseen(
  run: SyncRun,
  options: SyncOptions,
  request: Pick<BatchRequest, 'cursor' | 'receivedUntil' | 'syncStart'>,
): Promise<void> {
  const keys = await storage.getRecordsInDoubt();
  if (keys.length === 0) return;
  try {
    for (let place = 0; place < keys.length; place += KEYS_AT_ONCE) {
      const held = keys.slice(place, place + KEYS_AT_ONCE);
      const answer = await sendBatch(run, options, { ...request, batch: nothing, held });
      run.prolong();
      const { isMerged } = await mergeAnswer(run, answer, { ...request, batch: nothing });
      if (!isMerged) return;
    }
    await storage.settleSight();
  } catch (error) {
    logger.warn('[SyncService] The next run asks again what its user still sees:', error);
  }
}
