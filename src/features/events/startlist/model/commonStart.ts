import { bandOcrLines, isBibNumber, median, type OcrLine, type OcrWord } from './ocrLines';
import { isOwnStart, isTimeOfDay } from './printedClocks';
import { startHeading } from './startCells';

type Word = OcrLine['words'][number];

export interface CommonStart {
  /** The page's words, and behind each entry a start time as if it stood there. */
  words: OcrWord[];
  /** Whether the page tells this entry's start; else its time stands for nothing. */
  isKnown: (words: readonly OcrWord[]) => boolean;
  isAdded: (word: OcrWord) => boolean;
}

/** Nobody starts then. */
const NO_START = '11:59:59';

const isBib = ({ text }: OcrWord) => isBibNumber(text);

/** Who start all at once, or in waves, have no times of their own. Null for any other list. */
export function commonStartOf(words: readonly OcrWord[]): CommonStart | null {
  const lines = bandOcrLines(words);
  const named = lines.filter((line) => line.words.filter(isNamePart).length > 1);
  const entries = entriesOf(named);
  const timed = named.filter(
    ({ words }) => words.some(isBib) && words.some(({ text }) => isOwnStart(text)),
  );
  if (entries.length < 3 || timed.length * 2 > entries.length) return null;
  const startOf = startsOf(lines, entries);
  const right = Math.max(...words.map(({ x, w }) => x + w));
  const added = entries.map((line) => {
    const last = line.words.at(-1)!;
    return { ...last, text: startOf(line) ?? NO_START, x: right + 2 * last.h };
  });
  const isAdded = ({ x }: OcrWord) => x > right;
  return {
    words: [...words, ...added],
    isKnown: (own) => !own.some((word) => isAdded(word) && word.text === NO_START),
    isAdded,
  };
}

/**
 * One start counts for all. Of several each stands above its wave, whose last ones may be on the next page, above the
 * next wave's.
 */
function startsOf(lines: readonly OcrLine[], entries: readonly OcrLine[]) {
  const [first, last] = [lines.indexOf(entries[0]!), lines.indexOf(entries.at(-1)!)];
  const told = lines.flatMap((line, place) => {
    const isBetween = place > first && place < last && !entries.includes(line);
    const times = isBetween ? line.words.filter(isTime).map(({ text }) => text) : [];
    const starts = times.length > 0 || entries.includes(line) ? times : startsIn(line.words);
    return starts.length > 0 ? { starts, place } : [];
  });
  const above = (place: number) => told.findLast((each) => each.place < place);
  const isOne = new Set(told.flatMap(({ starts }) => starts)).size === 1;
  const isForAll = isOne && (!!above(first) || !above(last));
  const haveEntries = told.every((each) => entries.some((e) => above(lines.indexOf(e)) === each));
  return (line: OcrLine): string | undefined => {
    if (isForAll) return told[0]!.starts[0];
    const { starts = [] } = (haveEntries && above(lines.indexOf(line))) || {};
    // Of waves side by side nobody can tell which is wanted.
    return starts.length === 1 ? starts[0] : undefined;
  };
}

const isTime = ({ text }: OcrWord) => isTimeOfDay(text);
const isNamePart = ({ text }: OcrWord) => /^\p{L}{2}/u.test(text);

/** Those with a number in the column that has most of them. */
function entriesOf(lines: readonly OcrLine[]): readonly OcrLine[] {
  let most: readonly OcrLine[] = [];
  for (const first of lines.flatMap(({ words }) => words.filter(isBib))) {
    const isInColumn = (word: Word) => isBib(word) && Math.abs(word.xr - first.xr) < 1.5 * first.h;
    const found = lines.filter(({ words }) => words.some(isInColumn));
    if (found.length > most.length) most = found;
  }
  return most.slice(isTitle(most) ? 1 : 0);
}

/** The "15" of "Men 15 km" may stand above the bibs: in larger letters, and with lines in between. */
function isTitle([first, ...others]: readonly OcrLine[]): boolean {
  const [top, next] = [first?.words[0], others[0]?.words[0]];
  if (!top || !next) return false;
  const height = median(others.flatMap(({ words }) => words.map(({ h }) => h)));
  return top.h > 1.1 * height && next.yr - top.yr > 3 * height;
}

const isFirst =
  /^(?:1\.?|1st|first|erster?|prvn[íi]|pierwszy|premier|f[øo]rste|f[öo]rsta|ensimm\p{L}*|primo|prva|prv[ýy])$/iu;

/** "Start: 10:00", "Start um 10:00 Uhr". In "Start list of 9:12" it is another time. */
function startsIn(words: readonly Word[]): string[] {
  return words.flatMap(({ text }, heading) => {
    // The others start after the first one.
    if (!startHeading.test(text) || isFirst.test(words[heading - 1]?.text ?? '')) return [];
    const behind = words.slice(heading + 1, heading + 3);
    const time = behind.findIndex(isTime);
    return time === 0 ||
      (time === 1 && /^(?:[-–:]|at|time|um|kl\.?|v|ve|o|à)$/i.test(behind[0]!.text))
      ? behind[time]!.text
      : [];
  });
}
