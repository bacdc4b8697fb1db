import { rowsBy } from '@/data/rows';
import type { Athlete } from '@/features/athletes/model/athlete';
import type { AthleteTeam } from './model/team';

/** Guests too, and athletes who aren't on this device. */
export const memberIds = (athleteTeams: readonly AthleteTeam[], teamId: string) =>
  new Set(rowsBy(athleteTeams, 'team_id', teamId).map(({ athlete_id }) => athlete_id));

interface Records {
  athletes: readonly Athlete[];
  athleteTeams: readonly AthleteTeam[];
}

/** Archived ones too. */
export function membersOfTeam({ athletes, athleteTeams }: Records, teamId: string): Athlete[] {
  const ids = memberIds(athleteTeams, teamId);
  return athletes.filter(({ id, is_guest }) => !is_guest && ids.has(id));
}

/** Whether the user may take the athlete into teams. */
export function isForTeams(athlete: Athlete, userId: string | undefined): boolean {
  const { is_guest, is_shared, user_id } = athlete;
  return !is_guest && (is_shared === true || String(user_id) === String(userId));
}
