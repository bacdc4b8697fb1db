/** Where things stand in a drawing, in points from its top left corner. */
export interface Plot {
  width: number;
  height: number;
  /** Number of points or columns. */
  count: number;
  /** The middle of a point or column, by its index. */
  x: (index: number) => number;
  y: (value: number) => number;
  /** The point whose values are shown. */
  picked?: number | null;
}

export interface PlotShape {
  width: number;
  height: number;
  count: number;
  /** The values at the lower and the upper edge. */
  bottom: number;
  top: number;
  /** Each point in the middle of a column of its own; otherwise the outer ones stand at the edges. */
  hasColumns?: boolean;
  /** Where points don't stand evenly, as on an axis of days (`timeX`). */
  xAt?: (index: number, width: number) => number;
}

export function plotOf(shape: PlotShape): Plot {
  const { width, height, count, bottom, top, hasColumns, xAt } = shape;
  return {
    width,
    height,
    count,
    x: (index) => {
      if (xAt) return xAt(index, width);
      return (hasColumns ? (index + 0.5) / count : index / Math.max(count - 1, 1)) * width;
    },
    y: valueScale(height, bottom, top),
  };
}

/** For another series of the same plot: `{ ...plot, y: valueScale(plot.height, 0, 5) }`. */
export function valueScale(height: number, bottom: number, top: number): Plot['y'] {
  // All values alike: they stand halfway up.
  if (top <= bottom) return () => height / 2;
  return (value) => ((top - value) / (top - bottom)) * height;
}

/** Of the place nearest to x, the earlier one of two that are equally near; -1 without any. */
export function nearestIndex(x: number, xs: readonly number[]): number {
  let nearest = -1;
  let least = Number.POSITIVE_INFINITY;
  xs.forEach((each, index) => {
    const distance = Math.abs(each - x);
    if (distance >= least || Number.isNaN(distance)) return;
    nearest = index;
    least = distance;
  });
  return nearest;
}

export interface Tick {
  value: number;
  text: string;
}

/** The ticks that have room for their text, which is `textHeight` high; earlier ones come first. */
export function ticksWithRoom(ticks: Tick[], y: Plot['y'], textHeight: number): Tick[] {
  const shown: Tick[] = [];
  for (const tick of ticks) {
    const isFree = shown.every(({ value }) => Math.abs(y(value) - y(tick.value)) >= textHeight);
    if (isFree) shown.push(tick);
  }
  return shown;
}

/** An SVG path through the values; null is a day without one. */
export function linePath(plot: Plot, values: (number | null)[], joinsGaps = false): string {
  let path = '';
  let isJoined = false;
  values.forEach((value, index) => {
    if (value === null) {
      isJoined &&= joinsGaps;
      return;
    }
    path += `${isJoined ? 'L' : 'M'}${rounded(plot.x(index))} ${rounded(plot.y(value))}`;
    isJoined = true;
  });
  return path;
}

const rounded = (length: number) => Math.round(length * 100) / 100;
