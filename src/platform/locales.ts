import { getLocales } from 'expo-localization';

/** Language codes without region, the user's favourite first; null where the system names none. */
export function preferredLanguageCodes(): (string | null)[] {
  return getLocales().map((locale) => locale.languageCode);
}
