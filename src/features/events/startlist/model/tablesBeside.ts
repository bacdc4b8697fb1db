import { bibsBelowHeading, risesByOne } from './bibs';
import { isBibNumber, type LevelWord, leftOf, type OcrLine } from './ocrLines';
import { hasTwoEntries, isTimeOfDay } from './printedClocks';
import { columnEdges } from './tableColumns';
import { entriesOf } from './tableEntries';

type Lines = readonly OcrLine[];

/** Where a page has two tables side by side. */
interface Parting {
  edge: number;
  /** The first word of both. */
  top: LevelWord;
  /** The times of one are those of the other, too. */
  isTimeShared?: boolean;
}

/**
 * Women on the left and men on the right: the words of each table, with the title of the page. What is right of the first one
 * may be several again. Null for a page with a single table.
 */
export function tablesBeside(lines: Lines): LevelWord[][] | null {
  const parting = besideHeadings(lines) ?? besideStarters(lines) ?? besideEntries(lines);
  if (!parting) return null;
  const { edge, top, isTimeShared } = parting;
  const isShared = (word: LevelWord) =>
    word.yr < top.yr - 3 * top.h || (isTimeShared && isTime(word));
  const words = lines.flatMap((line) => line.words);
  return [
    words.filter((word) => word.xr < edge || isShared(word)),
    words.filter((word) => word.xr > edge || isShared(word)),
  ];
}

const isBib = ({ text }: LevelWord) => isBibNumber(text);
const isTime = ({ text }: LevelWord) => isTimeOfDay(text);

/** "Bib Name Start Bib Name Start" tells of two tables, also where the names of one could not be read. */
function besideHeadings(lines: Lines): Parting | null {
  for (const { words } of lines) {
    const texts = words.map(({ text }) => text.toLowerCase());
    const count = texts.findIndex(
      (_, size) =>
        size >= 3 &&
        texts.length % size === 0 &&
        texts.every((text, at) => text === texts[at % size]),
    );
    if (count < 0 || !texts.every((text) => /\p{L}/u.test(text))) continue;
    return { edge: leftOf(words[count]!), top: words[0]! };
  }
  return null;
}

/**
 * Two who start together may share a line and its time: the second one's bib parts them. Another number, with a club
 * behind it, looks the same: only a second heading tells, or bibs that go on from one to the other.
 */
function besideStarters(lines: Lines): Parting | null {
  const entries = entriesOf(lines);
  const single = entries.filter(({ words }) => words.filter(isTime).length < 2);
  const pairs = single.flatMap(({ words }) => {
    const own = words.filter((word) => !isTime(word));
    const [first, second, ...others] = own.filter(isBib);
    const hasNames = /\p{L}{2}/u.test(own[own.indexOf(second!) - 1]?.text ?? '');
    if (!second || others.length > 0 || own[0] !== first || !hasNames) return [];
    return own.at(-1) === second ? [] : { first: first!, second };
  });
  if (pairs.length < 3 || pairs.length * 5 < single.length * 4) return null;
  const bibs = pairs.flatMap(({ first, second }) => [Number(first.text), Number(second.text)]);
  const hasTwoHeadings = bibsBelowHeading(lines, entries)?.words.size === 0;
  if (!hasTwoHeadings && !risesByOne(bibs)) return null;
  const edge = Math.min(...pairs.map(({ second }) => leftOf(second)));
  return { edge, top: pairs[0]!.first, isTimeShared: true };
}

/** Lines with an entry of both tables. */
function besideEntries(lines: Lines): Parting | null {
  const double = lines.filter(({ text }) => hasTwoEntries(text));
  if (double.length < 3) return null;
  const edge = columnEdges(double).find((each) => areAlike(double, each));
  return edge === undefined ? null : { edge, top: double[0]!.words[0]! };
}

/** Both sides have the same columns, and names, which differ: clubs and categories come again and again. */
function areAlike(lines: Lines, edge: number): boolean {
  const sides = lines.map(({ words }) => [
    words.filter(({ xr }) => xr < edge),
    words.filter(({ xr }) => xr > edge),
  ]);
  const kindOf = (word: LevelWord) => (isTime(word) ? 'time' : /\d/.test(word.text) && 'number');
  /** What it begins and ends with, and its times. */
  const shapeOf = (words: readonly LevelWord[]) =>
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
