import { median, type OcrLine } from './ocrLines';
import { hasClock } from './printedClocks';

/** The surest first: "Nr" and "#" may also count the lines, where another column has the bibs. */
const headings = [
  // "Bib", "StNr", "Startnummer", "St.č.", "Startovní číslo", "Nr startowy", "Dossard"; on photos "č" may be any sign.
  /^(?:bibs?|st(?:art)?[.-]*n(?:r|o|um\p{L}*)|st\.\S|\S[íi]slo|startow\p{L}*|doss\p{L}*)\.?$/iu,
  // "Pett.", "Pettorale", "Dorsal", "Kilp.nro", "Št. št.", "Štartna številka".
  /^(?:pett\p{L}*|dos|dorsal|kilp\p{L}*\.?n\p{L}*|[sš]t\. ?\S+|[sš]tart\p{L}* [sš]t\p{L}*)\.?$/iu,
  /^(?:nr|nro|no|n[°º]|č|[sš]t|num\p{L}*)\.?$/iu,
  /^#$/,
];

interface Span {
  text: string;
  left: number;
  right: number;
}

/** Where a heading names the bibs: in the first column they often go 1, 2, 3 … like places do. */
export type BibColumn = 'first' | 'other' | null;

export function bibColumnOf(lines: readonly OcrLine[]): BibColumn {
  const entries = lines.filter(({ text }) => /^\d+\s/.test(text) && hasClock(text));
  const column = median(entries.map(({ words }) => words[0]!.xr));
  const above = lines.slice(0, lines.indexOf(entries[0]!)).reverse().map(cellsOf);
  for (const heading of headings) {
    const named = above.map((cells) =>
      cells.filter(({ text }) => [text, ...text.split(' ')].some((part) => heading.test(part))),
    );
    const nearest = named.find(({ length }) => length > 0);
    if (!nearest) continue;
    return nearest.some(({ left, right }) => left < column && column < right) ? 'first' : 'other';
  }
  return null;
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
