import { headingsIn, isBelow, type LevelWord, type OcrLine, type OcrWord } from './ocrLines';
import { isOwnStart, isTimeOfDay } from './printedClocks';

/** "Start", "Startzeit", "Čas startu", "Heure de départ", "Štartni čas", "Partenza", "Lähtöaika"; no start number. */
export const startHeading =
  /^(?:[sš]tart(?:zeit|time|tid|u|a|n[ií]|ov[áéní]+)?|stardiaeg|d[ée]part|partenza|l[äa]ht[öo](?:aika)?|salida)[.:]?$/iu;

const otherHeadings = [
  // "Zeroing", "Nástřel", "Anschießen", "Innskyting", "Przystrzelanie", "Réglage".
  /^(?:zero\p{L}*|n[áa]st[rř]\p{L}*|(?:an|ein)s?schie\p{L}*|inns?k\p{L}*|prz[ye]strz\p{L}*|r[ée]glages?|essais?)[.:]?$/iu,
  // "Finish", "Cíl", "Ziel", "Mål", "Meta".
  /^(?:finish|c[íi]l\p{L}*|ziel\p{L}*|m[åa]l|maali|meta|arriv\p{L}*)[.:]?$/iu,
  // "Best time", "Q-Time", "Qualification", "Bestzeit", "Sprint result", "Ergebnis", "Výsledek", "Wynik", "Résultat".
  /^(?:best\p{L}*|q(?:-?time|uali\p{L}*)?|pb|sb|r[ée]sul\p{L}*|ergebnis\p{L}*|v[ýy]sled\p{L}*|wynik\p{L}*)[.:]?$/iu,
];

/** Times below each other, with their heading first if it is known. */
interface TimeColumn {
  heading: 'start' | 'other' | null;
  words: LevelWord[];
}

/** A time belongs to what stands above it: another time, or a heading. Beside a time such a word is none. */
export function timeColumns(lines: readonly OcrLine[]): TimeColumn[] {
  const columns: TimeColumn[] = [];
  for (const { words } of lines) {
    const times = words.filter(({ text }) => isOwnStart(text));
    for (const time of times) {
      const column = columns.findLast((each) => isBelow(each.words.at(-1)!, time));
      if (column) column.words.push(time);
      else columns.push({ heading: null, words: [time] });
    }
    for (const word of times.length === 0 ? headingsIn(words).flat() : []) {
      const heading = headingOf(word.text);
      if (heading) columns.push({ heading, words: [word] });
    }
  }
  return columns;
}

function headingOf(text: string): TimeColumn['heading'] {
  if (startHeading.test(text)) return 'start';
  return otherHeadings.some((heading) => heading.test(text)) ? 'other' : null;
}

/** The words of a page but the times below a heading of something else than the start, and the end of each "9:00 - 9:45". */
export function withoutOtherTimes(lines: readonly OcrLine[]): LevelWord[] {
  const others = timeColumns(lines).flatMap(({ heading, words }) =>
    heading === 'other' ? words.slice(1) : [],
  );
  return lines.flatMap(withoutEnds).filter((word) => !others.includes(word));
}

function withoutEnds({ words }: OcrLine): LevelWord[] {
  const isTime = (at: number) => isTimeOfDay(words[at]?.text ?? '');
  const isDash = (at: number) => /^[-–—]$/.test(words[at]?.text ?? '');
  return words.filter(
    (_, at) =>
      !(isDash(at) && isTime(at - 1) && isTime(at + 1)) &&
      !(isTime(at) && isDash(at - 1) && isTime(at - 2)),
  );
}

/**
 * "10.05.30" as "10:05:30", and below a heading of the start "10.05" as "10:05", where nothing else is a time and they get
 * later down the page: birth dates don't.
 */
export function withColons<Printed extends OcrWord>(words: readonly Printed[]): Printed[] {
  const startsIn = (column: readonly Printed[], form: RegExp) => {
    const dotted = column
      .filter(({ text }) => form.test(text))
      .sort((one, other) => one.y - other.y);
    const times = dotted.map(({ text }) => text.padStart(8, '0'));
    const later = times.filter((time, at) => at > 0 && time >= times[at - 1]!);
    const areStarts = times.length > 3 && later.length * 10 >= (times.length - 1) * 9;
    return areStarts && !column.some(({ text }) => isOwnStart(text)) ? dotted : [];
  };
  const below = words.flatMap((heading) =>
    startHeading.test(heading.text)
      ? startsIn(
          words.filter(
            ({ x, y, w }) => y > heading.y && x < heading.x + heading.w && x + w > heading.x,
          ),
          /^(?:[01]?\d|2[0-3])\.[0-5]\d$/,
        )
      : [],
  );
  const starts = [...below, ...startsIn(words, /^(?:[01]?\d|2[0-3])\.[0-5]\d\.[0-5]\d$/)];
  return words.map((word) =>
    starts.includes(word) ? { ...word, text: word.text.replaceAll('.', ':') } : word,
  );
}
