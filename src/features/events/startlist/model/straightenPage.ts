import type { OcrWord } from './ocrLines';

/** From the left end of a printed line to its right end. */
export type Baseline = readonly [x0: number, y0: number, x1: number, y1: number];

/** What a recogniser makes of a photo. */
export interface OcrReading {
  words: OcrWord[];
  baselines?: readonly Baseline[];
}

/** With fewer the page stays as it is. */
const MIN_LINES = 3;

/**
 * Sets the words of a line at one height. On a page photographed at an angle no two lines run alike:
 * they meet in a point far outside, and so their slope grows evenly with their height on the page.
 */
export function straightenPage({ words, baselines = [] }: OcrReading): OcrWord[] {
  const middle = Math.max(...words.map(({ x, w }) => x + w)) / 2;
  const lines = baselines
    .filter(([x0, , x1]) => x1 > x0)
    .map(([x0, y0, x1, y1]) => {
      const slope = (y1 - y0) / (x1 - x0);
      // Short lines tell little of the slope.
      return { slope, height: y0 + slope * (middle - x0), weight: x1 - x0 };
    });
  if (lines.length < MIN_LINES) return words;
  const mean = (partOf: (line: (typeof lines)[number]) => number) =>
    lines.reduce((sum, line) => sum + line.weight * partOf(line), 0) /
    lines.reduce((sum, { weight }) => sum + weight, 0);
  const slope = mean((line) => line.slope);
  const height = mean((line) => line.height);
  const spread = mean((line) => (line.height - height) ** 2);
  if (spread === 0) return words;
  const growth = mean((line) => (line.height - height) * (line.slope - slope)) / spread;
  const slopeAtTop = slope - growth * height;
  return words.map((word) => {
    const fromMiddle = word.x + word.w / 2 - middle;
    const centre = word.y + word.h / 2;
    const levelled = (centre - slopeAtTop * fromMiddle) / (1 + growth * fromMiddle);
    return { ...word, y: levelled - word.h / 2 };
  });
}
