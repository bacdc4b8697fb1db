/** Every so many points, and always the latest, so that a phone draws no line finer than its screen. */
export function thinned<Point>(points: readonly Point[], isTablet: boolean): Point[] {
  const step = Math.max(1, Math.floor(points.length / (isTablet ? 50 : 35)));
  return points.filter((_, index) => index % step === 0 || index === points.length - 1);
}
