import { rowsBy } from '@/data/rows';
import type { User } from '@/features/account/model/user';
import type { AthleteConnection } from '@/features/sharing/model/athleteConnection';
import type { Athlete } from './model/athlete';

interface Records {
  user: User | null;
  athleteConnections: readonly AthleteConnection[];
  athletes: readonly Athlete[];
}

/**
 * Through which the user is an athlete of a coach's; of several, the one marked as "me". An athlete who isn't
 * there could not be opened: the access has ended, or not begun yet.
 */
export function ownConnection({
  user,
  athleteConnections,
  athletes,
}: Records): AthleteConnection | undefined {
  if (!user) return undefined;
  const own = athleteConnections.filter(
    ({ status, user_id, athlete_id }) =>
      status === 'accepted' &&
      String(user_id) === String(user.id) &&
      rowsBy(athletes, 'id', athlete_id).length > 0,
  );
  return own.find(({ athlete_id }) => athlete_id === user.my_athlete_id) ?? own[0];
}

/** Who keeps the profile, where the user is its athlete. */
export const coachOf = (
  { athleteConnections }: Pick<Records, 'athleteConnections'>,
  athleteId: string,
): string | null | undefined =>
  rowsBy(athleteConnections, 'athlete_id', athleteId).find(({ status }) => status === 'accepted')
    ?.athlete?.coach?.name;
