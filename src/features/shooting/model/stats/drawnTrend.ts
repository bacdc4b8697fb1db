/**
 * Every so many points, so that there are hardly more than the chart has room for, and always the latest. Those of the
 * period before are paired with them by their places.
 */
export function drawnTrend<Point>(
  current: readonly Point[],
  previous: readonly Point[],
  room: number,
): { current: Point[]; previous: Point[] } {
  const step = Math.max(1, Math.floor(current.length / room));
  const lacksLast = (current.length - 1) % step !== 0;
  const thin = (points: readonly Point[]) => {
    const drawn = points.slice(0, current.length).filter((_, index) => index % step === 0);
    const last = points.at(-1);
    return lacksLast && last && last !== drawn.at(-1) ? [...drawn, last] : drawn;
  };
  return { current: thin(current), previous: thin(previous) };
}
