import { type LevelWord, leftOf, levelOf, median, type OcrLine, rightOf } from './ocrLines';
import type { StartListRow } from './startList';

export interface ReadLine extends OcrLine {
  /** Null for titles and whatever else is no entry. */
  row: StartListRow | null;
}

type WordReader = (words: readonly LevelWord[]) => StartListRow | null;

/** A long name takes two lines of its cell. The other cells stand beside the first, the last or between them. */
export function joinWrappedNames(lines: readonly ReadLine[], read: WordReader): ReadLine[] {
  const entries = lines.filter(({ row }) => row);
  const gaps = entries.slice(1).map((entry, index) => levelOf(entry) - levelOf(entries[index]!));
  // Titles and long names make some gaps wider.
  const pitch = gaps.sort((one, other) => one - other)[Math.floor(gaps.length / 4)] ?? 0;
  const gapBefore = (index: number) => levelOf(lines[index]!) - levelOf(lines[index - 1]!);
  // The lines of a cell lie nearer to each other than two entries do.
  const groups: ReadLine[][] = [];
  for (const [index, line] of lines.entries()) {
    if (index > 0 && gapBefore(index) < 0.8 * pitch) groups.at(-1)!.push(line);
    else groups.push([line]);
  }
  return groups.flatMap((group) => {
    const hasOneEntry = group.length > 1 && group.filter(({ row }) => row).length < 2;
    return (hasOneEntry && joined(group, read)) || group;
  });
}

/** The lines as one, cell by cell. */
function joined(lines: readonly OcrLine[], read: WordReader): ReadLine | null {
  const all = lines.flatMap(({ words }) => words);
  const space = 0.6 * median(all.map(({ h }) => h));
  const cells: { words: LevelWord[]; end: number }[] = [];
  for (const word of all.sort((one, other) => leftOf(one) - leftOf(other))) {
    const cell = cells.at(-1);
    if (cell && leftOf(word) < cell.end + space) {
      cell.words.push(word);
      cell.end = Math.max(cell.end, rightOf(word));
    } else {
      cells.push({ words: [word], end: rightOf(word) });
    }
  }
  const lineOf = (word: LevelWord) => lines.findIndex(({ words }) => words.includes(word));
  const words = cells.flatMap((cell) =>
    cell.words.sort((one, other) => lineOf(one) - lineOf(other) || one.xr - other.xr),
  );
  const row = read(words);
  return row && { words, text: words.map((word) => word.text).join(' '), row };
}
