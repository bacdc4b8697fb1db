import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { keepUser } from '@/features/account/keepUser';
import { i18n } from '@/i18n';
import { apiClient } from '@/server/apiClient';
import { sendNewRecord } from '@/server/sendNewRecord';
import { confirm } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { orTell } from '@/ui/orTell';
import type { Athlete } from './model/athlete';

// At most one athlete stands for the signed-in user. The server decides; the device follows.

export async function setAsMe(athleteId: string): Promise<void> {
  const others = useStore.getState().athletes.filter(({ id, is_me }) => is_me && id !== athleteId);
  await sendNewRecord('athletes', athleteId);
  await apiClient.setMyAthlete(athleteId);
  for (const { id } of others) await storage.updateAthlete(id, { is_me: false });
  await storage.updateAthlete(athleteId, { is_me: true });
  await keepMyAthlete(athleteId);
  logger.info('[AthleteDetail] Set is_me for athlete:', athleteId);
}

/** Holds at once on this device; the server hears of it as soon as there is a network. */
export async function setAsMeLater(athleteId: string): Promise<void> {
  await storage.queueConnectionAction({ type: 'mark_as_me', athleteId });
  await storage.updateAthlete(athleteId, { is_me: true });
  await keepMyAthlete(athleteId);
}

async function clearMe(athleteId: string): Promise<void> {
  await apiClient.clearMyAthlete();
  await storage.updateAthlete(athleteId, { is_me: false });
  await keepMyAthlete(null);
  logger.info('[AthleteDetail] Cleared is_me for athlete:', athleteId);
}

async function keepMyAthlete(my_athlete_id: string | null): Promise<void> {
  const { user } = useStore.getState();
  if (user) await keepUser({ ...user, my_athlete_id });
}

/** Asks before it takes the mark away. */
export async function toggleIsMe({ id, is_me }: Athlete): Promise<void> {
  const { t } = i18n;
  const isSure =
    !is_me ||
    (await confirm({
      title: t('athletes.clearMeTitle'),
      message: t('athletes.clearMeConfirm'),
      confirmText: t('common.confirm'),
      isDestructive: true,
    }));
  if (!isSure) return;
  const logLine = `[AthleteDetail] Failed to ${is_me ? 'clear' : 'set'} is_me:`;
  await orTell(logLine, 'athletes.setMeFailed', () => (is_me ? clearMe(id) : setAsMe(id)));
}
