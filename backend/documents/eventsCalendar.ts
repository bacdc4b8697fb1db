import type { Event } from '@/features/events/model/event';
import type { Language } from '@/i18n/languages';
import { daysOf } from './documentDays';
import { documentTexts } from './documentTexts';

/** Whole days. A calendar that has an event already changes it by its id. */
export function eventsCalendar(events: readonly Event[], language: Language): string {
  const lines = events.flatMap((event) => entryLines(event, language));
  return ['BEGIN:VCALENDAR', 'VERSION:2.0', 'PRODID:-//Kestrova//Events//EN', ...lines]
    .concat('END:VCALENDAR')
    .map((line) => `${folded(line)}\r\n`)
    .join('');
}

function entryLines(event: Event, language: Language): string[] {
  const days = daysOf(event);
  if (!days) return [];
  const changedAt = new Date(event.synced_at ?? Date.now()).toISOString();
  const fields = {
    UID: event.id,
    DTSTAMP: changedAt.replace(/[-:]|\.\d+/g, ''),
    SEQUENCE: event.revision,
    'DTSTART;VALUE=DATE': dateOf(days.first),
    // The day after the last one.
    'DTEND;VALUE=DATE': dateOf(new Date(days.last.getTime() + 86_400_000)),
    SUMMARY: event.name,
    LOCATION: event.location,
    DESCRIPTION: event.notes,
    CATEGORIES: documentTexts[language].eventTypes[event.event_type],
  };
  const lines = Object.entries(fields).flatMap(([name, value]) =>
    value ? `${name}:${escaped(String(value))}` : [],
  );
  return ['BEGIN:VEVENT', ...lines, 'END:VEVENT'];
}

const dateOf = (day: Date) => day.toISOString().slice(0, 10).replaceAll('-', '');

const escaped = (text: string) =>
  text
    .replace(/[\\;,]/g, '\\$&')
    .replace(/\r\n|\r|\n/g, '\\n')
    .replace(/\p{Cc}/gu, ' ');

/** A line has 75 bytes at most; the rest of it follows after a space. */
function folded(line: string): string {
  let text = '';
  let length = 0;
  for (const letter of line) {
    const size = Buffer.byteLength(letter);
    if (length + size > 75) {
      text += '\r\n ';
      length = 1;
    }
    text += letter;
    length += size;
  }
  return text;
}
