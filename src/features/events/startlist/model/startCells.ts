import type { OcrLine, OcrWord } from './ocrLines';
import { isOwnStart, isTimeOfDay, printedClock } from './printedClocks';

type Word = OcrLine['words'][number];

/** "Start", "Startzeit", "Čas startu", "Heure de départ", "Štartni čas", "Partenza", "Lähtöaika"; no start number. */
export const startHeading =
  /^(?:[sš]tart(?:zeit|time|tid|u|a|n[ií]|ov[áéní]+)?|stardiaeg|d[ée]part|partenza|l[äa]ht[öo](?:aika)?|salida)[.:]?$/iu;

/** "Zeroing", "Nástřel", "Anschießen", "Innskyting", "Przystrzelanie", "Réglage"; "Finish", "Cíl", "Ziel", "Mål", "Meta". */
const otherHeading =
  /^(?:zero\p{L}*|n[áa]st[rř]\p{L}*|(?:an|ein)s?schie\p{L}*|inns?k\p{L}*|prz[ye]strz\p{L}*|r[ée]glages?|essais?|finish|c[íi]l\p{L}*|ziel\p{L}*|m[åa]l|maali|meta|arriv\p{L}*)[.:]?$/iu;

/** "Best time", "Q-Time", "Qualification", "Bestzeit", "Sprint result", "Ergebnis", "Výsledek", "Wynik", "Résultat". */
const resultHeading =
  /^(?:best\p{L}*|q(?:-?time|uali\p{L}*)?|pb|sb|r[ée]sul\p{L}*|ergebnis\p{L}*|v[ýy]sled\p{L}*|wynik\p{L}*)[.:]?$/iu;

/**
 * The words of a page but the times below a heading of something else than the start, and the end of each "9:00 - 9:45". The
 * nearest heading counts: a title further up may have such a word, too.
 */
export function withoutOtherTimes(lines: readonly OcrLine[]): Word[] {
  const words = lines.flatMap(withoutEnds);
  const isOther = ({ text }: Word) => otherHeading.test(text) || resultHeading.test(text);
  const headings = words.filter((word) => isOther(word) || startHeading.test(word.text));
  const isBelowOther = ({ xr, yr, w }: Word) => {
    const above = headings.filter(
      (heading) => heading.yr < yr && Math.abs(heading.xr - xr) < (heading.w + w) / 2,
    );
    const nearest = Math.max(...above.map((heading) => heading.yr + heading.h / 2));
    const own = above.filter((heading) => heading.yr + heading.h > nearest);
    // "Q start" is a start.
    const isStart = own.some(({ text }) => startHeading.test(text));
    return own.some(
      ({ text }) => otherHeading.test(text) || (!isStart && resultHeading.test(text)),
    );
  };
  return headings.some(isOther)
    ? words.filter((word) => !isOwnStart(word.text) || !isBelowOther(word))
    : words;
}

function withoutEnds({ words }: OcrLine): Word[] {
  const isTime = (at: number) => isTimeOfDay(words[at]?.text ?? '');
  const isDash = (at: number) => /^[-–—]$/.test(words[at]?.text ?? '');
  return words.filter(
    (_, at) =>
      !(isDash(at) && isTime(at - 1) && isTime(at + 1)) &&
      !(isTime(at) && isDash(at - 1) && isTime(at - 2)),
  );
}

/** "10.05" as "10:05" below a heading of the start, where nothing else is a time and starts get later down the page. */
export function withColonsInStarts<Printed extends OcrWord>(words: readonly Printed[]): Printed[] {
  const headings = words.filter(({ text }) => startHeading.test(text));
  const starts = headings.flatMap((heading) => {
    const below = words
      .filter(({ x, y, w }) => y > heading.y && x < heading.x + heading.w && x + w > heading.x)
      .sort((one, other) => one.y - other.y);
    const dotted = below.filter(({ text }) => /^(?:[01]?\d|2[0-3])\.[0-5]\d$/.test(text));
    const times = dotted.map(({ text }) => text.padStart(5, '0'));
    const later = times.filter((time, at) => at > 0 && time >= times[at - 1]!);
    const areStarts = times.length > 2 && later.length * 10 >= (times.length - 1) * 9;
    return areStarts && !below.some(({ text }) => isOwnStart(text)) ? dotted : [];
  });
  return words.map((word) =>
    starts.includes(word) ? { ...word, text: word.text.replace('.', ':') } : word,
  );
}

/**
 * The cells of an entry's times that stand below a heading of the start: beside it some lists tell when to zero or to
 * finish. Two cells are the starts of two races. Where no heading tells, either of two that differ from entry to entry may
 * be the start; else all times are in one.
 */
export function startCells(words: readonly Word[], lines: readonly OcrLine[]): readonly Word[][] {
  const times = words.filter(({ text }) => isTimeOfDay(text));
  const cells: Word[][] = [];
  for (const time of times) {
    const before = cells.at(-1)?.at(-1);
    // A changed start stands beside the one that is crossed out.
    const isSameCell = before && time.xr - before.xr - (time.w + before.w) / 2 < 0.6 * time.h;
    if (isSameCell) cells.at(-1)!.push(time);
    else cells.push([time]);
  }
  if (cells.length < 2) return [times];
  const above = lines.filter((line) => line.words[0]!.yr < times[0]!.yr).reverse();
  for (const heading of above) {
    const named = heading.words.filter(({ text }) => startHeading.test(text));
    const starts = cells.filter((cell) =>
      cell.some(({ xr, w }) =>
        named.some((name) => Math.abs(name.xr - xr) < Math.max(name.w, w) / 2),
      ),
    );
    if (starts.length > 0) return starts;
  }
  const own = cells.filter((cell) => isOfOneEntry(cell, lines));
  return own.length > 1 ? own : [times];
}

const isBelow = (one: Word, other: Word) => Math.abs(one.xr - other.xr) < (one.w + other.w) / 4;

/** Groups zero together, and a time behind the first one is none of day: start and finish are the entry's own. */
function isOfOneEntry([time]: readonly Word[], lines: readonly OcrLine[]): boolean {
  const timed = lines.map(({ words }) => words.filter(({ text }) => isTimeOfDay(text)));
  const column = timed.flatMap((times) => times.find((other) => isBelow(other, time!)) ?? []);
  const clocks = column.map(({ text }) => printedClock(text));
  const isOfDay = clocks.every((clock) => Number.parseInt(clock, 10) >= 5);
  const entries = timed.filter(({ length }) => length > 0).length;
  return isOfDay && entries > 2 && new Set(clocks).size * 3 > entries * 2;
}
