import type { Athlete } from './athlete';

type Named = Partial<Pick<Athlete, 'firstname' | 'lastname'>>;

/** "Anna Berg"; the last name may be missing. */
export function athleteName({ firstname, lastname }: Named): string {
  return `${firstname ?? ''} ${lastname ?? ''}`.trim();
}

/** "AB", as the names are written. */
export function athleteInitials({ firstname, lastname }: Named): string {
  return (firstname?.charAt(0) ?? '') + (lastname?.charAt(0) ?? '');
}
