import { searchFor } from '@/shared/search';
import type { Team } from './team';

/** By name. */
export function searchTeams(teams: readonly Team[], search: string): Team[] {
  const isFound = searchFor(search);
  return teams
    .filter((team) => isFound(team.name, team.description))
    .sort((one, other) => one.name.localeCompare(other.name));
}
