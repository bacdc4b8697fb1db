import type { Event } from '@/features/events/model/event';
import type { Language } from '@/i18n/languages';
import { daysOf } from './documentDays';
import { documentTexts } from './documentTexts';

/** Spreadsheets take the byte order mark for UTF-8, and part cells as is usual in their region. */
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
  const separator = language === 'en' ? ',' : ';';
  return `\uFEFF${[[event, from, to, type, location, notes], ...rows]
    .map((cells) => `${cells.map(cell).join(separator)}\r\n`)
    .join('')}`;
}

const dayKey = (day: Date | undefined) => day?.toISOString().slice(0, 10);

function cell(value: unknown): string {
  const text = String(value ?? '');
  // A spreadsheet would run it as a formula.
  const harmless = /^[=+\-@]/.test(text) ? `'${text}` : text;
  return /[",;\r\n]/.test(harmless) ? `"${harmless.replaceAll('"', '""')}"` : harmless;
}
