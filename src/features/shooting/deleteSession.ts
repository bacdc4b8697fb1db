import { showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { storage } from '@/data/storage/storage';
import { i18n } from '@/i18n';
import type { ShootingSession } from './model/shootingSession';

/** With its shots and its links to the diary. */
export async function deleteSession({ id }: Pick<ShootingSession, 'id'>): Promise<void> {
  logger.info('[AthleteSessions] Deleting session:', id);
  try {
    await storage.deleteShootingSession(id);
  } catch (error) {
    logger.error('[AthleteSessions] Failed to delete session:', error);
    const { t } = i18n;
    showDialog({ title: t('common.error'), message: t('common.deleteFailed') });
  }
}
