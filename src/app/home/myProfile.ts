import { rowsBy } from '@/data/rows';
import type { User } from '@/features/account/model/user';
import type { Athlete } from '@/features/athletes/model/athlete';
import type { AthleteConnection } from '@/features/sharing/model/athleteConnection';

export interface MyProfile {
  athleteId: string;
  /** Empty when nobody has told it. */
  displayName: string;
  initial: string;
  coachName?: string | null;
}

/**
 * Who the signed-in user is as an athlete, through a coach's roster or their own. One who isn't there could
 * not be opened: the access has ended, or not begun yet.
 */
export function myProfile(
  user: User | null,
  connections: readonly AthleteConnection[],
  athletes: readonly Athlete[],
): MyProfile | null {
  if (!user) return null;
  const isThere = (id: string | null | undefined) => rowsBy(athletes, 'id', id).length > 0;
  const connection = connections.find(
    ({ status, user_id, athlete_id }) =>
      status === 'accepted' && String(user_id) === String(user.id) && isThere(athlete_id),
  );
  const athleteId = connection?.athlete_id ?? user.my_athlete_id;
  if (!athleteId || !isThere(athleteId)) return null;
  const { firstname, lastname, full_name, coach } = connection?.athlete ?? {};
  const joinedName = [firstname, lastname].filter(Boolean).join(' ').trim();
  const [initial = '?'] = firstname || user.name || '';
  return {
    athleteId,
    displayName: full_name || joinedName || user.name || '',
    initial: initial.toUpperCase(),
    coachName: coach?.name,
  };
}
