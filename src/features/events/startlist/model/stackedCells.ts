import {
  cellsIn,
  isBelow,
  leftOf,
  levelOf,
  median,
  type OcrLine,
  type OcrWord,
  rightOf,
} from './ocrLines';
import { entriesOf } from './tableEntries';

/**
 * The words of a level page whose entries have a name above a club in one cell, or a family name above a given one, as if the
 * lower text had a column of its own. Null for any other page.
 */
export function withoutStackedCells(lines: readonly OcrLine[]): OcrWord[] | null {
  const entries = entriesOf(lines);
  const gaps = entries.slice(1).map((entry, index) => levelOf(entry) - levelOf(entries[index]!));
  const reach = 0.45 * median(gaps);
  const partsOf = (entry: OcrLine) =>
    lines.filter(
      (line) =>
        line === entry ||
        (!entries.includes(line) && Math.abs(levelOf(line) - levelOf(entry)) < reach),
    );
  const stacks = entries.map((entry) => ({ level: levelOf(entry), parts: partsOf(entry) }));
  const stacked = stacks.filter(({ parts }) => parts.length > 1);
  if (stacked.length < 3 || stacked.length * 5 < entries.length * 4) return null;
  const beside = stacked
    .flatMap(({ parts }) => parts.filter((part) => !entries.includes(part)))
    .flatMap(({ words }) => words);
  /** What a line has of the cell. */
  const textIn = ({ words }: OcrLine) =>
    cellsIn(words)
      .filter((cell) => cell.some((word) => beside.some((other) => isBelow(word, other))))
      .flat();
  const texts = stacked.flatMap(({ parts }) => parts.flatMap(textIn));
  const [left, right] = [Math.min(...texts.map(leftOf)), Math.max(...texts.map(rightOf))];
  const width = right - left + 2 * median(texts.map(({ h }) => h));
  const textsOf = (parts: readonly OcrLine[]) => parts.filter((part) => textIn(part).length > 0);
  const most = Math.max(...stacked.map(({ parts }) => textsOf(parts).length)) - 1;
  return lines.flatMap((line) => {
    const stack = stacked.find(({ parts }) => parts.includes(line));
    const [text, column] = [textIn(line), stack ? textsOf(stack.parts).indexOf(line) : 0];
    return line.words.map((word) => {
      const ownShift = text.includes(word) ? column : 0;
      const shift = word.xr > right ? most : ownShift;
      const level = stack?.level ?? word.yr;
      return { ...word, x: leftOf(word) + shift * width, y: level - word.h / 2 };
    });
  });
}
