import { isBibNumber, type OcrWord } from './ocrLines';

/** Some lists write "10h01:00", 10h01'00", 10h01'00'', tenths, or "+0:30" after the first one. */
export const clockForm = String.raw`\+?(?:\d{1,2}[:.h]\d\d[:.'’]\d\d(?:[.,]\d)?(?:["”]|['’]{2})?|\d{1,2}[:h]\d\d(?:[.,]\d)?)`;

const wholeClock = new RegExp(`^${clockForm}$`);
const isClock = (word: string): boolean => wholeClock.test(word);
export const hasClock = (line: string): boolean => line.split(/\s/).some(isClock);

/** "+0:30" and "0:30.5" count from the first start. */
export const printedClock = (clock: string): string =>
  clock
    .replace(/["”'’]+$/, '')
    .replace(/^(\d+[:h]\d\d)[.,]\d$/, '+$1')
    .replace(/[.,]\d$/, '')
    .replace(/[.h'’]/g, ':');

/** "1:05:00 PM", in one word or two, as "13:05:00". */
export function withoutHalfDays<Word extends OcrWord>(words: readonly Word[]): Word[] {
  const halfOf = (text: string) => /^([ap])\.?m\.?$/i.exec(text)?.[1];
  const halves = words.filter(({ text }) => halfOf(text));
  const used = new Set<Word>();
  const read = words.map((word) => {
    const [, clock = '', rest = ''] = /^(\d{1,2}[:.]\d\d(?:[:.]\d\d)?)(\D*)$/.exec(word.text) ?? [];
    const behind = halves.find(
      ({ x, y }) => Math.abs(y - word.y) < word.h / 2 && Math.abs(x - word.x - word.w) < word.h,
    );
    const half = halfOf(rest || (behind?.text ?? ''))?.toLowerCase();
    const hour = Number.parseInt(clock, 10);
    if (!half || !(hour > 0 && hour < 13)) return word;
    if (behind) used.add(behind);
    const hours = (hour % 12) + (half === 'p' ? 12 : 0);
    const text = clock.replace(/^\d+/, String(hours).padStart(2, '0')).replaceAll('.', ':');
    return { ...word, text };
  });
  return read.filter((_, place) => !used.has(words[place]!));
}

/** Beside "10:05:30" a "17.05.06" is a birth date. */
export const isTimeOfDay = (word: string): boolean =>
  isClock(word) && /^\d+[:h]/.test(word) && !printedClock(word).startsWith('+');

/** "+0:30" and "0:30.5" are no times of day, but each one's own start all the same. */
export const isOwnStart = (word: string): boolean =>
  isTimeOfDay(word) || (isClock(word) && printedClock(word).startsWith('+'));

/** Entries side by side, by their bibs and by the names before or behind each time: which one is whose? */
export function hasTwoEntries(line: string): boolean {
  const words = line.split(/\s/);
  const times = words.flatMap((word, place) => (isTimeOfDay(word) ? place : []));
  const bibs = words.filter(isBibNumber);
  const named = [-1, ...times].filter(
    (place, index) =>
      // "JW" is no name.
      words.slice(place + 1, times[index]).filter((word) => /\p{L}{2}/u.test(word)).length > 1,
  );
  return times.length > 1 && bibs.length > 1 && named.length > 1;
}
