import { parseStartClock, startClockText } from '@/features/events/model/startClock';
import type { StartListRow } from './startList';

const start = String.raw`^(?<bib>\d{1,4}) (?:(?<wave>[0-9A-Z]) )?(?<name>\D+?) `;
const end = String.raw`(?: (?:SCM|ZLBA))?(?: (?<nation>[A-Z]{3}))?(?: (?<club>.+?))? (?<clock>\d{1,2}[:.]\d\d[:.]\d\d)$`;

const withYear = new RegExp(
  String.raw`${start}(?<year>\d\d) ?(?<category>[A-Z]{1,2}\d{0,2})${end}`,
  'su',
);
const withoutYear = new RegExp(String.raw`${start}(?<category>J?[MW]\d{0,2})${end}`, 'su');

/**
 * "12 B RIVER Kim 05 JW CZE Ski Club 10:05:30"; null for titles and whatever else is no entry. The
 * year in which the list was printed tells the century of a birth year.
 */
export function parseOcrLine(text: string, referenceYear: number): StartListRow | null {
  const parts = (withYear.exec(text) ?? withoutYear.exec(text))?.groups;
  if (!parts) return null;
  const clock = parseStartClock(parts.clock!.replaceAll('.', ':'));
  return {
    bib: parts.bib!,
    wave: parts.wave ?? null,
    name: parts.name!.trim(),
    birth_year: parts.year ? fullYear(Number(parts.year), referenceYear) : null,
    category: parts.category!,
    club: parts.club?.trim() || null,
    nation: parts.nation ?? null,
    start_time: clock && startClockText(clock),
  };
}

const fullYear = (year: number, referenceYear: number): number =>
  year <= referenceYear % 100 ? 2000 + year : 1900 + year;
