import { getCalendars, getLocales } from 'expo-localization';

/** Language codes without region, the user's favourite first; null where the system names none. */
export function preferredLanguageCodes(): (string | null)[] {
  return getLocales().map((locale) => locale.languageCode);
}

/** "DE", whatever the device's language. */
export function deviceRegion(): string | null {
  return getLocales()[0]?.regionCode ?? null;
}

/** As the user set the device; null where that is unknown. */
export function has24HourClock(): boolean | null {
  return getCalendars()[0]?.uses24hourClock ?? null;
}
