import type { Event } from '@/features/events/model/event';
import type { Language } from '@/i18n/languages';
import { daysOf } from './documentDays';
import { documentTexts } from './documentTexts';
import { writeCsv } from './writeCsv';

export function eventsCsv(events: readonly Event[], language: Language): string {
  const texts = documentTexts[language];
  const { event, from, to, type, location, notes } = texts;
  const rows = events.map((row) => {
    const days = daysOf(row);
    return [
      row.name,
      dayKey(days?.first),
      dayKey(days?.last),
      texts.eventTypes[row.event_type] ?? row.event_type,
      row.location,
      row.notes,
    ];
  });
  return writeCsv([[event, from, to, type, location, notes], ...rows], language);
}

const dayKey = (day: Date | undefined) => day?.toISOString().slice(0, 10);
