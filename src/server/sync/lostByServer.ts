import type { LostSince } from '@/data/storage/lostRecords';
import { storage } from '@/data/storage/storage';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import { apiClient } from '../apiClient';
import type { RequestOptions } from '../apiRequests';
import { queueLostPreferences } from './sendLostCalls';

/** The server goes on from an older copy of its database, and has taken nothing yet. */
export class LostByServer extends Error {
  constructor(readonly since: LostSince) {
    super(`The server has lost what came after ${since.time}`);
  }
}

/** Whether the server still knows what it told this device last. */
export async function findLoss(options?: RequestOptions): Promise<LostSince | undefined> {
  const answer = await storage.getLastAnswer();
  if (!answer) return undefined;
  const request = {
    request_id: generateId(),
    ...answer,
    last_synced_at: answer.answered_at,
    // Behind all records: nobody reads what else the answer says, and a sign-in waits for it.
    understands: ['parts'],
    continues_after: '~',
    changes: {},
  };
  return (await apiClient.post<{ lost_since?: LostSince }>('/sync', request, options)).lost_since;
}

/** From now on it counts as unsent. */
export async function takeUpLoss(since: LostSince, userId: string | undefined): Promise<void> {
  logger.warn('[SyncService] Sending again what the server has lost:', since);
  await storage.sendAgain(since);
  await queueLostPreferences(userId);
}
