import { rowsBy } from '@/data/rows';
import type { AppState } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { compareBibs } from '@/features/events/model/compareBibs';
import { canRecordForAthlete, entryOf, offeredAthletes } from '../recorder/recordingRights';

/**
 * Numbered bibs in their order; all others stay where their names put them. First comes whom the
 * pane still records for although somebody took them off the start list.
 */
export function paneAthletes(
  records: AppState,
  eventId: string,
  chosenId: string | null,
): Athlete[] {
  const numberOf = (athlete: Athlete) => entryOf(records, athlete.id, eventId)?.bib_number ?? '';
  const isNumbered = (athlete: Athlete) => !Number.isNaN(Number.parseInt(numberOf(athlete), 10));
  const athletes = offeredAthletes(records, eventId);
  const numbered = athletes
    .filter(isNumbered)
    .sort((one, other) => compareBibs(numberOf(one), numberOf(other)));
  const unlisted = rowsBy(records.athletes, 'id', chosenId).filter(
    (athlete) => !athletes.includes(athlete) && canRecordForAthlete(records, athlete.id, eventId),
  );
  return [...unlisted, ...numbered, ...athletes.filter((athlete) => !isNumbered(athlete))];
}
