import { common as csCommon } from '@/i18n/cs/common';
import { events as csEvents } from '@/i18n/cs/events';
import { shooting as csShooting } from '@/i18n/cs/shooting';
import { spoken as csSpoken } from '@/i18n/cs/spoken';
import { stats as csStats } from '@/i18n/cs/stats';
import { stopwatch as csStopwatch } from '@/i18n/cs/stopwatch';
import { common as deCommon } from '@/i18n/de/common';
import { events as deEvents } from '@/i18n/de/events';
import { shooting as deShooting } from '@/i18n/de/shooting';
import { spoken as deSpoken } from '@/i18n/de/spoken';
import { stats as deStats } from '@/i18n/de/stats';
import { stopwatch as deStopwatch } from '@/i18n/de/stopwatch';
import { common as enCommon } from '@/i18n/en/common';
import { events as enEvents } from '@/i18n/en/events';
import { shooting as enShooting } from '@/i18n/en/shooting';
import { spoken as enSpoken } from '@/i18n/en/spoken';
import { stats as enStats } from '@/i18n/en/stats';
import { stopwatch as enStopwatch } from '@/i18n/en/stopwatch';
import { common as frCommon } from '@/i18n/fr/common';
import { events as frEvents } from '@/i18n/fr/events';
import { shooting as frShooting } from '@/i18n/fr/shooting';
import { spoken as frSpoken } from '@/i18n/fr/spoken';
import { stats as frStats } from '@/i18n/fr/stats';
import { stopwatch as frStopwatch } from '@/i18n/fr/stopwatch';
import type { Language } from '@/i18n/languages';
import { common as plCommon } from '@/i18n/pl/common';
import { events as plEvents } from '@/i18n/pl/events';
import { shooting as plShooting } from '@/i18n/pl/shooting';
import { spoken as plSpoken } from '@/i18n/pl/spoken';
import { stats as plStats } from '@/i18n/pl/stats';
import { stopwatch as plStopwatch } from '@/i18n/pl/stopwatch';

const en = {
  startList: 'Start list',
  bib: 'Bib',
  athlete: 'Athlete',
  start: 'Start',
  target: 'Target',
  event: 'Event',
  from: 'From',
  to: 'To',
  type: 'Type',
  location: 'Location',
  notes: 'Notes',
  spoken: enSpoken,
  eventTypes: enEvents.types as Record<string, string>,
  shootingTypes: enShooting.types as Record<string, string>,
  stances: enShooting.stances,
  all: enCommon.all,
  date: enShooting.date,
  stats: enStats,
  stopwatch: enStopwatch,
};

export type DocumentTexts = typeof en;

/** The words of the exported files. */
export const documentTexts: Record<Language, DocumentTexts> = {
  en,
  cs: {
    startList: 'Startovní listina',
    bib: 'Číslo',
    athlete: 'Závodník',
    start: 'Start',
    target: 'Terč',
    event: 'Akce',
    from: 'Od',
    to: 'Do',
    type: 'Typ',
    location: 'Místo',
    notes: 'Poznámky',
    spoken: csSpoken,
    eventTypes: csEvents.types,
    shootingTypes: csShooting.types,
    stances: csShooting.stances,
    all: csCommon.all,
    date: csShooting.date,
    stats: csStats,
    stopwatch: csStopwatch,
  },
  de: {
    startList: 'Startliste',
    bib: 'Nr.',
    athlete: 'Athlet',
    start: 'Start',
    target: 'Scheibe',
    event: 'Termin',
    from: 'Von',
    to: 'Bis',
    type: 'Art',
    location: 'Ort',
    notes: 'Notizen',
    spoken: deSpoken,
    eventTypes: deEvents.types,
    shootingTypes: deShooting.types,
    stances: deShooting.stances,
    all: deCommon.all,
    date: deShooting.date,
    stats: deStats,
    stopwatch: deStopwatch,
  },
  pl: {
    startList: 'Lista startowa',
    bib: 'Numer',
    athlete: 'Zawodnik',
    start: 'Start',
    target: 'Tarcza',
    event: 'Wydarzenie',
    from: 'Od',
    to: 'Do',
    type: 'Rodzaj',
    location: 'Miejsce',
    notes: 'Notatki',
    spoken: plSpoken,
    eventTypes: plEvents.types,
    shootingTypes: plShooting.types,
    stances: plShooting.stances,
    all: plCommon.all,
    date: plShooting.date,
    stats: plStats,
    stopwatch: plStopwatch,
  },
  fr: {
    startList: 'Liste de départ',
    bib: 'Dossard',
    athlete: 'Athlète',
    start: 'Départ',
    target: 'Cible',
    event: 'Événement',
    from: 'Du',
    to: 'Au',
    type: 'Type',
    location: 'Lieu',
    notes: 'Notes',
    spoken: frSpoken,
    eventTypes: frEvents.types,
    shootingTypes: frShooting.types,
    stances: frShooting.stances,
    all: frCommon.all,
    date: frShooting.date,
    stats: frStats,
    stopwatch: frStopwatch,
  },
};
