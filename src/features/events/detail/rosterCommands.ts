import { rowsBy } from '@/data/rows';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { isFromStartList } from '@/features/athletes/model/guests';
import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';
import { orTell } from '@/ui/orTell';
import { changeEntry, enterAthlete } from '../commands';
import type { EventAthlete } from '../model/eventAthlete';

const WRITE_FAILED = '[EventDetailScreen] Write failed:';

export function addToEvent(event_id: string, athlete_id: string): Promise<boolean> {
  return orTell(WRITE_FAILED, 'events.addAthleteFailed', () =>
    storage.change((draft) => enterAthlete(draft, { event_id, athlete_id })),
  );
}

export function toggleFinished(entry: EventAthlete): Promise<boolean> {
  return orTell(WRITE_FAILED, 'events.updateAthleteStatusFailed', () =>
    changeEntry(entry, { is_finished: !entry.is_finished }),
  );
}

export async function askToRemove(entry: EventAthlete, name: string): Promise<void> {
  const { t } = i18n;
  const athlete = rowsBy(useStore.getState().athletes, 'id', entry.athlete_id)[0];
  const isOthers = athlete && isFromStartList(athlete);
  const isSure = await confirm({
    title: t('events.removeAthlete'),
    message: t(isOthers ? 'events.removeOthersAthleteConfirm' : 'events.removeAthleteConfirm', {
      name,
    }),
    confirmText: t('common.remove'),
    isDestructive: true,
  });
  if (isSure) {
    await orTell(WRITE_FAILED, 'events.removeAthleteFailed', () =>
      storage.removeEventAthlete(entry.id),
    );
  }
}
