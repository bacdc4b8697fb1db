import { events as csEvents } from '@/i18n/cs/events';
import { events as deEvents } from '@/i18n/de/events';
import { events as enEvents } from '@/i18n/en/events';
import { events as frEvents } from '@/i18n/fr/events';
import type { Language } from '@/i18n/languages';
import { events as plEvents } from '@/i18n/pl/events';

const en = {
  event: 'Event',
  from: 'From',
  to: 'To',
  type: 'Type',
  location: 'Location',
  notes: 'Notes',
  eventTypes: enEvents.types as Record<string, string>,
};

/** The words of the exported files. */
export const documentTexts: Record<Language, typeof en> = {
  en,
  cs: {
    event: 'Akce',
    from: 'Od',
    to: 'Do',
    type: 'Typ',
    location: 'Místo',
    notes: 'Poznámky',
    eventTypes: csEvents.types,
  },
  de: {
    event: 'Veranstaltung',
    from: 'Von',
    to: 'Bis',
    type: 'Art',
    location: 'Ort',
    notes: 'Notizen',
    eventTypes: deEvents.types,
  },
  pl: {
    event: 'Wydarzenie',
    from: 'Od',
    to: 'Do',
    type: 'Rodzaj',
    location: 'Miejsce',
    notes: 'Notatki',
    eventTypes: plEvents.types,
  },
  fr: {
    event: 'Événement',
    from: 'Du',
    to: 'Au',
    type: 'Type',
    location: 'Lieu',
    notes: 'Notes',
    eventTypes: frEvents.types,
  },
};
