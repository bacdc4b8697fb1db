import { lineReaderFor } from './lineReaderFor';
import { bandOcrLines, type OcrLine, type OcrWord } from './ocrLines';
import { hasTwoEntries } from './printedClocks';
import { columnEdges } from './tableColumns';

type Word = OcrLine['words'][number];

/** Women on the left and men on the right: the words of each table, where lines hold an entry of both. */
export function tablesBeside(
  words: readonly OcrWord[],
  skewDegrees: number,
  referenceYear: number,
): (readonly OcrWord[])[] {
  const lines = bandOcrLines(words, skewDegrees);
  const double = lines.filter(({ text }) => hasTwoEntries(text));
  if (double.length < 3) return [words];
  const splits = columnEdges(double).map((edge) => {
    const textsOf = (isInside: (word: Word) => boolean) =>
      double.map(({ words }) =>
        words
          .filter(isInside)
          .map(({ text }) => text)
          .join(' '),
      );
    const [left, right] = [textsOf(({ xr }) => xr < edge), textsOf(({ xr }) => xr > edge)];
    // Both have the same columns.
    const read = lineReaderFor([...left, ...right], referenceYear);
    const entries = left.flatMap((text, index) => {
      const both = [read(text), read(right[index]!)];
      return both.every((row) => row !== null) ? [both] : [];
    });
    // Clubs and categories come again and again.
    const haveNames = [0, 1].every(
      (side) => new Set(entries.map((both) => both[side]!.name)).size * 10 > entries.length * 9,
    );
    return { edge, count: haveNames ? entries.length : 0 };
  });
  const most = Math.max(0, ...splits.map(({ count }) => count));
  if (most * 2 <= double.length) return [words];
  const { edge } = splits.find(({ count }) => count === most)!;
  // A title further up goes over both.
  const top = double[0]!.words[0]!;
  const all = lines.flatMap((line) => line.words);
  const isRight = ({ xr, yr }: Word) => xr > edge && yr > top.yr - 3 * top.h;
  return [all.filter((word) => !isRight(word)), all.filter(isRight)];
}
