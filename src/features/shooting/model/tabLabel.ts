import type { Athlete } from '@/features/athletes/model/athlete';

const twoLetters = (name = '') => name.charAt(0).toUpperCase() + name.charAt(1).toLowerCase();

/** "02" of "Guest 02": by their letters alone all guests of an event would be the same. */
export const numberInName = (firstname = ''): string => /\d+$/.exec(firstname)?.[0] ?? '';

/** "7 An Be" for Anna Berg with bib 7, "Gu 02" for a guest. */
export function tabLabel(
  { firstname, lastname }: Pick<Athlete, 'firstname' | 'lastname'>,
  bib?: string | null,
): string {
  const parts = [bib, twoLetters(firstname), numberInName(firstname), twoLetters(lastname ?? '')];
  return parts.filter(Boolean).join(' ');
}
