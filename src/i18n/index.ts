import '@/platform/pluralRules';
import i18next from 'i18next';
import { initReactI18next } from 'react-i18next';
import { keyValueStore } from '@/platform/keyValueStore';
import { preferredLanguageCodes } from '@/platform/locales';
import { startI18n } from './startI18n';

/** The app's translation service. Components get `t` from `useTranslation`. */
export const i18n = i18next.use(initReactI18next);

// Screen readers and hyphenation go by the language that the page names.
i18n.on('languageChanged', (language) => {
  if (typeof document !== 'undefined') document.documentElement.lang = language;
});

/** Ends when the interface speaks the language that the user chose earlier, if any. */
export const languageReady = startI18n(i18n, preferredLanguageCodes(), keyValueStore);
