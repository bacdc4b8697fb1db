import type { FormatterModule, i18n } from 'i18next';
import type { KeyValueStore } from '@/platform/keyValueStore.types';
import { writeNumber } from '@/shared/writeNumber';
import { en } from './en';
import { isSupportedLanguage, type Language } from './languages';

// Written by the storage service.
const LANGUAGE_KEY = '@kestrova:language';

/** What a browser loads when it is first shown. The first screens' English is there from the start. */
const texts: Record<Language, () => Promise<object>> = {
  en: async () => (await import('./en/later')).later,
  cs: async () => (await import('./cs')).cs,
  de: async () => (await import('./de')).de,
  pl: async () => (await import('./pl')).pl,
  fr: async () => (await import('./fr')).fr,
};

/** The numbers that a text gets are written as its language does. */
const numbersInTexts: FormatterModule = {
  type: 'formatter',
  init: () => {},
  add: () => {},
  addCached: () => {},
  format: (value, _format, language) =>
    typeof value === 'number' ? writeNumber(value, language ?? 'en') : value,
};

/** Has the English texts ready when it returns. The promise ends with the user's; it never fails. */
export async function startI18n(
  i18n: i18n,
  deviceLanguages: (string | null)[],
  store: Pick<KeyValueStore, 'getItem'>,
): Promise<void> {
  i18n.use(numbersInTexts).init({
    lng: 'en',
    fallbackLng: 'en',
    resources: { en: { translation: en } },
    // A colon in a key is text: there is one namespace.
    nsSeparator: false,
    interpolation: { escapeValue: false, alwaysFormat: true },
    // What is shown already may say something that loads later.
    react: { bindI18nStore: 'added' },
  });
  const chosen = await store.getItem(LANGUAGE_KEY).catch(() => null);
  const language = [chosen, deviceLanguages[0]].find(isSupportedLanguage);
  if (!language || language === 'en') return;
  try {
    await loadTexts(i18n, language);
    await i18n.changeLanguage(language);
  } catch {
    // The app opens in English.
  }
}

/** After a failure the next try loads them anew; i18next's own way to load texts would not. */
export async function loadTexts(i18n: i18n, language: Language): Promise<void> {
  // Of English a part is there from the start.
  const isWhole = () => i18n.getResourceBundle(language, 'translation')?.zones !== undefined;
  if (isWhole()) return;
  const loaded = await texts[language]();
  if (!isWhole()) i18n.addResourceBundle(language, 'translation', loaded);
}
