/** Expo would also work out how each language writes numbers, at some ten milliseconds of every start. */
export function preferredLanguageCodes(): (string | null)[] {
  return navigator.languages.map((tag) => tag.split('-')[0]!.toLowerCase());
}
