import { diary as cs } from '@/i18n/cs/diary';
import { diary as de } from '@/i18n/de/diary';
import { diary as en } from '@/i18n/en/diary';
import { diary as fr } from '@/i18n/fr/diary';
import type { Language } from '@/i18n/languages';
import { diary as pl } from '@/i18n/pl/diary';

/** The app's own words, for what the server writes. */
export const diaryTexts: Record<Language, Omit<typeof en, 'templates'>> = { en, cs, de, pl, fr };

/** The name of a code; one that a newer app has written shows as it is. */
export const nameOf = (names: Record<string, string>, code: string | null | undefined) =>
  code == null ? '' : (names[code] ?? code);
