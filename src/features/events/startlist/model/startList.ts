import type { Event } from '@/features/events/model/event';
import { nameTokens } from './normalizeName';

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
  /** Another number of the row may be the bib: no heading tells. */
  is_bib_unsure?: true;
  /** An earlier one stands behind it. */
  is_start_unsure?: true;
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
  const all = [...rows];
  for (const row of page) if (!all.some((other) => isSameEntry(other, row))) all.push(row);
  return all;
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

/** Of 22 and 27 a photo may leave 2 both times: only with a word of the name in common are they one. */
function isSameEntry(one: StartListRow, other: StartListRow): boolean {
  if (one.bib !== other.bib) return false;
  if (one.bib === null) return one.name === other.name && one.start_time === other.start_time;
  const words = nameTokens(other.name);
  return nameTokens(one.name).some((word) => words.includes(word));
}

/** In which the list was printed: it tells the century of two-digit birth years. */
export function referenceYearOf(event: Pick<Event, 'event_date'> | undefined): number {
  const year = Number(event?.event_date.slice(0, 4));
  return year > 1900 ? year : new Date().getFullYear();
}
