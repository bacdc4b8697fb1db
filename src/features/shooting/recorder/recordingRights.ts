import { rowsBy } from '@/data/rows';
import type { AppState } from '@/data/store/useStore';
import { athletePermissionsIn } from '@/features/athletes/athletePermissions';
import type { Athlete } from '@/features/athletes/model/athlete';
import { compareBibs } from '@/features/events/model/compareBibs';
import type { Event } from '@/features/events/model/event';
import { eventAccess } from '@/features/events/model/eventAccess';
import type { EventAthlete } from '@/features/events/model/eventAthlete';
import type { ShootingSession } from '../model/shootingSession';

type MaybeId = string | null | undefined;

const isSameId = (one: MaybeId, other: MaybeId) =>
  one != null && other != null && String(one) === String(other);

type Records = Parameters<typeof athletePermissionsIn>[0] &
  Pick<AppState, 'events' | 'eventAthletes'>;

/** The athlete's editors, and the event's for whoever is entered in it. */
export function canRecordForAthlete(
  records: Records,
  athleteId: MaybeId,
  eventId: MaybeId,
): boolean {
  if (athletePermissionsIn(records, athleteId).canEdit) return true;
  const event = rowsBy(records.events, 'id', eventId)[0];
  return (
    eventAccess(event, records.user?.id).canEdit &&
    entryOf(records, athleteId, eventId) !== undefined
  );
}

/** The event's editors record no longer for an athlete whom somebody took off its list. */
export function isOffList(records: Records, athleteId: MaybeId, eventId: MaybeId): boolean {
  const event = rowsBy(records.events, 'id', eventId)[0];
  return (
    athleteId != null &&
    eventAccess(event, records.user?.id).canEdit &&
    !canRecordForAthlete(records, athleteId, eventId)
  );
}

export function entryOf(
  { eventAthletes }: Pick<AppState, 'eventAthletes'>,
  athleteId: MaybeId,
  eventId: MaybeId,
): EventAthlete | undefined {
  return eventId == null
    ? undefined
    : rowsBy(eventAthletes, 'athlete_id', athleteId).find((entry) =>
        isSameId(entry.event_id, eventId),
      );
}

const nameKey = ({ firstname, lastname }: Athlete) =>
  `${firstname ?? ''} ${lastname ?? ''}`.trim().toLowerCase();

/** Whom the user may record for; within an event those still to shoot first, by bib. */
export function offeredAthletes(records: AppState, eventId: MaybeId): Athlete[] {
  const named = records.athletes
    .filter(
      (athlete) =>
        !athlete.archived_at &&
        (eventId ? entryOf(records, athlete.id, eventId) : !athlete.is_guest) &&
        canRecordForAthlete(records, athlete.id, eventId),
    )
    .sort((one, other) => nameKey(one).localeCompare(nameKey(other)));
  if (!eventId) return named;
  const entries = new Map(named.map(({ id }) => [id, entryOf(records, id, eventId)!]));
  return named.sort((one, other) => byStart(entries.get(one.id)!, entries.get(other.id)!));
}

function byStart(one: EventAthlete, other: EventAthlete): number {
  const finished = Number(one.is_finished ?? false) - Number(other.is_finished ?? false);
  if (finished !== 0) return finished;
  if (!one.bib_number || !other.bib_number) {
    return Number(!one.bib_number) - Number(!other.bib_number);
  }
  return compareBibs(one.bib_number, other.bib_number);
}

export function offeredEvents(records: AppState, athleteId: MaybeId): Event[] {
  return records.events.filter(
    (event) =>
      !event.is_derived && (!athleteId || entryOf(records, athleteId, event.id) !== undefined),
  );
}

export function canDeleteShootingSession(
  session: Pick<ShootingSession, 'user_id' | 'athlete_id'> | undefined,
  athletes: readonly Athlete[],
  userId: MaybeId,
): boolean {
  if (!session || !userId) return false;
  const athlete = rowsBy(athletes, 'id', session.athlete_id)[0];
  return isSameId(session.user_id, userId) || isSameId(athlete?.user_id, userId);
}
