/** Fields in which two people's words can stand one below the other. */
export const freeTexts: ReadonlySet<string> = new Set([
  'notes',
  'description',
  'content',
  'goals',
  'went_well',
  'to_improve',
]);

/** What two people have written in one place, the first one's words above; a second try doesn't double them. */
export function bothTexts(first: string, second: string): string {
  if (second.includes(first)) return second;
  return first.includes(second) ? first : `${first}\n\n${second}`;
}
