/** In the order in which the pickers offer them. */
export const SUPPORTED_LANGUAGES = ['en', 'cs', 'de', 'pl', 'fr'] as const;

export type Language = (typeof SUPPORTED_LANGUAGES)[number];

/** Each in its own language, whatever the interface speaks. */
export const LANGUAGE_NAMES: Record<Language, string> = {
  en: 'English',
  cs: 'Čeština',
  de: 'Deutsch',
  pl: 'Polski',
  fr: 'Français',
};

/** For codes from outside: the device, the store, an account. */
export function isSupportedLanguage(code: string | null | undefined): code is Language {
  return SUPPORTED_LANGUAGES.some((language) => language === code);
}
