import { type LevelWord, median, type OcrLine } from './ocrLines';
import { hasClock } from './printedClocks';

type Words = readonly LevelWord[];

/** In the text of a line it stands between two columns. Within one it is a space. */
export const COLUMN_END = '\t';

/** A gap this wide, in heights of a word, is more than a space. */
const WIDE = 0.5;

export type TableColumns = ReturnType<typeof tableColumns>;

/** The columns into which these entries of a table part. */
export function tableColumns(entries: readonly OcrLine[]) {
  const edges = columnEdges(entries);
  const cells = cellsByColumn(edges, entries);
  const { name, isParted } = nameColumn(cells);
  const ends = edges.filter((_, index) => index !== name || !isParted);
  const columnOf = ({ xr }: LevelWord) => ends.filter((edge) => edge < xr).length;
  const areTexts = cells.map((column) =>
    mostly(column, (cell) => cell.some(({ text }) => /\p{L}/u.test(text) && !hasClock(text))),
  );
  return {
    /** Of words in the order of the line: where the name begins. */
    nameAt: (words: Words): number =>
      words.findIndex((word) => columnOf(word) === name && partsOf([word]).length > 0),
    /**
     * An entry as its bib, wave and name, and then what else is told of the athlete. Times are left out, and so are other numbers
     * before the name: these are places or lanes.
     */
    inUsualOrder: (words: Words, bibs: ReadonlySet<LevelWord>): Words => {
      const untimed = words.filter(({ text }) => !hasClock(text));
      const place = untimed.findIndex((word) => bibs.has(word));
      const [bib, wave, next] = place < 0 ? [] : untimed.slice(place);
      const hasWave = wave?.text.length === 1 && /^\p{L}/u.test(next?.text ?? '');
      const first = [bib, hasWave ? wave : undefined].filter((word) => word !== undefined);
      const others = untimed.filter((word) => !first.includes(word));
      const start = others.findIndex(
        (word) => columnOf(word) === Math.max(name, 0) && /^\p{L}\D*$/u.test(word.text),
      );
      const details = others
        .slice(0, Math.max(start, 0))
        .filter((word) => isYear(word) || (columnOf(word) < name && areTexts[columnOf(word)]));
      return [...first, ...others.slice(Math.max(start, 0)), ...details];
    },
    textOf: (words: Words): string =>
      words
        .map((word, index) => {
          const before = words[index - 1];
          if (!before) return word.text;
          return (columnOf(before) === columnOf(word) ? ' ' : COLUMN_END) + word.text;
        })
        .join(''),
  };
}

const isYear = ({ text }: LevelWord) => /^(?:0\d|(?:19|20)\d\d)$/.test(text);

/** Column by column what stands there, without empty cells. */
function cellsByColumn(edges: readonly number[], entries: readonly OcrLine[]): LevelWord[][][] {
  const bounds = [Number.NEGATIVE_INFINITY, ...edges, Number.POSITIVE_INFINITY];
  return bounds
    .slice(1)
    .map((end, index) =>
      entries
        .map(({ words }) => words.filter(({ xr }) => xr > bounds[index]! && xr < end))
        .filter(({ length }) => length > 0),
    );
}

const mostly = <Item>(items: readonly Item[], test: (item: Item) => boolean): boolean =>
  items.filter(test).length * 2 > items.length;

/** The bib may stand close before a name. */
const partsOf = (cell: Words) => cell.filter(({ text }) => /^\p{L}{2}\D*$/u.test(text));

/** Family and given name may have a column each. Nations, categories and clubs come again and again, whole names differ. */
function nameColumn(cells: readonly (readonly Words[])[]): { name: number; isParted: boolean } {
  const count = Math.max(0, ...cells.map(({ length }) => length));
  const columns = cells.map((column, name) => {
    const parts = column.map(partsOf).filter(({ length }) => length > 0);
    const texts = parts.map((words) => words.map(({ text }) => text).join(' '));
    const isCode = mostly(texts, (text) => /^[A-Z]{2,3}$/.test(text)) && !differ(texts);
    const isPart = mostly(parts, ({ length }) => length === 1);
    return { name, texts, isPart, isText: texts.length * 2 > count && !isCode };
  });
  const named = columns.flatMap(({ name, texts, isPart, isText }) => {
    const next = columns[name + 1];
    const isParted = isPart && Boolean(next?.isText && next.isPart);
    const whole = isParted ? texts.map((text, row) => `${text} ${next!.texts[row]}`) : texts;
    return isText ? { name, isParted, isWhole: differ(whole) } : [];
  });
  return named.find(({ isWhole }) => isWhole) ?? named[0] ?? { name: -1, isParted: false };
}

const differ = (texts: readonly string[]) => new Set(texts).size * 10 >= texts.length * 9;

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
