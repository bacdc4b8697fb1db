import { compareTexts } from '@/shared/compareTexts';
import { searchFor } from '@/shared/search';
import type { Athlete } from './athlete';
import { athleteName } from './athleteName';
import { partitionArchivedAthletes } from './rosterOrder';

/** Guests belong to their event. Sorted once, however often it is searched. */
export function sortedRoster(athletes: readonly Athlete[]): Athlete[] {
  return athletes
    .filter((athlete) => !athlete.is_guest)
    .map((athlete) => ({ athlete, key: athleteName(athlete).toLowerCase() }))
    .sort((one, other) => compareTexts(one.key, other.key))
    .map(({ athlete }) => athlete);
}

/** Whether an athlete is meant, by either name or both, in any order. */
export function searchByName(typed: string): (athlete: Athlete) => boolean {
  const isFound = searchFor(typed);
  return ({ firstname, lastname }) =>
    isFound(athleteName({ firstname, lastname }), `${lastname ?? ''} ${firstname}`);
}

export function searchRoster(roster: readonly Athlete[], search: string) {
  return partitionArchivedAthletes(roster.filter(searchByName(search)));
}
