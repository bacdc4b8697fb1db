import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import type { User } from '@/features/account/model/user';
import { setAsMe, setAsMeLater } from '@/features/athletes/ownProfile';
import { saveAthlete } from '@/features/athletes/saveAthlete';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import { plainLetters } from '@/shared/search';

export interface AthleteDraft {
  firstname: string;
  lastname: string;
  /** The athlete is the user, not somebody they coach. */
  isMe: boolean;
  /** The user has said so, or the contrary. */
  isAnswered?: boolean;
}

/** The last word is taken for the last name. */
function nameOf(user: User | null) {
  const words = user?.name.trim().split(/\s+/) ?? [];
  return { lastname: words.length > 1 ? words.pop()! : '', firstname: words.join(' ') };
}

/** Who is the user needs no typing of their name; whatever was typed stays. */
export function draftFor(user: User | null, isMe: boolean, draft?: AthleteDraft): AthleteDraft {
  const [own, none] = [nameOf(user), { firstname: '', lastname: '' }];
  const [before, after] = isMe ? [none, own] : [own, none];
  const isTyped =
    draft && (draft.firstname !== before.firstname || draft.lastname !== before.lastname);
  return { ...(isTyped ? draft : after), isMe };
}

/** A coach types the first of the squad over their own name, and doesn't see the box below. */
export function withFirstName(
  user: User | null,
  draft: AthleteDraft,
  firstname: string,
): AthleteDraft {
  const typed = plainLetters(firstname.trim());
  const isOwnName = (user?.name ?? '')
    .split(/\s+/)
    .map(plainLetters)
    .some((word) => word.startsWith(typed) || typed.startsWith(word));
  return { ...draft, firstname, isMe: draft.isAnswered ? draft.isMe : isOwnName };
}

/** Fails only when the device can't store the athlete. */
export async function createFirstAthlete({ firstname, lastname, isMe }: AthleteDraft) {
  const { user, isOnline, athletes } = useStore.getState();
  const ownId = isMe ? user?.next_profile_id : undefined;
  const id = ownId ?? generateId();
  const changes = {
    firstname: firstname.trim(),
    lastname: lastname.trim(),
    birth_date: (isMe && user?.birth_date) || null,
    email: (isMe && user?.email) || null,
  };
  // It may have come from another device, where its mark still waits.
  if (rowsBy(athletes, 'id', id).length === 0) {
    await saveAthlete({ id, userId: user?.id ?? '', changes }, { mayBeThere: Boolean(ownId) });
  }
  if (!isMe) return;
  if (!isOnline) return setAsMeLater(id);
  try {
    await setAsMe(id);
  } catch (error) {
    logger.warn('[CreateAthleteStep] Failed to set my_athlete_id:', error);
    await setAsMeLater(id);
  }
}
