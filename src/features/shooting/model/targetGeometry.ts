import type { Shot, Stance } from './shot';

// Positions are percent of the side of the square that a target is drawn in.

/** The drawn target's diameter, as a share of the square's side. */
export const TARGET_SCALE = 0.85;
export const TARGET_CENTER_X = 50;
export const TARGET_CENTER_Y = 50;

/** Radius of the outer white border over that of the black face. */
export const TARGET_OUTER_WHITE_BORDER_RATIO = 1.035;
export const TARGET_BLACK_RADIUS_UNITS = (TARGET_SCALE * 50) / TARGET_OUTER_WHITE_BORDER_RATIO;
/** The black face's diameter in millimetres. */
export const TARGET_BLACK_MM = 115;
/** Millimetres of one percent of the square's side. */
export const MM_PER_UNIT = TARGET_BLACK_MM / (2 * TARGET_BLACK_RADIUS_UNITS);

/** Lies inside the thin white ring, not on the edge of the inner black disc. */
export const PRONE_HIT_RADIUS = 16.575;
/** The outer white edge: the border around the black face counts too. */
export const STANDING_HIT_RADIUS = 42.5;

type PlacedShot = Pick<Shot, 'position_x' | 'position_y' | 'stance'>;
type MaybeStance = Stance | null | undefined;

export function getHitRadius(stance: MaybeStance): number {
  return stance === 'prone' ? PRONE_HIT_RADIUS : STANDING_HIT_RADIUS;
}

export function calculateDistanceFromCenter(x: number, y: number): number {
  return Math.hypot(x - TARGET_CENTER_X, y - TARGET_CENTER_Y);
}

/** Which way from the centre, as it is called out at the range: 3 is to the right. */
export function clockHour(x: number, y: number): number {
  const turn = Math.atan2(x - TARGET_CENTER_X, TARGET_CENTER_Y - y) / (2 * Math.PI);
  return ((Math.round(turn * 12) + 11) % 12) + 1;
}

export function isHit(x: number, y: number, stance: MaybeStance): boolean {
  return calculateDistanceFromCenter(x, y) <= getHitRadius(stance);
}

export function effectiveStance(stance: MaybeStance, fallback?: MaybeStance): Stance {
  return stance ?? fallback ?? 'prone';
}

export function isShotHit(shot: PlacedShot, fallbackStance?: MaybeStance): boolean {
  return isHit(shot.position_x, shot.position_y, effectiveStance(shot.stance, fallbackStance));
}

/** Callers leave removed shots out. */
export function countHits(shots: readonly PlacedShot[], fallbackStance?: MaybeStance): number {
  return shots.filter((shot) => isShotHit(shot, fallbackStance)).length;
}

/** Not rounded; 0 of no shots. */
export function percentage(hits: number, total: number): number {
  // In this order 23 of 40 are 57.5, and not a little less.
  return total === 0 ? 0 : (100 * hits) / total;
}

export function calculateHitPercentage(
  shots: readonly PlacedShot[],
  fallbackStance?: MaybeStance,
): number {
  return percentage(countHits(shots, fallbackStance), shots.length);
}

/** All percentages unrounded. */
export interface AccuracyStats {
  total: number;
  hits: number;
  misses: number;
  hitPercentage: number;
  proneHits: number;
  proneTotal: number;
  pronePercentage: number;
  standingHits: number;
  standingTotal: number;
  standingPercentage: number;
}

export function calculateAccuracyStats(
  shots: readonly PlacedShot[],
  fallbackStance?: MaybeStance,
): AccuracyStats {
  const shotsIn = (stance: Stance) =>
    shots.filter((shot) => effectiveStance(shot.stance, fallbackStance) === stance);
  const prone = shotsIn('prone');
  const standing = shotsIn('standing');
  const proneHits = countHits(prone, 'prone');
  const standingHits = countHits(standing, 'standing');
  const hits = proneHits + standingHits;
  return {
    total: shots.length,
    hits,
    misses: shots.length - hits,
    hitPercentage: percentage(hits, shots.length),
    proneHits,
    proneTotal: prone.length,
    pronePercentage: percentage(proneHits, prone.length),
    standingHits,
    standingTotal: standing.length,
    standingPercentage: percentage(standingHits, standing.length),
  };
}
