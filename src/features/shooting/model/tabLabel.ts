import type { Athlete } from '@/features/athletes/model/athlete';

type Named = Pick<Athlete, 'firstname' | 'lastname'>;

const letters = (name: string | undefined | null, count: number) =>
  (name ?? '').charAt(0).toUpperCase() + (name ?? '').slice(1, count).toLowerCase();

/** "02" of "Guest 02": by their letters alone all guests of an event would be the same. */
export const numberInName = (firstname = ''): string => /\d+$/.exec(firstname)?.[0] ?? '';

const shortName = ({ firstname, lastname }: Named, first = 2, last = 2): string =>
  [letters(firstname, first), numberInName(firstname), letters(lastname, last)]
    .filter(Boolean)
    .join(' ');

/**
 * "7 An Be" for Anna Berg with bib 7, "Gu 02" for a guest. Without a bib it has as many letters more as tell the
 * athlete from those who are `alike`.
 */
export function tabLabel(
  athlete: Named,
  bib?: string | null,
  alike: readonly Named[] = [],
): string {
  if (bib) return `${bib} ${shortName(athlete)}`;
  const others = alike.filter((other) => other !== athlete);
  const longest = `${athlete.firstname ?? ''}${athlete.lastname ?? ''}`.length;
  for (let more = 0; more < longest; more += 1) {
    for (let first = 2; first <= 2 + more; first += 1) {
      const last = 4 + more - first;
      const label = shortName(athlete, first, last);
      if (others.every((other) => shortName(other, first, last) !== label)) return label;
    }
  }
  return shortName(athlete);
}
