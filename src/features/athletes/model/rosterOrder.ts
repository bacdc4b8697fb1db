import type { Athlete } from './athlete';

/** In the order in which pickers offer them. */
export const ATHLETE_SORT_ORDERS = ['bib', 'lastname', 'firstname'] as const;
export type AthleteSortOrder = (typeof ATHLETE_SORT_ORDERS)[number];

/** An athlete, with the bib of the event that the list is about. */
export interface RosterEntry {
  bib?: string | null;
  firstname?: string | null;
  lastname?: string | null;
}

const runsOf = (text: string) => text.toLowerCase().match(/\d+|\D+/g) ?? [];
const withoutLeadingZeros = (run: string) => run.replace(/^0+(?=\d)/, '');
const byCodeUnits = (one: string, other: string) => (one < other ? -1 : one > other ? 1 : 0);

/** "2" before "10", and both before "b". Numbers of any length compare exactly. */
export function compareNaturally(one: string, other: string): number {
  const [runs, others] = [runsOf(one), runsOf(other)];
  for (const [place, run] of runs.entries()) {
    const next = others[place];
    if (next === undefined) break;
    const result =
      /^\d/.test(run) && /^\d/.test(next) ? compareDigits(run, next) : byCodeUnits(run, next);
    if (result !== 0) return result;
  }
  return runs.length - others.length;
}

function compareDigits(one: string, other: string): number {
  const [first, second] = [withoutLeadingZeros(one), withoutLeadingZeros(other)];
  return first.length - second.length || byCodeUnits(first, second);
}

export function compareByName(
  one: RosterEntry,
  other: RosterEntry,
  leading: 'lastname' | 'firstname',
): number {
  const compare = (key: 'lastname' | 'firstname') => {
    const [first, second] = [one, other].map((entry) => (entry[key] ?? '').trim().toLowerCase());
    return first!.localeCompare(second!);
  };
  return compare(leading) || compare(leading === 'lastname' ? 'firstname' : 'lastname');
}

/** Whoever has no bib comes last. */
export function compareByBib(one: RosterEntry, other: RosterEntry): number {
  const byBib =
    one.bib && other.bib
      ? compareNaturally(one.bib, other.bib)
      : Number(!one.bib) - Number(!other.bib);
  return byBib || compareByName(one, other, 'lastname');
}

export function compareRosterEntries(
  one: RosterEntry,
  other: RosterEntry,
  order: AthleteSortOrder,
): number {
  return order === 'lastname' || order === 'firstname'
    ? compareByName(one, other, order)
    : compareByBib(one, other);
}

export function isArchivedAthlete({ archived_at }: Pick<Athlete, 'archived_at'>): boolean {
  return Boolean(archived_at);
}

export function partitionArchivedAthletes<Item extends Pick<Athlete, 'archived_at'>>(
  athletes: readonly Item[],
): { active: Item[]; archived: Item[] } {
  const active: Item[] = [];
  const archived: Item[] = [];
  for (const athlete of athletes) (isArchivedAthlete(athlete) ? archived : active).push(athlete);
  return { active, archived };
}
