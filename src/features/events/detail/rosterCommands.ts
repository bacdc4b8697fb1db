import { confirm, showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { storage } from '@/data/storage/storage';
import { i18n } from '@/i18n';
import type { TextKey } from '@/i18n/textKey';
import { changeEntry, enterAthlete } from '../commands';
import type { EventAthlete } from '../model/eventAthlete';

export function addToEvent(event_id: string, athlete_id: string): Promise<void> {
  return orTell('events.addAthleteFailed', () =>
    storage.change((draft) => enterAthlete(draft, { event_id, athlete_id })),
  );
}

export function toggleFinished(entry: EventAthlete): Promise<void> {
  return orTell('events.updateAthleteStatusFailed', () =>
    changeEntry(entry, { is_finished: !entry.is_finished }),
  );
}

export async function askToRemove(entry: EventAthlete, name: string): Promise<void> {
  const { t } = i18n;
  const isSure = await confirm({
    title: t('events.removeAthlete'),
    message: t('events.removeAthleteConfirm', { name }),
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  if (isSure) {
    await orTell('events.removeAthleteFailed', () => storage.removeEventAthlete(entry.id));
  }
}

async function orTell(message: TextKey, write: () => Promise<void>): Promise<void> {
  try {
    await write();
  } catch (error) {
    logger.error('[EventDetailScreen] Write failed:', error);
    showDialog({ title: i18n.t('common.error'), message: i18n.t(message) });
  }
}
