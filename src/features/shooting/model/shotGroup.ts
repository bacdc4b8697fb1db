import { toClickValueMm } from '@/features/equipment/model/clickValue';
import { mean } from '@/shared/mean';
import { median, medianDeviation } from '@/shared/median';
import { DEFAULT_CLICK_VALUE_MM } from './rifles';
import type { Shot } from './shot';
import {
  calculateDistanceFromCenter,
  MM_PER_UNIT,
  TARGET_CENTER_X,
  TARGET_CENTER_Y,
} from './targetGeometry';

export const MIN_SHOTS_FOR_DISPERSION = 1;
export const MIN_SHOTS_FOR_OUTLIER_REJECTION = 5;
/** Most shots that are set aside as fliers. */
export const MAX_OUTLIERS = 2;
/** From the group's median centre; some 17 mm. Nearer shots are never fliers. */
export const MIN_FLIER_DISTANCE_UNITS = 12;

/** Which way the point of impact has to move; a direction is null exactly when its clicks are 0. */
export interface SightCorrection {
  clickValueMm: number;
  verticalClicks: number;
  verticalDir: 'up' | 'down' | null;
  horizontalClicks: number;
  horizontalDir: 'left' | 'right' | null;
}

/** Lengths in millimetres. */
export interface DispersionResult {
  /** Without the fliers. */
  shotCount: number;
  excludedCount: number;
  /** From the target's centre, not from the group's. */
  meanRadiusMm: number;
  /** Between the two shots that lie farthest apart. */
  groupSizeMm: number;
  /** Of the group's mean from the target's centre: positive is right and below. */
  mpiOffsetXMm: number;
  mpiOffsetYMm: number;
  correction: SightCorrection;
}

type PlacedShot = Pick<Shot, 'position_x' | 'position_y' | 'deleted'>;

export function computeDispersion(
  shots: readonly PlacedShot[],
  clickValue: unknown = DEFAULT_CLICK_VALUE_MM,
): DispersionResult | null {
  const live = shots.filter((shot) => !shot.deleted);
  if (live.length < MIN_SHOTS_FOR_DISPERSION) return null;
  const { core, excluded } = rejectOutliers(live);
  const offsetX = (mean(core.map((shot) => shot.position_x)) - TARGET_CENTER_X) * MM_PER_UNIT;
  const offsetY = (mean(core.map((shot) => shot.position_y)) - TARGET_CENTER_Y) * MM_PER_UNIT;
  const radii = core.map((shot) => calculateDistanceFromCenter(shot.position_x, shot.position_y));
  return {
    shotCount: core.length,
    excludedCount: excluded,
    meanRadiusMm: mean(radii) * MM_PER_UNIT,
    groupSizeMm: largestDistance(core) * MM_PER_UNIT,
    mpiOffsetXMm: offsetX,
    mpiOffsetYMm: offsetY,
    correction: correctionFor(
      offsetX,
      offsetY,
      toClickValueMm(clickValue) ?? DEFAULT_CLICK_VALUE_MM,
    ),
  };
}

function correctionFor(offsetX: number, offsetY: number, clickValueMm: number): SightCorrection {
  const verticalClicks = Math.round(Math.abs(offsetY) / clickValueMm);
  const horizontalClicks = Math.round(Math.abs(offsetX) / clickValueMm);
  return {
    clickValueMm,
    verticalClicks,
    verticalDir: verticalClicks === 0 ? null : offsetY > 0 ? 'up' : 'down',
    horizontalClicks,
    horizontalDir: horizontalClicks === 0 ? null : offsetX > 0 ? 'left' : 'right',
  };
}

/** Sets aside the shots that lie far off the others. Small groups are kept whole. */
export function rejectOutliers<Placed extends PlacedShot>(
  shots: readonly Placed[],
): { core: readonly Placed[]; excluded: number } {
  if (shots.length < MIN_SHOTS_FOR_OUTLIER_REJECTION) return { core: shots, excluded: 0 };
  const centerX = median(shots.map((shot) => shot.position_x));
  const centerY = median(shots.map((shot) => shot.position_y));
  const distances = shots.map(({ position_x, position_y }) =>
    Math.hypot(position_x - centerX, position_y - centerY),
  );
  const limit = Math.max(flierLimit(distances), MIN_FLIER_DISTANCE_UNITS);
  const fliers = shots
    .map((shot, index) => ({ shot, distance: distances[index]! }))
    .filter(({ distance }) => distance > limit)
    .sort((one, other) => other.distance - one.distance)
    .slice(0, MAX_OUTLIERS)
    .map(({ shot }) => shot);
  return { core: shots.filter((shot) => !fliers.includes(shot)), excluded: fliers.length };
}

function flierLimit(distances: readonly number[]): number {
  const middle = median(distances);
  const spread = medianDeviation(distances, middle);
  // Most shots lie equally far out: any difference would count as large.
  return spread > 1e-6 ? middle + 3 * spread : 2.5 * middle;
}

function largestDistance(shots: readonly PlacedShot[]): number {
  const distances = shots.flatMap((one, index) =>
    shots
      .slice(index + 1)
      .map((other) =>
        Math.hypot(one.position_x - other.position_x, one.position_y - other.position_y),
      ),
  );
  return Math.max(0, ...distances);
}
