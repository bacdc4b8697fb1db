import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { apiClient } from '@/server/apiClient';
import { sendNewRecord } from '@/server/sendNewRecord';
import { confirm, showDialog } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { orTell } from '@/ui/orTell';
import type { Athlete } from './model/athlete';
import { athleteName } from './model/athleteName';

/** Makes an event's guest a regular athlete of the squad, after a question. */
export async function askToPromoteGuest(guest: Athlete): Promise<void> {
  const { t } = i18n;
  if (!useStore.getState().isOnline) {
    showDialog({ title: t('common.offline'), message: t('athletes.promoteOffline') });
    return;
  }
  const isSure = await confirm({
    title: t('athletes.promoteTitle'),
    message: t('athletes.promoteConfirm', { name: athleteName(guest) }),
    confirmText: t('athletes.promote'),
  });
  if (!isSure) return;
  const isDone = await orTell(
    '[AthleteDetail] Failed to promote athlete:',
    'athletes.promoteFailed',
    () => promote(guest.id),
  );
  if (!isDone) return;
  showDialog({ title: t('athletes.promoteSuccessTitle'), message: t('athletes.promoteSuccess') });
}

async function promote(id: string): Promise<void> {
  await sendNewRecord('athletes', id);
  const answer = (await apiClient.post(`/athletes/${encodeURIComponent(id)}/promote`)) as {
    data?: Partial<Athlete>;
  };
  const { updated_at, synced_at } = answer?.data ?? {};
  // An edit that still waits in the queue would make a guest of the athlete again.
  const is_dirty = (await storage.getPendingChanges()).some(
    (change) => change.type === 'athlete' && change.id === id,
  );
  const patch: Partial<Athlete> = {
    is_guest: false,
    guest_event_id: null,
    ...(updated_at && { updated_at }),
    ...(synced_at && !is_dirty && { synced_at }),
    is_dirty,
  };
  await storage.updateAthlete(id, patch);
  logger.info('[AthleteDetail] Promoted guest athlete:', id);
}
