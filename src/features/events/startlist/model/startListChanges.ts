import type { EventAthlete } from '@/features/events/model/eventAthlete';
import { parseStartClock, startClockText } from '@/features/events/model/startClock';

/** What a start list says of an athlete. */
export interface StartListDetails {
  bib: string | null;
  startTime: string | null;
}

export function findRosterRow(
  entries: readonly EventAthlete[],
  eventId: string,
  athleteId: string,
): EventAthlete | undefined {
  return entries.find(
    ({ event_id, athlete_id, deleted_at }) =>
      String(event_id) === String(eventId) &&
      String(athlete_id) === String(athleteId) &&
      !deleted_at,
  );
}

/** What the list would change in an entry; null when it says nothing new. It never clears a field. */
export function startListChanges(
  entry: Pick<EventAthlete, 'bib_number' | 'start_time'>,
  { bib, startTime }: StartListDetails,
): Pick<EventAthlete, 'bib_number' | 'start_time'> | null {
  const [bib_number, start_time] = [bib?.trim(), startTime?.trim()];
  const changes = {
    ...(bib_number && bib_number !== String(entry.bib_number ?? '').trim() && { bib_number }),
    ...(start_time && comparable(start_time) !== comparable(entry.start_time) && { start_time }),
  };
  return Object.keys(changes).length > 0 ? changes : null;
}

/** "9:05" and "09:05:00" are the same time. */
function comparable(time: string | null | undefined): string {
  const clock = parseStartClock(time);
  return clock ? startClockText(clock) : (time ?? '').trim();
}
