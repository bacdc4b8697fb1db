import type { LostSince } from '@/data/storage/lostRecords';
import { storage } from '@/data/storage/storage';
import { generateId } from '@/shared/ids';
import { apiClient } from '../apiClient';

/** The server goes on from an older copy of its database, and has taken nothing yet. */
export class LostByServer extends Error {
  constructor(readonly since: LostSince) {
    super(`The server has lost what came after ${since.time}`);
  }
}

/** Whether the server still knows what it told this device last. */
export async function findLoss(): Promise<LostSince | undefined> {
  const answered_at = await storage.getLastAnswer();
  if (!answered_at) return undefined;
  const request = {
    request_id: generateId(),
    answered_at,
    last_synced_at: answered_at,
    // Behind all records: nobody reads what else the answer says, and a sign-in waits for it.
    understands: ['parts'],
    continues_after: '~',
    changes: {},
  };
  return (await apiClient.post<{ lost_since?: LostSince }>('/sync', request)).lost_since;
}
