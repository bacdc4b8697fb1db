import type { Athlete } from '@/features/athletes/model/athlete';
import { finishTimeMsToString } from '@/shared/durations';
import type { EntryDetails } from '../commands';
import type { EventAthlete } from '../model/eventAthlete';
import { isNoFinishTime, parseFinishTime } from '../model/finishTime';

/** As the user types them. */
export interface EntryFields {
  bib: string;
  rank: string;
  finishTime: string;
  notes: string;
  /** Of a guest. */
  firstname: string;
  lastname: string;
}

export function entryFieldsOf(entry: EventAthlete | undefined, athlete: Athlete): EntryFields {
  return {
    bib: entry?.bib_number ?? '',
    rank: String(entry?.rank ?? ''),
    finishTime: finishTimeMsToString(entry?.finish_time_ms),
    notes: entry?.notes ?? '',
    firstname: athlete.firstname ?? '',
    lastname: athlete.lastname ?? '',
  };
}

export function entryDetailsOf({ bib, rank, finishTime, notes }: EntryFields): EntryDetails {
  return {
    bib_number: bib || null,
    rank: rank.trim() ? Number(rank) : null,
    finish_time_ms: parseFinishTime(finishTime),
    notes: notes || null,
  };
}

/** A nameless guest keeps the former first name; the last name may be empty. */
export function guestNameOf(
  { firstname, lastname }: EntryFields,
  before: Athlete,
): Pick<Athlete, 'firstname' | 'lastname'> {
  return { firstname: firstname.trim() || before.firstname, lastname: lastname.trim() };
}

export function problemInEntry({ rank, finishTime }: EntryFields) {
  if (rank.trim() && !/^0*[1-9]\d*$/.test(rank.trim())) return 'events.invalidRank';
  return isNoFinishTime(finishTime) ? 'events.invalidFinishTime' : null;
}
