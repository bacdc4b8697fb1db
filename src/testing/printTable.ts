import type { OcrWord } from '@/features/events/startlist/model/ocrLines';

/** What a column may hold, with the headings that name it. */
const kinds = {
  place: ['Pl.', 'Poř.', 'Rang'],
  bib: ['Bib', 'StNr', 'Nr', 'St.č.', 'Dossard'],
  name: ['Name', 'Jméno', 'Nom'],
  first: ['First', 'Vorname', 'Imię'],
  year: ['YB', 'Roč.', 'Jg.'],
  category: ['Cat', 'Kat.'],
  nation: ['Nat', 'Stát'],
  club: ['Club', 'Klub', 'Verein'],
  lane: ['Lane', 'Bahn'],
  zeroing: ['Zeroing', 'Nástřel', 'Innskyting'],
  start: ['Start', 'Startzeit', 'Čas startu'],
} as const;

export type Column = keyof typeof kinds;

export interface PrintedTable {
  columns: readonly Column[];
  hasHeadings: boolean;
  words: OcrWord[];
  /** What is true of each name. */
  entries: ReadonlyMap<string, { trueBib: string; trueStart: string; year: number }>;
}

const surnames = ['NOVAK', 'HILL', 'LAKE', 'WOOD', 'VAN DER BERG', 'RIVER', 'LI', 'ROCK', 'BROOK'];
const firstNames = ['Eva', 'Jan', 'Anna Marie', 'Ida', 'Petr', 'Kim', 'Ole'];
const clubs = ['SK North', 'SC 1899 Valley', 'KB Jablonec', 'Ski Club Hill', 'SV 12'];

/** A start list with columns by chance, as a recogniser reads it. Equal seeds give equal lists. */
export function printTable(seed: number, isPhoto = false): PrintedTable {
  let state = seed * 2654435761 + 1;
  const chance = () => {
    state = (Math.imul(state ^ (state >>> 15), 2246822519) + 3266489917) | 0;
    return ((state ^ (state >>> 13)) >>> 0) / 2 ** 32;
  };
  const oneOf = <T>(values: readonly T[]): T => values[Math.floor(chance() * values.length)]!;
  const shuffled = <T>(values: readonly T[]): T[] =>
    values
      .map((value) => ({ value, place: chance() }))
      .sort((one, other) => one.place - other.place)
      .map(({ value }) => value);

  const others = (
    ['year', 'category', 'nation', 'club', 'lane', 'zeroing', 'place'] as const
  ).filter(() => chance() < 0.35);
  const hasHeadings = chance() < 0.6;
  // A mass start; without headings a time to zero could be anything.
  const hasStart = chance() < 0.85 || (others.includes('zeroing') && !hasHeadings);
  /** How far below the names everything else stands where each club is in the cell of the name. */
  const clubLevel = chance() < 0.15 ? oneOf([0, 12]) : null;
  const hasTwoNames = clubLevel === null && chance() < 0.3;
  const names = hasTwoNames ? (['name', 'first'] as const) : (['name'] as const);
  const rest = shuffled([
    ...others.filter((column) => column !== 'place'),
    'names',
    'bib',
    'start',
  ]);
  // Most lists begin with the bib and end with the start.
  const usual = ['bib', 'names', ...others.filter((column) => column !== 'place'), 'start'];
  const order = chance() < 0.5 ? usual : rest;
  const columns = [...(others.includes('place') ? ['place'] : []), ...order]
    .filter((column) => column !== 'start' || hasStart)
    .flatMap((column) => (column === 'names' ? names : (column as Column)));
  const count = 5 + Math.floor(chance() * 20);
  const firstBib = oneOf([1, 1, 31, 101]);
  const bibs = Array.from({ length: count }, (_, index) => firstBib + index);
  const drawn = chance() < 0.3 ? shuffled(bibs) : bibs;
  const interval = oneOf([0, 15, 30, 30, 60]);
  const hasLongYears = chance() < 0.4;
  const hasSeconds = interval % 60 !== 0 || chance() < 0.6;

  const clock = (seconds: number) =>
    [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60, seconds % 60]
      .map((part) => String(part).padStart(2, '0'))
      .join(':');
  const people = shuffled(
    surnames.flatMap((surname) => firstNames.map((first) => [surname, first] as const)),
  ).slice(0, count);
  const entries = new Map<string, { trueBib: string; trueStart: string; year: number }>();
  const rows = people.map(([surname, first], index) => {
    const start = clock(10 * 3600 + interval * index);
    const year = 2004 + Math.floor(chance() * 5);
    entries.set(`${surname} ${first}`, { trueBib: String(drawn[index]), trueStart: start, year });
    const cells: Record<Column, string> = {
      place: String(index + 1),
      bib: String(drawn[index]),
      name: names.length > 1 ? surname : `${surname} ${first}`,
      first,
      year: hasLongYears ? String(year) : String(year).slice(2),
      category: oneOf(['JW', 'W17', 'W']),
      nation: oneOf(['CZE', 'GER', 'NOR']),
      club: oneOf(clubs),
      lane: String(1 + (index % 12)),
      zeroing: index < count / 2 ? '09:00' : '09:20',
      start: hasSeconds ? start : start.slice(0, 5),
    };
    return columns.map((column) => cells[column]);
  });
  const headings = columns.map((column) => oneOf(kinds[column]));
  const lines = hasHeadings ? [headings, ...rows] : rows;
  const widths = columns.map((_, column) => Math.max(...lines.map((line) => line[column]!.length)));
  // A photo is never quite level, nor are its words read at exactly their place.
  const slope = isPhoto ? 0.04 * (chance() - 0.5) : 0;
  const blur = () => (isPhoto ? 2 * (chance() - 0.5) : 0);
  const wordsOf = (cell: string, left: number, height: number): OcrWord[] => {
    let x = left;
    return cell.split(' ').map((text) => {
      const word = {
        text,
        x: x + blur(),
        y: height + x * slope + blur(),
        w: text.length * 11,
        h: 20,
      };
      x += word.w + 7;
      return word;
    });
  };
  const pitch = clubLevel === null ? 34 : 60;
  const words = lines.flatMap((line, row) => {
    let left = 50;
    const top = 100 + pitch * row;
    const isEntry = !hasHeadings || row > 0;
    return line.flatMap((cell, column) => {
      const x = left;
      left += widths[column]! * 11 + 30;
      const isName = columns[column] === 'name' && isEntry;
      if (clubLevel === null || !isName)
        return wordsOf(cell, x, top + (isEntry ? (clubLevel ?? 0) : 0));
      return [...wordsOf(cell, x, top), ...wordsOf(oneOf(clubs), x, top + 24)];
    });
  });
  return { columns, hasHeadings, words, entries };
}
