import { parseStartClock, startClockText } from '@/features/events/model/startClock';
import type { StartListRow } from './startList';

const numbers = String.raw`^(?<bib>\d{1,4}) (?:(?<wave>[0-9A-Z]) )?`;
const start = String.raw`${numbers}(?<name>\D+?) `;
/** Some lists write "10h01:00", or tenths that are always 0. */
const time = String.raw`\d{1,2}[:.h]\d\d[:.]\d\d(?:[.,]0)?|\d{1,2}[:h]\d\d`;
const clock = `(?<clock>${time})$`;
const end = `(?: (?:SCM|ZLBA))?(?: (?<nation>[A-Z]{3}))?(?: (?<club>.+?))? ${clock}`;

/** Without a category the nation or the club follows: "SK" is none. */
const category = String.raw`[JY]?[MW]\d{0,2}|[A-Z]\d{0,2}|[A-Z]{2}\d{1,2}`;
const withYear = new RegExp(
  String.raw`${start}(?<year>\d\d)(?: ?(?<category>${category}))?${end}`,
  'su',
);
const withoutYear = new RegExp(String.raw`${start}(?<category>J?[MW]\d{0,2})${end}`, 'su');
/** A full year parts the name from the club by itself: the category may be missing, or end in "m" or "w". */
const withFullYear = new RegExp(
  String.raw`${start}(?<year>(?:19|20)\d\d)(?: (?<category>J?[MW]|[A-Z]{1,2}\d{1,2}[mw]?))?${end}`,
  'su',
);
const forms = [withYear, withoutYear, withFullYear];
/** "12 Kim River 10:05:30", as in our own documents, or with a nation behind the whole name. */
const plainForms = [
  new RegExp(String.raw`${numbers}(?<name>\D+? \D+?) (?<nation>[A-Z]{3}) ${clock}`, 'su'),
  new RegExp(start + clock, 'su'),
];

/** Gives a line as one that begins with the bib and ends with the start time, if its columns stand in this order. */
function ordered(...columns: ('bib' | 'clock' | 'rest')[]): (line: string) => string | null {
  // A year of birth is no bib.
  const forms = {
    bib: String.raw`(?!(?:19|20)\d\d\b)[1-9]\d{0,3}`,
    clock: time,
    rest: String.raw`\D.+?`,
  };
  const order = columns.map((name) => `(?<${name}>${forms[name]})`).join(' ');
  const whole = new RegExp(`^${order}$`, 'su');
  return (line) => {
    const { bib, rest, clock } = whole.exec(line)?.groups ?? {};
    return bib ? `${bib} ${rest} ${clock}` : null;
  };
}

const columnOrders = [
  (line: string) => line,
  // Behind a number that only counts the lines.
  (line: string) => /^\d{1,3}\.? (\d{1,4} \D.+)$/su.exec(line)?.[1] ?? null,
  ordered('bib', 'clock', 'rest'),
  ordered('clock', 'bib', 'rest'),
  ordered('clock', 'rest', 'bib'),
  ordered('rest', 'clock', 'bib'),
  ordered('rest', 'bib', 'clock'),
];

export type LineReader = (text: string) => StartListRow | null;

const readersFor = (wanted: RegExp[], referenceYear: number): LineReader[] =>
  columnOrders.map((inOrder) => (text) => {
    const line = inOrder(text);
    return line === null ? null : parseOcrLine(line, referenceYear, wanted);
  });

const hasClock = (line: string) => new RegExp(`(?:^| )(?:${time})(?: |$)`).test(line);

/**
 * How the lines of a page are to be read: lists put their columns in different orders. The one counts that most
 * lines follow. The year in which the list was printed tells the century of a birth year.
 */
export function lineReaderFor(lines: readonly string[], referenceYear: number): LineReader {
  const timed = lines.filter(hasClock).length;
  const [usual, ...others] = [forms, plainForms].map((wanted) => {
    const readers = readersFor(wanted, referenceYear);
    const counts = readers.map((read, index) => {
      const rows = lines.flatMap((line) => read(line) ?? []);
      // By chance a few lines fit any order.
      return isLikely(rows) && (index === 0 || rows.length * 2 > timed) ? rows.length : 0;
    });
    const most = Math.max(...counts);
    return { read: readers[counts.indexOf(most)]!, most };
  });
  // Of a line with more columns a name alone would take in the club.
  const kinds = [usual!, ...others];
  const found = kinds.find(({ most }) => most * 2 > timed) ?? kinds.find(({ most }) => most > 0);
  return (found ?? usual!).read;
}

/** Bibs differ and waves don't: else these numbers were something else. */
function isLikely(rows: readonly StartListRow[]): boolean {
  if (rows.length < 3) return true;
  const kinds = (field: 'bib' | 'wave') => new Set(rows.map((row) => row[field])).size;
  return kinds('bib') * 2 >= rows.length && kinds('wave') < rows.length;
}

/** Null for what is no entry. Only for a line that begins with the bib and ends with the start time. */
export function parseOcrLine(
  text: string,
  referenceYear: number,
  wanted: readonly RegExp[] = forms,
): StartListRow | null {
  const parts = wanted.map((form) => form.exec(text)?.groups).find(Boolean);
  if (!parts) return null;
  const time = parseStartClock(parts.clock!.replace(/[.,]0$/, '').replace(/[.h]/g, ':'));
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
