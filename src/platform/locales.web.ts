/** Expo would also work out how each language writes numbers, at some ten milliseconds of every start. */
export function preferredLanguageCodes(): (string | null)[] {
  return navigator.languages.map((tag) => tag.split('-')[0]!.toLowerCase());
}

/** Browsers tell no more than the favourite language: "de" is at home in Germany. */
export function deviceRegion(): string | null {
  try {
    return new Intl.Locale(navigator.languages[0]!).maximize().region ?? null;
  } catch {
    return null;
  }
}

/** Left to the region. */
export function has24HourClock(): boolean | null {
  return null;
}
