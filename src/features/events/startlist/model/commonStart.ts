import { bandOcrLines, type OcrLine, type OcrWord } from './ocrLines';
import { isOwnStart, isTimeOfDay } from './printedClocks';
import { startHeading } from './startCells';

type Word = OcrLine['words'][number];

export interface CommonStart {
  /** The page's words, and behind each entry a start time as if it stood there. */
  words: OcrWord[];
  /** Whether the page tells when all start; else these times stand for nothing. */
  isKnown: boolean;
  isAdded: (word: OcrWord) => boolean;
}

const isBib = ({ text }: OcrWord) => /^(?!(?:19|20)\d\d)[1-9]\d{0,3}$/.test(text);

/** Who start all at once have no times of their own. Null for any other list. */
export function commonStartOf(words: readonly OcrWord[], skewDegrees: number): CommonStart | null {
  const lines = bandOcrLines(words, skewDegrees);
  const named = lines.filter((line) => line.words.filter(isNamePart).length > 1);
  const entries = entriesOf(named);
  const timed = named.filter(
    ({ words }) => words.some(isBib) && words.some(({ text }) => isOwnStart(text)),
  );
  if (entries.length < 3 || timed.length * 2 > entries.length) return null;
  const starts = new Set(
    lines.filter((line) => !entries.includes(line)).flatMap(({ words }) => startIn(words) ?? []),
  );
  const isKnown = starts.size === 1;
  const [text] = isKnown ? starts : ['10:00:00'];
  const right = Math.max(...words.map(({ x, w }) => x + w));
  const slope = Math.tan((skewDegrees * Math.PI) / 180);
  const added = entries.map((line) => {
    const { x, y, w, h } = line.words.at(-1)!;
    return { text: text!, x: right + 2 * h, y: y - (right + 2 * h - x) * slope, w, h };
  });
  return { words: [...words, ...added], isKnown, isAdded: ({ x }) => x > right };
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
  return most;
}

/** "Start: 10:00", "Start um 10:00 Uhr". In "Start list of 9:12" it is another time. */
function startIn(words: readonly Word[]): string | undefined {
  const heading = words.findIndex(({ text }) => startHeading.test(text));
  if (heading < 0) return undefined;
  const behind = words.slice(heading + 1, heading + 3);
  const time = behind.findIndex(isTime);
  return time === 0 ||
    (time === 1 && /^(?:[-–:]|at|time|um|kl\.?|v|ve|o|à)$/i.test(behind[0]!.text))
    ? behind[time]!.text
    : undefined;
}
