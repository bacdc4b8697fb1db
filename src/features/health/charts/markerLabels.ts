/** What names a day on a chart, as a competition does. */
export interface ChartMarker {
  /** Day key. */
  date: string;
  label: string;
}

interface PlacedLabel {
  /** Its middle. */
  x: number;
  /** 0 or 1, from above. */
  row: number;
  text: string;
}

export const LABEL_SIZE = 10;
export const LETTER_WIDTH = 5.6;
const WIDEST = 110;
const GAP = 6;
/** Less of a name says nothing. */
const FEWEST_LETTERS = 5;

/** Names above their days, in two rows in turn: cut where they would touch, and left out where little is left. */
export function placeLabels(
  markers: readonly { x: number; label: string }[],
  width: number,
): PlacedLabel[] {
  const ends = [0, 0];
  return markers.flatMap(({ x, label }, index) => {
    const row = index % 2;
    const next = markers[index + 2]?.x ?? width * 2;
    const begin = ends[row]!;
    const room = Math.min(WIDEST, (next + x) / 2 - begin - GAP, width - begin);
    const letters = Math.floor(room / LETTER_WIDTH);
    if (letters < Math.min(label.length, FEWEST_LETTERS)) return [];
    const text = label.length > letters ? `${label.slice(0, letters - 1).trimEnd()}…` : label;
    const half = (text.length * LETTER_WIDTH) / 2;
    const middle = Math.min(Math.max(x, begin + half), width - half);
    ends[row] = middle + half + GAP;
    return { x: middle, row, text };
  });
}
