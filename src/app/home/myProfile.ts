import { rowsBy } from '@/data/rows';
import type { User } from '@/features/account/model/user';
import type { Athlete } from '@/features/athletes/model/athlete';
import { ownConnection } from '@/features/athletes/ownConnection';
import type { AthleteConnection } from '@/features/sharing/model/athleteConnection';

export interface MyProfile {
  athleteId: string;
  /** Empty when nobody has told it. */
  displayName: string;
  initial: string;
  coachName?: string | null;
}

/** Who the signed-in user is as an athlete, through a coach's roster or their own. */
export function myProfile(
  user: User | null,
  athleteConnections: readonly AthleteConnection[],
  athletes: readonly Athlete[],
): MyProfile | null {
  if (!user) return null;
  const connection = ownConnection({ user, athleteConnections, athletes });
  const athleteId = connection?.athlete_id ?? user.my_athlete_id;
  if (!athleteId || rowsBy(athletes, 'id', athleteId).length === 0) return null;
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
