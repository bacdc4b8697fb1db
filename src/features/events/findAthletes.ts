import { rowsBy } from '@/data/rows';
import type { Athlete } from '@/features/athletes/model/athlete';
import { searchByName } from '@/features/athletes/model/roster';
import type { AthleteTeam, Team } from '@/features/teams/model/team';

export interface AthleteQuery {
  search: string;
  teamId: string | null;
}

/** Those with the text in one of their names, and of the team when there is one. */
export function findAthletes(
  athletes: readonly Athlete[],
  athleteTeams: readonly AthleteTeam[],
  { search, teamId }: AthleteQuery,
): Athlete[] {
  const members =
    teamId && new Set(rowsBy(athleteTeams, 'team_id', teamId).map((each) => each.athlete_id));
  const isFound = searchByName(search);
  return athletes.filter((athlete) => (!members || members.has(athlete.id)) && isFound(athlete));
}

/** Teams by which the athletes can be narrowed down. */
export function teamsOfAthletes(
  teams: readonly Team[],
  athleteTeams: readonly AthleteTeam[],
  athletes: readonly Athlete[],
): Team[] {
  const offered = new Set(athletes.map(({ id }) => id));
  const filled = new Set(
    athleteTeams.filter((each) => offered.has(each.athlete_id)).map((each) => each.team_id),
  );
  return teams.filter(({ id }) => filled.has(id));
}
