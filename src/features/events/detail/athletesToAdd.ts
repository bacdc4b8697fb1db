import { rowsBy } from '@/data/rows';
import type { Athlete } from '@/features/athletes/model/athlete';
import { compareByName } from '@/features/athletes/model/rosterOrder';
import type { AthleteTeam, Team } from '@/features/teams/model/team';
import type { EventAthlete } from '../model/eventAthlete';

interface Records {
  athletes: readonly Athlete[];
  athleteTeams: readonly AthleteTeam[];
  /** Of the event. */
  entries: readonly EventAthlete[];
}

/** Who can still be entered in an event. */
export function athletesToAdd(
  { athletes, athleteTeams, entries }: Records,
  { search, teamId }: { search: string; teamId: string | null },
): Athlete[] {
  const entered = new Set(entries.map((entry) => entry.athlete_id));
  const members =
    teamId && new Set(rowsBy(athleteTeams, 'team_id', teamId).map((each) => each.athlete_id));
  const wanted = search.trim() && search.toLowerCase();
  const fits = ({ firstname, lastname }: Athlete) =>
    [firstname, lastname].some((name) => name?.toLowerCase().includes(wanted));
  return athletes
    .filter(
      (athlete) =>
        !athlete.is_guest &&
        !entered.has(athlete.id) &&
        (!members || members.has(athlete.id)) &&
        fits(athlete),
    )
    .sort((one, other) => compareByName(one, other, 'firstname'));
}

/** Teams by which the athletes can be narrowed down. */
export function teamsOfAthletes(
  teams: readonly Team[],
  athleteTeams: readonly AthleteTeam[],
  athletes: readonly Athlete[],
): Team[] {
  const regular = new Set(athletes.filter(({ is_guest }) => !is_guest).map(({ id }) => id));
  const filled = new Set(
    athleteTeams.filter((each) => regular.has(each.athlete_id)).map((each) => each.team_id),
  );
  return teams.filter(({ id }) => filled.has(id));
}
