import { confirm, showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { storage } from '@/data/storage/storage';
import { i18n } from '@/i18n';
import type { Athlete } from './model/athlete';
import { athleteName } from './model/athleteName';

/** With all that hangs on the athlete, here and everywhere; but whoever has an account keeps it all. */
export async function askToDeleteAthlete(athlete: Athlete): Promise<void> {
  const { t } = i18n;
  const question = athlete.has_account ? 'handOverConfirm' : 'deleteConfirm';
  const isSure = await confirm({
    title: t('common.delete'),
    message: t(`athletes.${question}`, { name: athleteName(athlete) }),
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  if (!isSure) return;
  try {
    await storage.deleteAthlete(athlete.id);
  } catch (error) {
    logger.error('[AthletesScreen] Delete error:', error);
    showDialog({ title: t('common.error'), message: t('athletes.deleteFailed') });
  }
}
