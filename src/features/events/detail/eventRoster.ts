import { rowsBy } from '@/data/rows';
import type { Athlete } from '@/features/athletes/model/athlete';
import { type AthleteSortOrder, compareByName } from '@/features/athletes/model/rosterOrder';
import { compareBibs } from '../model/compareBibs';
import type { Event } from '../model/event';
import type { EventAthlete } from '../model/eventAthlete';
import { rosterAthleteIdsForEvent } from '../rosterAthleteIdsForEvent';

export interface RosterRow {
  athleteId: string;
  /** This device may not have the athlete. */
  athlete?: Athlete;
  /** Without one the user sees the event through this athlete. */
  entry?: EventAthlete;
}

interface Records {
  athletes: readonly Athlete[];
  eventAthletes: readonly EventAthlete[];
}

/** Who takes part; whoever has finished comes last. */
export function eventRoster(
  event: Event,
  { athletes, eventAthletes }: Records,
  order: AthleteSortOrder,
): RosterRow[] {
  const entries = rowsBy(eventAthletes, 'event_id', event.id);
  return rosterAthleteIdsForEvent(event, eventAthletes)
    .map((athleteId) => ({
      athleteId,
      athlete: rowsBy(athletes, 'id', athleteId)[0],
      entry: entries.find((entry) => entry.athlete_id === athleteId),
    }))
    .filter(({ athlete, entry }) => athlete || entry)
    .sort((one, other) => byFinish(one, other) || compareRows(one, other, order));
}

const byFinish = (one: RosterRow, other: RosterRow) =>
  Number(one.entry?.is_finished ?? false) - Number(other.entry?.is_finished ?? false);

function compareRows(one: RosterRow, other: RosterRow, order: AthleteSortOrder): number {
  const byName = () =>
    compareByName(one.athlete ?? {}, other.athlete ?? {}, order === 'bib' ? 'lastname' : order);
  if (order !== 'bib') return byName();
  const [bib, otherBib] = [one.entry?.bib_number, other.entry?.bib_number];
  const byBib = bib && otherBib ? compareBibs(bib, otherBib) : Number(!bib) - Number(!otherBib);
  return byBib || byName();
}

export type ResultOfRoster = RosterRow & Required<Pick<RosterRow, 'entry'>>;

/** Whoever has a rank or a time: by rank, then by time. */
export function resultRows(roster: readonly RosterRow[]): ResultOfRoster[] {
  const last = Number.MAX_SAFE_INTEGER;
  const rank = ({ entry }: ResultOfRoster) => entry.rank ?? last;
  const time = ({ entry }: ResultOfRoster) => entry.finish_time_ms ?? last;
  return roster
    .filter((row): row is ResultOfRoster => row.entry !== undefined)
    .filter(({ entry }) => entry.rank != null || entry.finish_time_ms != null)
    .sort((one, other) => rank(one) - rank(other) || time(one) - time(other));
}
