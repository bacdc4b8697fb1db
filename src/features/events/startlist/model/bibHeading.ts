import type { OcrLine } from './ocrLines';
import { hasClock } from './printedClocks';
import { timedEntries } from './timedEntries';

/** The surest first: "Nr" and "#" may also count the lines, where another column has the bibs. */
const headings = [
  // "Bib", "StNr", "Startnummer", "St.č.", "Startovní číslo", "Nr startowy", "Dossard"; on photos "č" may be any sign.
  /^(?:bibs?|st(?:art)?[.-]*n(?:r|o|um\p{L}*)|st\.\S|\S[íi]slo|startow\p{L}*|doss\p{L}*)\.?$/iu,
  // "Pett.", "Pettorale", "Dorsal", "Kilp.nro", "Št. št.", "Štartna številka".
  /^(?:pett\p{L}*|dos|dorsal|kilp\p{L}*\.?n\p{L}*|[sš]t\. ?\S+|[sš]tart\p{L}* [sš]t\p{L}*)\.?$/iu,
  /^(?:nr|nro|no|n[°º]|č|[sš]t|num\p{L}*)\.?$/iu,
  /^#$/,
];

type Word = OcrLine['words'][number];

interface Span {
  text: string;
  left: number;
  right: number;
}

/** The bibs of a table in words that stand below their heading, and whether these begin the entries. */
export interface BibColumn {
  isFirst: boolean;
  bibs: ReadonlySet<Word>;
}

/** Null where no heading names the bibs, or hardly any stand below it. */
export function bibColumnOf(lines: readonly OcrLine[]): BibColumn | null {
  const entries = timedEntries(lines);
  const above = lines.slice(0, lines.indexOf(entries[0]!)).reverse().map(cellsOf);
  for (const heading of headings) {
    const named = above.map((cells) => {
      const bibs = cells.filter(({ text }) =>
        [text, ...text.split(' ')].some((part) => heading.test(part)),
      );
      // A pursuit also tells with which bib somebody ran the race before.
      const own = bibs.filter(({ text }) => !/sprint|quali/i.test(text));
      return own.length > 0 ? own : bibs;
    });
    const [nearest, another] = named.find(({ length }) => length > 0) ?? [];
    if (!nearest) continue;
    // Of two races or two starters: nobody can tell which is wanted.
    if (another) return { isFirst: false, bibs: new Set() };
    const bibs = bibsBelow(nearest, entries);
    if (bibs.size * 2 < entries.length) return null;
    const first = entries.filter(({ words }) => bibs.has(words[0]!));
    return { isFirst: first.length * 2 > entries.length, bibs };
  }
  return null;
}

/** On a photo a column may lean: each bib is looked for below the one before. */
function bibsBelow(heading: Span, entries: readonly OcrLine[]): Set<Word> {
  const bibs = new Set<Word>();
  let { left, right } = heading;
  const distanceOf = ({ xr }: Word) => Math.abs(xr - (left + right) / 2);
  for (const { words } of entries) {
    const [bib] = words
      .filter(
        ({ text, xr, w }) => /^[1-9]\d{0,3}$/.test(text) && xr + w / 2 > left && xr - w / 2 < right,
      )
      .sort((one, other) => distanceOf(one) - distanceOf(other));
    if (!bib) continue;
    bibs.add(bib);
    [left, right] = [bib.xr - (bib.w + bib.h) / 2, bib.xr + (bib.w + bib.h) / 2];
  }
  return bibs;
}

/**
 * An entry as its bib, its name with what else there is, and its times. Any other number before the name is a place, a
 * lane or a year.
 */
export function inUsualOrder(
  words: readonly Word[],
  { isFirst, bibs }: BibColumn,
): readonly Word[] {
  const name = words.findIndex(({ text }) => /\p{L}{2}/u.test(text));
  // Where nobody can tell the bibs, those behind the name are none either.
  const end = bibs.size === 0 ? words.length : Math.max(name, 0);
  const before = words.slice(0, end).filter((word) => !bibs.has(word));
  const years = before.filter(({ text }) => /^(?:0\d|(?:19|20)\d\d)$/.test(text));
  const numbers = before.filter(({ text }) => /^\d+\.?$/.test(text));
  if (isFirst && numbers.length === 0) return words;
  const others = words.filter((word) => !bibs.has(word) && !numbers.includes(word));
  return [
    ...words.filter((word) => bibs.has(word)),
    ...others.filter(({ text }) => !hasClock(text)),
    ...years,
    ...others.filter(({ text }) => hasClock(text)),
  ];
}

/** A heading may have several words. */
function cellsOf({ words }: OcrLine): Span[] {
  const cells: Span[] = [];
  for (const { text, xr, w, h } of words) {
    const [left, right] = [xr - w / 2, xr + w / 2];
    const before = cells.at(-1);
    if (before && left - before.right < 0.6 * h) {
      before.text += ` ${text}`;
      before.right = right;
    } else {
      cells.push({ text, left, right });
    }
  }
  return cells;
}
