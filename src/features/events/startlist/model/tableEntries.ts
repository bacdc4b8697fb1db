import { isBibNumber, type LevelWord, median, type OcrLine } from './ocrLines';
import { hasClock, isOwnStart } from './printedClocks';

type Lines = readonly OcrLine[];

const isBib = ({ text }: LevelWord) => isBibNumber(text);

/** Who start all at once, or in waves, have no times of their own: those on the page are few. */
export function startTogether(lines: Lines, entries: Lines): boolean {
  const timed = lines.filter(({ words }) => words.some(({ text }) => isOwnStart(text)));
  return entries.length > 2 && timed.length * 2 <= entries.length;
}

/** The lines of a table that name somebody: by their times, or by their numbers where they start together. */
export function entriesOf(lines: Lines): Lines {
  const numbered = numberedEntries(lines);
  return startTogether(lines, numbered) ? numbered : timedEntries(lines);
}

/**
 * The lines with a time, from the first one that stands in the column of most: a title above may tell one, too. So may
 * the foot of the page, where no number stands below the others.
 */
function timedEntries(lines: Lines): Lines {
  const timesOf = ({ words }: OcrLine) => words.filter(({ text }) => isOwnStart(text));
  const timed = lines.filter(({ text }) => hasClock(text));
  const column = median(timed.flatMap(timesOf).map(({ xr }) => xr));
  const isInColumn = (line: OcrLine) => {
    const times = timesOf(line);
    return times.length === 0 || times.some(({ xr, w }) => Math.abs(xr - column) < w);
  };
  const numbersOf = ({ words }: OcrLine) => words.filter(({ text }) => /^[1-9]\d{0,3}$/.test(text));
  const bibs = median(timed.filter(isInColumn).flatMap((line) => numbersOf(line)[0]?.xr ?? []));
  const isEntry = (line: OcrLine) =>
    isInColumn(line) || numbersOf(line).some(({ xr, h }) => Math.abs(xr - bibs) < 3 * h);
  return timed.slice(Math.max(timed.findIndex(isInColumn), 0), timed.findLastIndex(isEntry) + 1);
}

/** The names with a number in the column that has most of them. */
function numberedEntries(lines: Lines): Lines {
  const named = lines.filter(
    ({ words }) => words.filter(({ text }) => /^\p{L}{2}/u.test(text)).length > 1,
  );
  let most: Lines = [];
  for (const first of named.flatMap(({ words }) => words.filter(isBib))) {
    const isInColumn = (word: LevelWord) =>
      isBib(word) && Math.abs(word.xr - first.xr) < 1.5 * first.h;
    const found = named.filter(({ words }) => words.some(isInColumn));
    if (found.length > most.length) most = found;
  }
  return most.slice(isTitle(most) ? 1 : 0);
}

/** The "15" of "Men 15 km" may stand above the bibs: in larger letters, and with lines in between. */
function isTitle([first, ...others]: Lines): boolean {
  const [top, next] = [first?.words[0], others[0]?.words[0]];
  if (!top || !next) return false;
  const height = median(others.flatMap(({ words }) => words.map(({ h }) => h)));
  return top.h > 1.1 * height && next.yr - top.yr > 3 * height;
}
