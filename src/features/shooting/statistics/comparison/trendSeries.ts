/** At most so many points, evenly taken, and always the last. */
export function thinnedTo<Point>(points: readonly Point[], most: number): Point[] {
  const step = Math.ceil(points.length / most);
  return points.filter((_, index) => index % step === 0 || index === points.length - 1);
}

/** The place in another series that lies as far along it; null where either has nothing there. */
export function alignedIndex(index: number, length: number, otherLength: number): number | null {
  if (length <= 0 || otherLength <= 0 || index < 0 || index >= length) return null;
  return length === 1 ? 0 : Math.round((index / (length - 1)) * (otherLength - 1));
}
