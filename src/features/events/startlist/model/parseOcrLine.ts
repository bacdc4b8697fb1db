import { parseStartClock, startClockText } from '@/features/events/model/startClock';
import type { StartListRow } from './startList';

const start = String.raw`^(?<bib>\d{1,4}) (?:(?<wave>[0-9A-Z]) )?(?<name>\D+?) `;
const clock = String.raw`(?<clock>\d{1,2}[:.]\d\d[:.]\d\d)$`;
const end = `(?: (?:SCM|ZLBA))?(?: (?<nation>[A-Z]{3}))?(?: (?<club>.+?))? ${clock}`;

const withYear = new RegExp(
  String.raw`${start}(?<year>\d\d) ?(?<category>[A-Z]{1,2}\d{0,2})${end}`,
  'su',
);
const withoutYear = new RegExp(String.raw`${start}(?<category>J?[MW]\d{0,2})${end}`, 'su');
/** A full year parts the name from the club by itself: the category may be missing, or end in "m" or "w". */
const withFullYear = new RegExp(
  String.raw`${start}(?<year>(?:19|20)\d\d)(?: (?<category>J?[MW]|[A-Z]{1,2}\d{1,2}[mw]?))?${end}`,
  'su',
);
const forms = [withYear, withoutYear, withFullYear];
const nameAlone = [new RegExp(start + clock, 'su')];

/**
 * "12 B RIVER Kim 05 JW CZE Ski Club 10:05:30"; null for titles and whatever else is no entry. The
 * year in which the list was printed tells the century of a birth year.
 */
export const parseOcrLine = (text: string, referenceYear: number) =>
  readLine(text, forms, referenceYear);

/** "12 Kim River 10:05:30", as in our own documents. Of other lists it would take the club for a name. */
export const parsePlainLine = (text: string) => readLine(text, nameAlone, 0);

function readLine(text: string, forms: RegExp[], referenceYear: number): StartListRow | null {
  const parts = forms.map((form) => form.exec(text)?.groups).find(Boolean);
  if (!parts) return null;
  const time = parseStartClock(parts.clock!.replaceAll('.', ':'));
  return {
    bib: parts.bib!,
    wave: parts.wave ?? null,
    name: parts.name!.trim(),
    birth_year: parts.year ? fullYear(Number(parts.year), referenceYear) : null,
    category: parts.category ?? null,
    club: parts.club?.trim() || null,
    nation: parts.nation ?? null,
    start_time: time && startClockText(time),
  };
}

function fullYear(year: number, referenceYear: number): number {
  if (year > 99) return year;
  return year <= referenceYear % 100 ? 2000 + year : 1900 + year;
}
