import type { Athlete } from '@/features/athletes/model/athlete';

const twoLetters = (name = '') => name.charAt(0).toUpperCase() + name.charAt(1).toLowerCase();

/** "7 An Be" for Anna Berg with bib 7. */
export function tabLabel(
  { firstname, lastname }: Pick<Athlete, 'firstname' | 'lastname'>,
  bib?: string | null,
): string {
  const name = `${twoLetters(firstname)} ${twoLetters(lastname ?? '')}`.trim();
  return bib ? `${bib} ${name}` : name;
}
