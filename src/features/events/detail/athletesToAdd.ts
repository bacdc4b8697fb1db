import type { Athlete } from '@/features/athletes/model/athlete';
import { compareByName } from '@/features/athletes/model/rosterOrder';
import type { AthleteTeam } from '@/features/teams/model/team';
import { type AthleteQuery, findAthletes } from '../findAthletes';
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
  query: AthleteQuery,
): Athlete[] {
  const entered = new Set(entries.map((entry) => entry.athlete_id));
  const free = athletes.filter(({ id, is_guest }) => !is_guest && !entered.has(id));
  return findAthletes(free, athleteTeams, query).sort((one, other) =>
    compareByName(one, other, 'firstname'),
  );
}
