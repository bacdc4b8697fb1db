/** A word with its box, in any unit; `y` grows down the page. */
export interface OcrWord {
  text: string;
  x: number;
  y: number;
  w: number;
  h: number;
}

/** What a recogniser makes of a photo. */
export interface OcrReading {
  words: OcrWord[];
}

/** Its centre, turned so that the lines of a tilted page lie level. */
export type LevelWord = OcrWord & { xr: number; yr: number };

/** One printed line. */
export interface OcrLine {
  text: string;
  words: LevelWord[];
}

/** Tenths of a degree, to either side. */
const MAX_SKEW = 80;

/** Whether it could be a bib: a year of birth is none. */
export const isBibNumber = (text: string): boolean => /^(?!(?:19|20)\d\d)[1-9]\d{0,3}$/.test(text);

/** Of an even number the upper one of the two in the middle. */
export function median(values: readonly number[]): number {
  const sorted = [...values].sort((one, other) => one - other);
  return sorted[Math.floor(sorted.length / 2)] ?? 0;
}

/** The lines of a table are often read as characters at the ends of words. */
export function cleanWords<Word extends OcrWord>(words: readonly Word[]): Word[] {
  return words
    .map((word) => ({ ...word, text: word.text.replace(/^[_`|~¦"“”]+|[_`|~¦]+$/g, '').trim() }))
    .filter(({ text }) => text !== '');
}

function levelled<Word extends OcrWord>(word: Word, degrees: number): Word & LevelWord {
  const [sin, cos] = [Math.sin((degrees * Math.PI) / 180), Math.cos((degrees * Math.PI) / 180)];
  const [cx, cy] = [word.x + word.w / 2, word.y + word.h / 2];
  return { ...word, yr: cy * cos + cx * sin, xr: cx * cos - cy * sin };
}

/** The words as they would stand on a page that lies level. */
export const setLevel = (words: readonly OcrWord[], skewDegrees: number): OcrWord[] =>
  words.map((word) => {
    const { xr, yr } = levelled(word, skewDegrees);
    return { ...word, x: xr - word.w / 2, y: yr - word.h / 2 };
  });

/** Only in a file do words stand at exactly one height. Lines above each other in a cell could look tilted there. */
export function isLevel(words: readonly OcrWord[]): boolean {
  const feet = words.map(({ y, h }) => Math.round(10 * (y + h)));
  const counts = new Map<number, number>();
  for (const foot of feet) counts.set(foot, (counts.get(foot) ?? 0) + 1);
  return feet.filter((foot) => counts.get(foot)! > 1).length * 2 > feet.length;
}

/** The tilt at which the words crowd most into rows; of equal ones the smallest. */
export function estimateSkewDegrees(words: readonly OcrWord[]): number {
  const binHeight = median(words.map(({ h }) => h)) / 2;
  if (!(binHeight > 0)) return 0;
  const centres = words.map(({ x, y, w, h }) => ({ cx: x + w / 2, cy: y + h / 2 }));
  const crowding = (tenths: number) => {
    const angle = (tenths * Math.PI) / 1800;
    const [sin, cos] = [Math.sin(angle), Math.cos(angle)];
    const bins = new Map<number, number>();
    for (const { cx, cy } of centres) {
      const bin = Math.floor((cy * cos + cx * sin) / binHeight);
      bins.set(bin, (bins.get(bin) ?? 0) + 1);
    }
    let sum = 0;
    for (const count of bins.values()) sum += count * count;
    return sum;
  };
  let [best, bestCrowding] = [0, crowding(0)];
  for (let size = 1; size <= MAX_SKEW; size++) {
    for (const tenths of [size, -size]) {
      const found = crowding(tenths);
      if (found > bestCrowding) [best, bestCrowding] = [tenths, found];
    }
  }
  return best / 10;
}

/** The printed lines, from the top of the page. */
export function bandOcrLines(words: readonly OcrWord[], skewDegrees = 0): OcrLine[] {
  const reach = 0.6 * median(words.map(({ h }) => h));
  const bands: { words: LevelWord[]; yr: number }[] = [];
  const fromTop = words
    .map((word) => levelled(word, skewDegrees))
    .sort((one, other) => one.yr - other.yr);
  for (const word of fromTop) {
    const band = bands.at(-1);
    if (band && Math.abs(word.yr - band.yr) <= reach) {
      band.words.push(word);
      band.yr += (word.yr - band.yr) / band.words.length;
    } else {
      bands.push({ words: [word], yr: word.yr });
    }
  }
  return bands.map((band) => {
    const inLine = band.words.sort((one, other) => one.xr - other.xr);
    return { words: inLine, text: inLine.map(({ text }) => text).join(' ') };
  });
}

/** The words of a line, cell by cell: between two columns is more than a space. */
export function cellsIn(words: readonly LevelWord[]): LevelWord[][] {
  const cells: LevelWord[][] = [];
  for (const word of words) {
    const before = cells.at(-1)?.at(-1);
    const isSameCell = before && leftOf(word) - rightOf(before) < 0.6 * word.h;
    if (isSameCell) cells.at(-1)!.push(word);
    else cells.push([word]);
  }
  return cells;
}

/** Of a line that could name columns its cells. A title has two at most, and may say "St. Johann" or "Qualification". */
export function headingsIn(words: readonly LevelWord[]): LevelWord[][] {
  const cells = cellsIn(words);
  return cells.length > 2 ? cells : [];
}

/** Whether two words could stand in one column. */
export const isBelow = (one: LevelWord, other: LevelWord): boolean =>
  Math.abs(one.xr - other.xr) < (one.w + other.w) / 2;

export const leftOf = ({ xr, w }: LevelWord): number => xr - w / 2;
export const rightOf = ({ xr, w }: LevelWord): number => xr + w / 2;
export const levelOf = ({ words }: OcrLine): number => median(words.map(({ yr }) => yr));
