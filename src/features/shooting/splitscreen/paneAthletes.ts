import type { AppState } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { compareBibs } from '@/features/events/model/compareBibs';
import { entryOf, offeredAthletes } from '../recorder/recordingRights';

/** Numbered bibs in their order; all others stay where their names put them. */
export function paneAthletes(records: AppState, eventId: string): Athlete[] {
  const numberOf = (athlete: Athlete) => entryOf(records, athlete.id, eventId)?.bib_number ?? '';
  const isNumbered = (athlete: Athlete) => !Number.isNaN(Number.parseInt(numberOf(athlete), 10));
  const athletes = offeredAthletes(records, eventId);
  const numbered = athletes
    .filter(isNumbered)
    .sort((one, other) => compareBibs(numberOf(one), numberOf(other)));
  return [...numbered, ...athletes.filter((athlete) => !isNumbered(athlete))];
}
