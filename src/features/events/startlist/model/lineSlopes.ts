import { median, type OcrWord } from './ocrLines';

/**
 * How the printed lines of a photographed page run. Seen at an angle no two of them run alike: they meet in a point
 * far outside, and so their slope grows evenly with their height on the page.
 */
export interface LineSlopes {
  /** Half way across the photo, where the heights of lines are taken. */
  middle: number;
  /** Of a line at height 0. */
  atTop: number;
  /** For each pixel further down. */
  growth: number;
}

/** Of the line half way down: 11 degrees. */
const MAX_SLOPE = 0.2;
/** Between that line and the lowest one. */
const MAX_CHANGE = 0.12;

/** The slopes at which the words crowd most into lines. What recognisers say of a line's slope is often wrong. */
export function findLineSlopes(words: readonly OcrWord[]): LineSlopes {
  const middle = Math.max(0, ...words.map(({ x, w }) => x + w)) / 2;
  const halfway = Math.max(0, ...words.map(({ y, h }) => y + h)) / 2;
  const binHeight = median(words.map(({ h }) => h)) / 3;
  if (!(binHeight > 0)) return { middle, atTop: 0, growth: 0 };
  const slopesFor = (slope: number, change: number): LineSlopes => ({
    middle,
    atTop: slope - change,
    growth: change / halfway,
  });
  const centres = words.map(({ x, y, w, h }) => [x + w / 2, y + h / 2] as const);
  // Lines lie above and below the photo, too, when it is turned.
  const bins = new Float64Array(Math.ceil((6 * halfway) / binHeight) + 1);
  const crowding = (slope: number, change: number) => {
    const slopes = slopesFor(slope, change);
    bins.fill(0);
    for (const [x, y] of centres) {
      const place = (levelHeight(slopes, x, y) + 2 * halfway) / binHeight;
      const bin = Math.floor(place);
      bins[bin]! += bin + 1 - place;
      bins[bin + 1]! += place - bin;
    }
    return bins.reduce((sum, share) => sum + share * share, 0);
  };
  let best = { slope: 0, change: 0, found: crowding(0, 0) };
  const attempt = (slope: number, change: number) => {
    const found = crowding(slope, change);
    if (found > best.found) best = { slope, change, found };
  };
  for (let slope = -MAX_SLOPE; slope <= MAX_SLOPE; slope += 0.004) {
    for (let change = -MAX_CHANGE; change <= MAX_CHANGE; change += 0.006) attempt(slope, change);
  }
  for (let step = 0.003; step > 0.0002; step /= 2) {
    const { slope, change } = best;
    for (const steeper of [-step, 0, step]) {
      for (const more of [-step, 0, step]) attempt(slope + steeper, change + more);
    }
  }
  return slopesFor(best.slope, best.change);
}

/** Where the line through a point crosses the middle. */
export function levelHeight({ middle, atTop, growth }: LineSlopes, x: number, y: number): number {
  return (y - atTop * (x - middle)) / (1 + growth * (x - middle));
}

/** Sets the words of a line at one height, and the columns upright: they lean in the same way. */
export function straightenPage(words: readonly OcrWord[]): OcrWord[] {
  const slopes = findLineSlopes(words);
  const level = words.map((word) => {
    const centre = levelHeight(slopes, word.x + word.w / 2, word.y + word.h / 2);
    return { ...word, y: centre - word.h / 2 };
  });
  // Seen from the side, the beginnings of the words in a column are a line, too.
  const fromSide = level.map(({ text, x, y, h }) => ({
    text,
    x: y + h / 2,
    w: 0,
    y: x - h / 2,
    h,
  }));
  const leans = findLineSlopes(fromSide);
  return level.map((word) => ({ ...word, x: levelHeight(leans, word.y + word.h / 2, word.x) }));
}
