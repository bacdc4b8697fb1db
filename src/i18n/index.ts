import '@/platform/pluralRules';
import i18next from 'i18next';
import { initReactI18next } from 'react-i18next';
import { keyValueStore } from '@/platform/keyValueStore';
import { preferredLanguageCodes } from '@/platform/locales';
import type { Language } from './languages';
import { loadTexts, startI18n } from './startI18n';

/** The app's translation service. Components get `t` from `useTranslation`. */
export const i18n = i18next.use(initReactI18next);

// Screen readers and hyphenation go by the language that the page names.
i18n.on('languageChanged', (language) => {
  if (typeof document !== 'undefined') document.documentElement.lang = language;
});

/** Ends when the app speaks the user's language, or English if its texts could not be loaded. */
export const languageReady = startI18n(i18n, preferredLanguageCodes(), keyValueStore);

/** English has at first only what the first screens say. */
export const loadAllTexts = () => loadTexts(i18n, i18n.language as Language);

let wanted: Language;

/** The way to change the language: it brings the texts. Fails when a browser can't load them. */
export async function showLanguage(language: Language): Promise<void> {
  wanted = language;
  await loadTexts(i18n, language);
  // Meanwhile the user may have chosen another one.
  if (wanted === language) await i18n.changeLanguage(language);
}
