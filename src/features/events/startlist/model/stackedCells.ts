import { cellsIn, isBelow, median, type OcrLine, type OcrWord } from './ocrLines';
import { entriesOf } from './tableEntries';

type Word = OcrLine['words'][number];

const levelOf = ({ words }: OcrLine) => median(words.map(({ yr }) => yr));
const leftOf = ({ xr, w }: Word) => xr - w / 2;
const rightOf = ({ xr, w }: Word) => xr + w / 2;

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
  const stacks = entries.map((entry) => ({ entry, parts: partsOf(entry) }));
  const beside = stacks.flatMap(({ entry, parts }) =>
    parts.filter((part) => part !== entry).flatMap(({ words }) => words),
  );
  const stacked = stacks.filter(({ parts }) => parts.length > 1);
  if (stacked.length < 3 || stacked.length * 5 < entries.length * 4) return null;
  const cells = stacked.map(({ parts }) =>
    parts
      .map(({ words }) =>
        cellsIn(words)
          .filter((cell) => cell.some((word) => beside.some((other) => isBelow(word, other))))
          .flat(),
      )
      .filter(({ length }) => length > 0),
  );
  const inCells = cells.flat(2);
  const [left, right] = [Math.min(...inCells.map(leftOf)), Math.max(...inCells.map(rightOf))];
  const width = right - left + 2 * median(inCells.map(({ h }) => h));
  const most = Math.max(...cells.map(({ length }) => length)) - 1;
  const moved = new Map<Word, { column: number; level: number }>();
  for (const [index, { entry, parts }] of stacked.entries()) {
    for (const word of parts.flatMap(({ words }) => words)) {
      const column = Math.max(
        0,
        cells[index]!.findIndex((cell) => cell.includes(word)),
      );
      moved.set(word, { column, level: levelOf(entry) });
    }
  }
  return lines
    .flatMap(({ words }) => words)
    .map((word) => {
      const { column, level } = moved.get(word) ?? { column: 0, level: word.yr };
      const shift = word.xr > right ? most : column;
      return { ...word, x: leftOf(word) + shift * width, y: level - word.h / 2 };
    });
}
