import { toDateString } from '@/shared/days';
import type { Event, EventType } from './event';
import { isMultiDayEvent } from './eventDates';

/** An event as its form holds it. */
interface EventFields {
  name: string;
  location: string;
  event_date: string;
  end_date: string | null;
  event_type: EventType;
  notes: string;
}

export function fieldsOf(event: Event | undefined, initialDate?: string): EventFields {
  return {
    name: event?.name ?? '',
    location: event?.location ?? '',
    event_date: event?.event_date ?? initialDate ?? toDateString(new Date()),
    end_date: event?.end_date ?? null,
    event_type: event?.event_type ?? 'training',
    notes: event?.notes ?? '',
  };
}

/** A form whose event is gone never makes a new one in its place. */
export function eventSaveMode(hasId: boolean, isFound: boolean): 'create' | 'update' | 'blocked' {
  if (!hasId) return 'create';
  return isFound ? 'update' : 'blocked';
}

export function detailsOf(fields: EventFields) {
  const { event_date, end_date } = fields;
  return {
    ...fields,
    name: fields.name.trim(),
    location: fields.location.trim() || null,
    end_date: isMultiDayEvent(event_date, end_date) ? end_date : null,
    notes: fields.notes.trim() || null,
  };
}

/** The last day moves along when the first one passes it. */
export function withFirstDay({ end_date }: EventFields, event_date: string): Partial<EventFields> {
  return { event_date, end_date: end_date && end_date < event_date ? event_date : end_date };
}
