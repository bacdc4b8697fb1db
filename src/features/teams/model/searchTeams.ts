import type { Team } from './team';

/** By name. Matches what was typed as it was typed, blanks included. */
export function searchTeams(teams: readonly Team[], search: string): Team[] {
  const typed = search.toLowerCase();
  const isFound = ({ name, description }: Team) =>
    [name, description].some((text) => text?.toLowerCase().includes(typed));
  return teams
    .filter((team) => !typed.trim() || isFound(team))
    .sort((one, other) => one.name.localeCompare(other.name));
}
