import { clockForm } from './printedClocks';
import type { StartListRow } from './startList';
import { type Start, startAt } from './starts';
import { COLUMN_END } from './tableColumns';

const numbers = String.raw`^(?<bib>\d{1,4}) (?:(?<wave>[0-9A-Z]) )?`;
const start = String.raw`${numbers}(?<name>\D+?) `;
const end = `(?: (?:SCM|ZLBA))?(?: (?<nation>[A-Z]{3}))?(?: (?<club>.+))?$`;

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
/** "12 Kim River", as in our own documents, or with a nation behind the whole name. */
const plainForms = [
  new RegExp(String.raw`${numbers}(?<name>\D+? \D+?) (?<nation>[A-Z]{3})$`, 'su'),
  new RegExp(String.raw`${numbers}(?<name>\D+)$`, 'su'),
];
/** Where columns are known, any may stand behind the name. */
const inColumns = /^(?<bib>\d{1,4})\s(?:(?<wave>[0-9A-Z])\s)?(?<name>[^\d\t]+)\t(?<behind>.+)$/su;

type Named = Omit<StartListRow, keyof Start>;

/**
 * How the entries of a table are to be read, without their times and with `COLUMN_END` where columns are known: as most of
 * them can, since of a line with more columns a name alone would take in the club. The year in which the list was printed
 * tells the century of a birth year.
 */
export function entryReaderFor(entries: readonly string[], referenceYear: number) {
  const readers = [forms, plainForms].map((wanted) => {
    const read = (entry: string) => parseEntry(entry, referenceYear, wanted);
    return { read, count: entries.filter(read).length };
  });
  const found =
    readers.find(({ count }) => count * 2 > entries.length) ?? readers.find(({ count }) => count);
  return found?.read ?? (() => null);
}

/** Null for what is no entry. Only for a line that begins with the bib and ends with the start time. */
export function parseOcrLine(text: string, referenceYear: number): StartListRow | null {
  const [, entry = '', clock = ''] = wholeLine.exec(text) ?? [];
  const named = parseEntry(entry, referenceYear, forms);
  return named && { ...named, ...startAt(clock) };
}

const wholeLine = new RegExp(`^(.+) (${clockForm})$`, 'su');

function parseEntry(text: string, referenceYear: number, wanted: readonly RegExp[]): Named | null {
  const line = text.replaceAll(COLUMN_END, ' ');
  const parts = wanted.map((form) => form.exec(line)?.groups).find(Boolean);
  const place = parts ? line.indexOf(parts.name!, parts.bib!.length) : 0;
  const isWholeName = parts && !text.slice(place, place + parts.name!.length).includes(COLUMN_END);
  const found = isWholeName ? parts : byColumns(text);
  return (
    found && {
      bib: found.bib!,
      wave: found.wave ?? null,
      name: found.name!.trim(),
      birth_year: found.year ? fullYear(Number(found.year), referenceYear) : null,
      category: found.category ?? null,
      club: found.club?.trim() || null,
      nation: found.nation ?? null,
    }
  );
}

const kindsOfCells = {
  // Beside it a "12" is something else.
  fullYear: /^(?:19|20)\d\d$/,
  year: /^\d\d$/,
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
  return { ...parts, year: parts.fullYear ?? parts.year };
}

function fullYear(year: number, referenceYear: number): number {
  if (year > 99) return year;
  return year <= referenceYear % 100 ? 2000 + year : 1900 + year;
}
