import { storage } from '@/data/storage/storage';
import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { orTell } from '@/ui/orTell';
import type { Athlete } from './model/athlete';
import { athleteName } from './model/athleteName';

/** Null brings the athlete back. The profile and all data stay. */
export async function setArchivedAt(athlete: Athlete, archived_at: string | null): Promise<void> {
  const patch = { archived_at, is_dirty: true };
  await storage.updateAthlete(athlete.id, patch, athlete);
}

/** Asks before the athlete leaves the roster, but not on the way back. */
export async function toggleArchived(athlete: Athlete): Promise<void> {
  const { t } = i18n;
  const isSure =
    athlete.archived_at ||
    (await confirm({
      title: t('athletes.archiveTitle'),
      message: t('athletes.archiveConfirm', { name: athleteName(athlete) }),
      confirmText: t('athletes.archive'),
    }));
  if (!isSure) return;
  const archivedAt = athlete.archived_at ? null : new Date().toISOString();
  await orTell('[AthleteDetail] Failed to update archived_at:', 'common.saveFailed', async () => {
    await setArchivedAt(athlete, archivedAt);
    logger.info('[AthleteDetail] Set archived_at:', { athleteId: athlete.id, archivedAt });
  });
}
