import type { ContourMetrics } from './contours';

/** Shares are of the image's area or of the ring's radius; units are those in which the ring's radius is 50. */
export const DEFAULT_PAPER_OPTIONS = {
  ringMinCircularity: 0.55,
  ringMinAreaFraction: 0.04,
  ringMaxAreaFraction: 0.95,
  holeMinRadiusFraction: 0.01,
  holeMaxRadiusFraction: 0.18,
  holeMinCircularity: 0.45,
  holeMaxDistanceFraction: 1.05,
  dedupeDistanceUnits: 2,
  ringRadiusUnits: 50,
};
export type PaperOptions = typeof DEFAULT_PAPER_OPTIONS;

/** In pixels. */
export interface TargetRing {
  centerX: number;
  centerY: number;
  radiusPx: number;
}

export interface PaperShot {
  /** In units: the ring's centre is at 50, 50. */
  x: number;
  y: number;
  /** How round the hole is. */
  confidence: number;
  pixelX: number;
  pixelY: number;
}

export interface PaperTargetResult {
  ring: TargetRing | null;
  shots: PaperShot[];
  contourCount: number;
}

const CENTRE = 50;

/** The largest round outline. */
export function detectTargetRing(
  metrics: readonly ContourMetrics[],
  imageWidth: number,
  imageHeight: number,
  options = DEFAULT_PAPER_OPTIONS,
): TargetRing | null {
  const imageArea = imageWidth * imageHeight;
  if (imageArea <= 0) return null;
  const { ringMinAreaFraction, ringMaxAreaFraction, ringMinCircularity } = options;
  let largest: ContourMetrics | null = null;
  for (const contour of metrics) {
    const share = contour.area / imageArea;
    const isRing =
      share >= ringMinAreaFraction &&
      share <= ringMaxAreaFraction &&
      contour.circularity >= ringMinCircularity;
    if (isRing && contour.area > (largest?.area ?? 0)) largest = contour;
  }
  return (
    largest && {
      centerX: largest.centroidX,
      centerY: largest.centroidY,
      radiusPx: largest.radius,
    }
  );
}

export function pixelToTargetCoords(
  px: number,
  py: number,
  { centerX, centerY, radiusPx }: TargetRing,
  ringRadiusUnits: number,
): { x: number; y: number } {
  const scale = radiusPx > 0 ? ringRadiusUnits / radiusPx : 0;
  return { x: CENTRE + (px - centerX) * scale, y: CENTRE + (py - centerY) * scale };
}

/** The roundest first; of two in almost the same place it keeps the rounder one. */
export function detectPaperShots(
  metrics: readonly ContourMetrics[],
  ring: TargetRing,
  options = DEFAULT_PAPER_OPTIONS,
): PaperShot[] {
  const { centerX, centerY, radiusPx } = ring;
  const isHole = ({ radius, circularity, centroidX, centroidY }: ContourMetrics) =>
    radius >= radiusPx * options.holeMinRadiusFraction &&
    radius <= radiusPx * options.holeMaxRadiusFraction &&
    circularity >= options.holeMinCircularity &&
    Math.hypot(centroidX - centerX, centroidY - centerY) <=
      radiusPx * options.holeMaxDistanceFraction;
  const candidates = metrics
    .filter(isHole)
    .map(({ centroidX, centroidY, circularity }) => ({
      ...pixelToTargetCoords(centroidX, centroidY, ring, options.ringRadiusUnits),
      confidence: circularity,
      pixelX: centroidX,
      pixelY: centroidY,
    }))
    .sort((one, other) => other.confidence - one.confidence);
  const kept: PaperShot[] = [];
  for (const shot of candidates) {
    const isNear = ({ x, y }: PaperShot) =>
      Math.hypot(x - shot.x, y - shot.y) < options.dedupeDistanceUnits;
    if (!kept.some(isNear)) kept.push(shot);
  }
  return kept;
}

export function detectPaperTarget(
  metrics: readonly ContourMetrics[],
  imageWidth: number,
  imageHeight: number,
  options = DEFAULT_PAPER_OPTIONS,
): PaperTargetResult {
  const ring = detectTargetRing(metrics, imageWidth, imageHeight, options);
  const shots = ring ? detectPaperShots(metrics, ring, options) : [];
  return { ring, shots, contourCount: metrics.length };
}
