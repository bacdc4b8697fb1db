import { bibsBelowHeading, risesByOne } from './bibs';
import { bandOcrLines, isBibNumber, type OcrLine, type OcrWord } from './ocrLines';
import { hasTwoEntries, isTimeOfDay } from './printedClocks';
import { columnEdges } from './tableColumns';
import { timedEntries } from './timedEntries';

type Word = OcrLine['words'][number];

/** Women on the left and men on the right: the words of each table, where lines hold an entry of both. */
export function tablesBeside(words: readonly OcrWord[]): (readonly OcrWord[])[] {
  const lines = bandOcrLines(words);
  const pairs = startersBeside(lines);
  if (pairs) return pairs;
  const repeated = edgeOfRepeatedHeadings(lines);
  if (repeated) return splitAt(repeated.edge, lines, repeated.words[0]!);
  const double = lines.filter(({ text }) => hasTwoEntries(text));
  if (double.length < 3) return [words];
  const edge = columnEdges(double).find((each) => hasTablesBeside(double, each));
  return edge === undefined ? [words] : splitAt(edge, lines, double[0]!.words[0]!);
}

/** Both sides have the same columns, and names, which differ: clubs and categories come again and again. */
function hasTablesBeside(lines: readonly OcrLine[], edge: number): boolean {
  const sides = lines.map(({ words }) => [
    words.filter(({ xr }) => xr < edge),
    words.filter(({ xr }) => xr > edge),
  ]);
  const kindOf = (word: Word) => (isTime(word) ? 'time' : /\d/.test(word.text) && 'number');
  /** What it begins and ends with, and its times. */
  const shapeOf = (words: readonly Word[]) =>
    [...words.slice(0, 1), ...words.slice(-1), ...words.filter(isTime)].map(kindOf).join();
  const alike = sides.filter(([left, right]) => shapeOf(left!) === shapeOf(right!));
  const haveNames = [0, 1].every((side) => {
    const names = alike.map((both) =>
      both[side]!.filter(({ text }) => /^\p{L}{2}/u.test(text))
        .map(({ text }) => text)
        .join(' '),
    );
    return new Set(names).size * 10 > names.length * 9;
  });
  return haveNames && alike.length * 2 > lines.length;
}

/** From three lines above that word on: a title further up goes over both tables. */
function splitAt(edge: number, lines: readonly OcrLine[], top: Word): (readonly OcrWord[])[] {
  const all = lines.flatMap((line) => line.words);
  const isRight = ({ xr, yr }: Word) => xr > edge && yr > top.yr - 3 * top.h;
  return [all.filter((word) => !isRight(word)), all.filter(isRight)];
}

/**
 * "Bib Name Start Bib Name Start" tells of two tables, also where the names of one could not be read. What is right of the
 * first one may be several again.
 */
function edgeOfRepeatedHeadings(lines: readonly OcrLine[]) {
  for (const { words } of lines) {
    const texts = words.map(({ text }) => text.toLowerCase());
    const count = texts.findIndex(
      (_, size) =>
        size >= 3 &&
        texts.length % size === 0 &&
        texts.every((text, at) => text === texts[at % size]),
    );
    if (count < 0 || !texts.every((text) => /\p{L}/u.test(text))) continue;
    const second = words[count]!;
    return { edge: second.xr - second.w / 2, words };
  }
  return null;
}

const isBib = ({ text }: Word) => isBibNumber(text);
const isTime = ({ text }: Word) => isTimeOfDay(text);

/**
 * Two who start together may share a line and its time: the second one's bib parts them. Another number, with a club
 * behind it, looks the same: only a second heading tells, or bibs that go on from one to the other.
 */
function startersBeside(lines: readonly OcrLine[]): (readonly OcrWord[])[] | null {
  const timed = lines.filter(({ words }) => words.filter(isTime).length === 1);
  const pairs = timed.flatMap(({ words }) => {
    const own = words.filter((word) => !isTime(word));
    const [first, second, ...others] = own.filter(isBib);
    const hasNames = /\p{L}{2}/u.test(own[own.indexOf(second!) - 1]?.text ?? '');
    if (!second || others.length > 0 || own[0] !== first || !hasNames) return [];
    return own.at(-1) === second ? [] : { first: Number(first!.text), second };
  });
  if (pairs.length < 3 || pairs.length * 5 < timed.length * 4) return null;
  const bibs = pairs.flatMap(({ first, second }) => [first, Number(second.text)]);
  const hasTwoHeadings = bibsBelowHeading(lines, timedEntries(lines))?.words.size === 0;
  if (!hasTwoHeadings && !risesByOne(bibs)) return null;
  const edge = Math.min(...pairs.map(({ second }) => second.xr - second.w / 2));
  const all = lines.flatMap(({ words }) => words);
  const isRight = ({ xr }: Word) => xr > edge;
  return [
    all.filter((word) => isTime(word) || !isRight(word)),
    all.filter((word) => isTime(word) || isRight(word)),
  ];
}
