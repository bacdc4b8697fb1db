import { parseDate, toDateString } from '@/shared/days';

/** So old nobody needs a parent to agree. */
const AGE_OF_CONSENT = 16;

/** From when on nobody's parent is asked. `birthDay` is a day as records store it. */
export function comingOfAge(birthDay: string): Date {
  const birth = parseDate(birthDay);
  // Born on 29 February means 1 March in other years.
  return new Date(birth.getFullYear() + AGE_OF_CONSENT, birth.getMonth(), birth.getDate(), 12);
}

export function isMinor(birthDay: string, today: Date = new Date()): boolean {
  return toDateString(today) < toDateString(comingOfAge(birthDay));
}
