import { generateId } from '@/app/shared/ids';
import { logger } from '@/app/shared/logger';
import { useStore } from '@/data/store/useStore';
import { setAsMe } from '@/features/athletes/ownProfile';
import { saveAthlete } from '@/features/athletes/saveAthlete';

export interface AthleteDraft {
  firstname: string;
  lastname: string;
  /** The athlete is the user, not somebody they coach. */
  isMe: boolean;
}

/** Fails only when the device can't store the athlete. */
export async function createFirstAthlete({ firstname, lastname, isMe }: AthleteDraft) {
  const { user, isOnline } = useStore.getState();
  const id = generateId();
  const changes = {
    firstname: firstname.trim(),
    lastname: lastname.trim(),
    birth_date: (isMe && user?.birth_date) || null,
    email: (isMe && user?.email) || null,
  };
  await saveAthlete({ id, userId: user?.id ?? '', changes });
  if (!isMe || !isOnline) return;
  try {
    await setAsMe(id);
  } catch (error) {
    logger.warn('[CreateAthleteStep] Failed to set my_athlete_id:', error);
  }
}
