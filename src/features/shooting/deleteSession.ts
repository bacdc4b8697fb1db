import { storage } from '@/data/storage/storage';
import { logger } from '@/shared/logger';
import { orTell } from '@/ui/orTell';
import type { ShootingSession } from './model/shootingSession';

/** With its shots and its links to the diary. */
export async function deleteSession({ id }: Pick<ShootingSession, 'id'>): Promise<void> {
  logger.info('[AthleteSessions] Deleting session:', id);
  await orTell('[AthleteSessions] Failed to delete session:', 'common.deleteFailed', () =>
    storage.deleteShootingSession(id),
  );
}
