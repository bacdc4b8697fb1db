import { parseStartClock, startClockText } from '@/features/events/model/startClock';
import type { StartListRow } from './startList';
import { COLUMN_END } from './tableColumns';

const numbers = String.raw`^(?<bib>\d{1,4}) (?:(?<wave>[0-9A-Z]) )?`;
const start = String.raw`${numbers}(?<name>\D+?) `;
/** Some lists write "10h01:00", tenths, or "+0:30" after the first one. */
const time = String.raw`\+?(?:\d{1,2}[:.h]\d\d[:.]\d\d(?:[.,]\d)?|\d{1,2}[:h]\d\d(?:[.,]\d)?)`;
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
/** Where columns are known, any may stand behind the name. */
const inColumns = new RegExp(
  String.raw`^(?<bib>\d{1,4})\s(?:(?<wave>[0-9A-Z])\s)?(?<name>[^\d\t]+)\t(?<behind>.+)\s${clock}`,
  'su',
);

/** Gives a line as one that begins with the bib and ends with the start time, if its columns stand in this order. */
function ordered(...columns: ('bib' | 'clock' | 'rest')[]): (line: string) => string | null {
  // A year of birth is no bib.
  const forms = {
    bib: String.raw`(?!(?:19|20)\d\d\b)[1-9]\d{0,3}`,
    clock: time,
    rest: String.raw`\D.+?`,
  };
  const order = columns.map((name) => `(?<${name}>${forms[name]})`).join(String.raw`\s`);
  const whole = new RegExp(`^${order}$`, 'su');
  return (line) => {
    const { bib, rest, clock } = whole.exec(line)?.groups ?? {};
    return bib ? `${bib} ${rest} ${clock}` : null;
  };
}

