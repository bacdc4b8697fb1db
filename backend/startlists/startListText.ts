import { events as cs } from '@/i18n/cs/events';
import { events as de } from '@/i18n/de/events';
import { events as en } from '@/i18n/en/events';
import { events as fr } from '@/i18n/fr/events';
import { events as pl } from '@/i18n/pl/events';
import type { Texts } from '../http/refusal';

type Key = 'errorEmpty' | 'errorFetch' | 'errorFile' | 'errorFileTooLarge' | 'notAllowed';

/** The words of the app's own import screen, which says the same. */
export const startListText = (key: Key): Texts => ({
  en: en.startListImport[key],
  cs: cs.startListImport[key],
  de: de.startListImport[key],
  pl: pl.startListImport[key],
  fr: fr.startListImport[key],
});
