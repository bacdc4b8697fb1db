import type { ContourMetrics } from './contours';

/** The tolerances are multiples of the median radius. */
export const DEFAULT_BIATHLON_OPTIONS = {
  minCircularity: 0.6,
  radiusToleranceLow: 0.5,
  radiusToleranceHigh: 1.8,
  maxTargets: 5,
};
export type BiathlonOptions = typeof DEFAULT_BIATHLON_OPTIONS;

export interface BiathlonHit {
  /** From the left, beginning with 0. */
  slot: number;
  pixelX: number;
  pixelY: number;
}

/** Of the photo's width: a board five times as narrow has hits larger than that. */
const LEAST_RADIUS = 0.01;

/** A photo's grain leaves dozens of round dots, which would pass for the usual size of a hit. */
export const withoutGrain = (metrics: readonly ContourMetrics[], imageWidth: number) =>
  metrics.filter(({ radius }) => radius >= LEAST_RADIUS * imageWidth);

/** The round marks of about the same size on a board's photo. */
export function classifyBiathlonHits(
  metrics: readonly ContourMetrics[],
  options = DEFAULT_BIATHLON_OPTIONS,
): BiathlonHit[] {
  const { minCircularity, radiusToleranceLow, radiusToleranceHigh, maxTargets } = options;
  const candidates = metrics
    .filter(({ circularity, radius }) => circularity >= minCircularity && radius > 0)
    .sort((one, other) => other.area - one.area)
    .slice(0, 2 * maxTargets);
  const radii = candidates.map(({ radius }) => radius).sort((one, other) => one - other);
  const usual = radii[Math.floor(radii.length / 2)] ?? 0;
  return candidates
    .filter(
      ({ radius }) => radius >= usual * radiusToleranceLow && radius <= usual * radiusToleranceHigh,
    )
    .sort((one, other) => one.centroidX - other.centroidX)
    .slice(0, maxTargets)
    .map(({ centroidX, centroidY }, slot) => ({ slot, pixelX: centroidX, pixelY: centroidY }));
}