const columnOrders = [
  (line: string) => line,
  // Behind a number that only counts the lines.
  (line: string) => /^\d{1,3}\.?\s(\d{1,3}\s\D.+)$/su.exec(line)?.[1] ?? null,
  // Before the number that a federation gives its athletes.
  (line: string) => {
    const [, bib, rest] = /^(\d{1,3})\s[A-Z]*\d{4,}\s(\D.+)$/su.exec(line) ?? [];
    return bib ? `${bib} ${rest}` : null;
  },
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

const wholeClock = new RegExp(`^${time}$`);
const isClock = (word: string): boolean => wholeClock.test(word);
export const hasClock = (line: string): boolean => line.split(/\s/).some(isClock);

/** "+0:30" and "0:30.5" count from the first start. */
const printedClock = (clock: string): string =>
  clock
    .replace(/^(\d+[:h]\d\d)[.,]\d$/, '+$1')
    .replace(/[.,]\d$/, '')
    .replace(/[.h]/g, ':');

/** Beside "10:05:30" a "17.05.06" is a birth date. */
const isTimeOfDay = (word: string): boolean =>
  isClock(word) && /^\d+[:h]/.test(word) && !printedClock(word).startsWith('+');

/** Entries side by side, by their bibs and by the names before or behind each time: which one is whose? */
export function hasTwoEntries(line: string): boolean {
  const words = line.split(/\s/);
  const times = words.flatMap((word, place) => (isTimeOfDay(word) ? place : []));
  const bibs = words.filter((word) => /^(?!(?:19|20)\d\d)[1-9]\d{0,3}$/.test(word));
  const named = [-1, ...times].filter((place, index) =>
    words.slice(place + 1, times[index]).some((word) => /\p{L}{2}/u.test(word)),
  );
  return times.length > 1 && bibs.length > 1 && named.length > 1;
}

/**
 * The line with its start time alone. Pursuits tell the time behind the first one, too, and others when to zero:
 * nothing is later than the start.
 */
export function withOneClock(line: string): string {
  const orderOf = (clock: string) => {
    const printed = printedClock(clock);
    return [printed.split(':').length, printed.padStart(8, '0')].join(' ');
  };
  const words = line.split(/(\s)/);
  const times = words.filter(isTimeOfDay).map(orderOf).sort();
  const start = words.findIndex((word) => isTimeOfDay(word) && orderOf(word) === times.at(-1));
  if (start < 0) return line;
  return words
    .map((word, place) => (place === start || !isClock(word) ? word : ''))
    .join('')
    .replace(/(\s)\s+/g, '$1')
    .trim();
}

/**
 * How the lines of a page are to be read, with `COLUMN_END` where columns are known: lists put them in different
 * orders. The one counts that most lines follow. The year in which the list was printed tells the century of a birth year.
 */
export function lineReaderFor(lines: readonly string[], referenceYear: number): LineReader {
  if (isNumbered(lines)) {
    const read = readerOfMost(lines.map(withoutPlace), referenceYear);
    const rows = lines.flatMap((line) => read(withoutPlace(line)) ?? []);
    if (haveBibs(rows, lines)) return (line) => read(withoutPlace(line));
  }
  return readerOfMost(lines, referenceYear);
}

/** The line without its place on the list. A single letter behind it is a wave, which follows the bib. */
const withoutPlace = (line: string): string => line.replace(/^\d{1,3}\.?\s(?!\w\s)(?=\D)/, '');

/** Whether the entries begin with 1, 2, 3 …, or go on from the page before. */
function isNumbered(lines: readonly string[]): boolean {
  const places = lines.filter(hasClock).map((line) => Number.parseInt(line, 10));
  const steps = places.slice(1).map((place, index) => place - places[index]!);
  return steps.length > 1 && steps.filter((step) => step === 1).length * 5 >= steps.length * 4;
}

/** Bibs often are 1, 2, 3 … themselves: only other numbers that could be bibs, and no years of birth, tell that they aren't. */
function haveBibs(rows: readonly StartListRow[], lines: readonly string[]): boolean {
  const bibs = new Set(rows.map(({ bib }) => bib));
  const canBeYears = rows.every(({ bib, birth_year }) => bib?.length === 2 && !birth_year);
  return bibs.size * 5 >= lines.filter(hasClock).length * 4 && !canBeYears;
}

function readerOfMost(lines: readonly string[], referenceYear: number): LineReader {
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

/** Bibs differ and waves don't: else these numbers were something else, such as a count of the lines and the bib. */
function isLikely(rows: readonly StartListRow[]): boolean {
  const waves = rows.flatMap(({ wave }) => wave ?? []);
  if (waves.length > 1 && new Set(waves).size * 3 > waves.length * 2) return false;
  return rows.length < 3 || new Set(rows.map(({ bib }) => bib)).size * 2 >= rows.length;
}

/** Null for what is no entry. Only for a line that begins with the bib and ends with the start time. */
export function parseOcrLine(
  text: string,
  referenceYear: number,
  wanted: readonly RegExp[] = forms,
): StartListRow | null {
  const line = text.replaceAll(COLUMN_END, ' ');
  const parts = wanted.map((form) => form.exec(line)?.groups).find(Boolean);
  const place = parts ? line.indexOf(parts.name!, parts.bib!.length) : 0;
  const isWholeName = parts && !text.slice(place, place + parts.name!.length).includes(COLUMN_END);
  const found = isWholeName ? parts : byColumns(text);
  if (!found) return null;
  const printed_start = printedClock(found.clock!);
  const time = parseStartClock(printed_start);
  return {
    bib: found.bib!,
    wave: found.wave ?? null,
    name: found.name!.trim(),
    birth_year: found.year ? fullYear(Number(found.year), referenceYear) : null,
    category: found.category ?? null,
    club: found.club?.trim() || null,
    nation: found.nation ?? null,
    start_time: time && startClockText(time),
    printed_start,
  };
}

const kindsOfCells = {
  year: /^(?:19|20)?\d\d$/,
  nation: /^[A-Z]{3}$/,
  category: new RegExp(`^(?:${category})$`),
  club: /\p{L}/u,
};

/** The parts of a line, each with what its column tells. */
function byColumns(text: string): Record<string, string | undefined> | null {
  const { behind, ...parts } = inColumns.exec(text)?.groups ?? {};
  if (!behind) return null;
  const cells = behind.split(COLUMN_END);
  for (const [kind, form] of Object.entries(kindsOfCells)) {
    const index = cells.findIndex((cell) => form.test(cell));
    if (index >= 0) parts[kind] = cells.splice(index, 1)[0]!;
  }
  return parts;
}

function fullYear(year: number, referenceYear: number): number {
  if (year > 99) return year;
  return year <= referenceYear % 100 ? 2000 + year : 1900 + year;
}
