import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { dayAfter } from '@/shared/days';
import { confirm } from '@/shared/dialogs';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import { orTell } from '@/ui/orTell';
import type { AthleteAvailability } from '../model/availability';
import { stateText } from './stateText';

type Recorded = Pick<
  AthleteAvailability,
  'athlete_id' | 'state' | 'starts_on' | 'ends_on' | 'note'
>;

/** Once: the form stays as it was, and its button invites a second press. */
export async function storeAvailability(recorded: Recorded): Promise<void> {
  const { athlete_id, state, starts_on, ends_on, note } = recorded;
  const isThere = (await storage.getAthleteAvailabilities()).some(
    (block) =>
      block.athlete_id === athlete_id &&
      block.state === state &&
      block.starts_on === starts_on &&
      (block.ends_on ?? null) === ends_on &&
      (!note || block.note === note),
  );
  if (isThere) return;
  const now = new Date().toISOString();
  const block: AthleteAvailability = {
    ...recorded,
    id: generateId(),
    created_by: useStore.getState().user?.id ?? null,
    synced_at: null,
    is_dirty: true,
    created_at: now,
    updated_at: now,
  };
  await storage.addAthleteAvailability(block);
  logger.info('[AvailabilityScreen] Recorded availability block', block.id);
}

/** Gives whether the block lies on the device. */
export const recordAvailability = (recorded: Recorded): Promise<boolean> =>
  orTell('[AvailabilityScreen] Failed to record availability block', 'common.saveFailed', () =>
    storeAvailability(recorded),
  );

/**
 * The day counts still: whoever is back this evening was away today. All that had no end yet end together, and
 * one with an end alone.
 */
export function endAbsence(block: AthleteAvailability, today: string): Promise<boolean> {
  const { id, athlete_id: athleteId, ends_on } = block;
  return orTell(
    '[AvailabilityScreen] Failed to close availability block',
    'common.saveFailed',
    async () => {
      if (ends_on) await storage.updateAthleteAvailability(id, { ends_on: today });
      else await storage.endOpenAvailabilities(athleteId, today);
      logger.info('[AvailabilityScreen] Closed availability blocks of', athleteId);
    },
  );
}

/**
 * Only who recorded a block may delete it. Others call off what has yet to begin: it ends before its first day.
 */
export async function askToDeleteAvailability(
  { id, state, starts_on }: AthleteAvailability,
  isOwn: boolean,
): Promise<void> {
  const { t } = i18n;
  const isSure = await confirm({
    title: t('availability.deleteTitle'),
    about: stateText(t, state),
    message: t('availability.deleteWarning'),
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  if (!isSure) return;
  await orTell(
    '[AvailabilityScreen] Failed to delete availability block',
    'common.deleteFailed',
    () =>
      isOwn
        ? storage.deleteAthleteAvailability(id)
        : storage.updateAthleteAvailability(id, { ends_on: dayAfter(starts_on, -1) }),
  );
}
