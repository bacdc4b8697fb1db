import { median, type OcrLine } from './ocrLines';

type Words = readonly OcrLine['words'][number][];

/** In the text of a line it stands between two columns. Within one it is a space. */
export const COLUMN_END = '\t';

/** A gap this wide, in heights of a word, is more than a space. */
const WIDE = 0.5;

/** The text of a line's words, by the columns into which these entries of a table part. */
export function textByColumns(entries: readonly OcrLine[]): (words: Words) => string {
  const edges = withWholeNames(columnEdges(entries), entries);
  const columnOf = ({ xr }: Words[number]) => edges.filter((edge) => edge < xr).length;
  return (words) =>
    words
      .map((word, index) => {
        const before = words[index - 1];
        if (!before) return word.text;
        return (columnOf(before) === columnOf(word) ? ' ' : COLUMN_END) + word.text;
      })
      .join('');
}

/** Where a strip ends that hardly any word crosses, and that most lines leave wide. */
export function columnEdges(entries: readonly OcrLine[]): number[] {
  const words = entries.flatMap((line) => line.words);
  const height = median(words.map(({ h }) => h));
  // Two names may have their gaps in the same place.
  if (!(height > 0) || entries.length < 3) return [];
  const step = height / 10;
  const left = Math.min(...words.map(({ xr, w }) => xr - w / 2));
  const crossings: number[] = [];
  for (const { xr, w } of words) {
    // Tables may be narrow: a word counts only where it fills a place.
    const last = Math.floor((xr + w / 2 - left) / step) - 1;
    for (let place = Math.ceil((xr - w / 2 - left) / step); place <= last; place++) {
      crossings[place] = (crossings[place] ?? 0) + 1;
    }
  }
  const edges: number[] = [];
  let strip: { end: number; count: number } | null = null;
  for (const [place, count = 0] of crossings.entries()) {
    // One long name may reach into the next column.
    if (count <= entries.length / 20) {
      if (!strip || count <= strip.count) strip = { end: place, count };
    } else if (strip) {
      const edge = left + strip.end * step;
      if (isWide(entries, edge, WIDE * height)) edges.push(edge);
      strip = null;
    }
  }
  // Between the first names that reach far and the next column there may be several strips.
  return edges.filter((edge, index) => {
    const next = edges[index + 1] ?? Number.POSITIVE_INFINITY;
    const filled = entries.filter((line) => line.words.some(({ xr }) => xr > edge && xr < next));
    return filled.length * 2 > entries.length;
  });
}

function isWide(entries: readonly OcrLine[], edge: number, width: number): boolean {
  const gaps = entries.flatMap(({ words }) => {
    const next = words.findIndex(({ xr }) => xr > edge);
    const [before, after] = [words[next - 1], words[next]];
    return before && after ? after.xr - after.w / 2 - before.xr - before.w / 2 : [];
  });
  return gaps.filter((gap) => gap > width).length * 2 > gaps.length;
}

/** Family and given name may have a column each: then the first one with letters holds single words. */
function withWholeNames(edges: number[], entries: readonly OcrLine[]): number[] {
  const bounds = [Number.NEGATIVE_INFINITY, ...edges, Number.POSITIVE_INFINITY];
  for (const [index, edge] of edges.entries()) {
    // The bib may stand close before them.
    const cells = entries
      .map(({ words }) =>
        words.filter(
          ({ text, xr }) => /^\p{L}{2}\D*$/u.test(text) && xr > bounds[index]! && xr < edge,
        ),
      )
      .filter(({ length }) => length > 0);
    if (cells.length * 2 <= entries.length) continue;
    const single = cells.filter((words) => words.length === 1 && !words[0]!.text.includes(' '));
    return single.length * 2 > cells.length ? edges.filter((other) => other !== edge) : edges;
  }
  return edges;
}
