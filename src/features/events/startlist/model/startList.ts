import type { Event } from '@/features/events/model/event';

/** 10 MiB. */
export const START_LIST_MAX_PDF_BYTES = 10 * 1024 * 1024;

/** One entry of a start list, as printed. */
export interface StartListRow {
  bib: string | null;
  /** One character: the group of starters who begin together. */
  wave: string | null;
  /** Family and given name in any order. */
  name: string;
  birth_year: number | null;
  category: string | null;
  club: string | null;
  nation: string | null;
  /** Time of day. */
  start_time: string | null;
  /** As the list has it, see `withTimesOfDay`; older servers don't send it. */
  printed_start?: string;
}

export interface ParsedStartList {
  /** "photo" was read on this device; anything else by the server. */
  source: string;
  title: string | null;
  race: string | null;
  /** "YYYY-MM-DD". */
  date: string | null;
  first_start: string | null;
  rows: StartListRow[];
  unparsed_lines: number;
  /** Those with a bib; older servers don't send them. */
  unread?: readonly string[];
}

/** What was read of it. */
export type PhotographedPage = Required<Pick<ParsedStartList, 'rows' | 'unread'>>;

/** Adds a page; pages overlap, and who is on the list already is not added again. */
export function withPage(
  rows: readonly StartListRow[],
  page: readonly StartListRow[],
): StartListRow[] {
  const seen = new Set(rows.map(keyOf));
  const added = page.filter((row) => {
    const key = keyOf(row);
    return !seen.has(key) && seen.add(key);
  });
  return [...rows, ...added];
}

export function withPhoto(
  { rows: before, unread = [] }: ParsedStartList,
  page: PhotographedPage,
): PhotographedPage {
  const rows = withPage(before, page.rows);
  const bibs = new Set(rows.map(({ bib }) => bib));
  // Where two photos show a line, one may do it better.
  const isRead = (line: string) =>
    bibs.has(line.split(' ').find((word) => /^[1-9]\d{0,2}$/.test(word)) ?? null);
  return { rows, unread: [...unread, ...page.unread].filter((line) => !isRead(line)) };
}

const keyOf = ({ bib, name, start_time }: StartListRow): string =>
  bib === null ? `name:${name}|${start_time ?? ''}` : `bib:${bib}`;

/** In which the list was printed: it tells the century of two-digit birth years. */
export function referenceYearOf(event: Pick<Event, 'event_date'> | undefined): number {
  const year = Number(event?.event_date.slice(0, 4));
  return year > 1900 ? year : new Date().getFullYear();
}
