import { mean } from '@/shared/mean';
import type { Shot } from './shot';

// Lengths are percent of the target square's side, like the shots' positions.

const CLUSTER_RADIUS = 10;
/** More shots than these make smaller clusters, or they would melt into one. */
const CLUSTER_RADIUS_REFERENCE_SHOTS = 50;
const CLUSTER_RADIUS_MIN = 4;
/** So many of the clusters, by size, that a single large one doesn't pale all others. */
const INTENSITY_PERCENTILE = 0.9;
const MIN_SHOTS_FOR_GROUP = 10;

type PlacedShot = Pick<Shot, 'position_x' | 'position_y'>;

export interface ShotCluster {
  /** The mean of its shots. */
  x: number;
  y: number;
  count: number;
  /** Up to 1. */
  intensity: number;
}

/** Around the mean point of impact, the radii that hold half and nine tenths of the shots. */
export interface GroupGeometry {
  x: number;
  y: number;
  r50: number;
  r90: number;
}

export function clusterRadiusFor(shotCount: number): number {
  if (shotCount <= CLUSTER_RADIUS_REFERENCE_SHOTS) return CLUSTER_RADIUS;
  const radius = CLUSTER_RADIUS * Math.sqrt(CLUSTER_RADIUS_REFERENCE_SHOTS / shotCount);
  return Math.max(CLUSTER_RADIUS_MIN, Math.round(radius * 1000) / 1000);
}

/** The nearest rank of values in ascending order. */
function percentile(sorted: readonly number[], share: number): number {
  return sorted[Math.max(0, Math.ceil(share * sorted.length) - 1)] ?? 0;
}

const ascending = (one: number, other: number) => one - other;

/** Shots near each other in one cluster each; the order of the shots makes no difference. */
export function clusterShots(shots: readonly PlacedShot[]): ShotCluster[] {
  const radius = clusterRadiusFor(shots.length);
  const sorted = [...shots].sort(
    (one, other) => one.position_x - other.position_x || one.position_y - other.position_y,
  );
  const isTaken = new Array<boolean>(sorted.length).fill(false);
  const clusters: ShotCluster[] = [];
  for (const [first, { position_x, position_y }] of sorted.entries()) {
    if (isTaken[first]) continue;
    const sum = { x: position_x, y: position_y, count: 1 };
    for (let next = first + 1; next < sorted.length; next += 1) {
      const { position_x: x, position_y: y } = sorted[next]!;
      const fromCentre = x - sum.x / sum.count;
      // All that follow lie even farther to the right.
      if (fromCentre > radius) break;
      if (isTaken[next] || Math.hypot(fromCentre, y - sum.y / sum.count) > radius) continue;
      isTaken[next] = true;
      sum.x += x;
      sum.y += y;
      sum.count += 1;
    }
    const { x, y, count } = sum;
    clusters.push({ x: x / count, y: y / count, count, intensity: 1 });
  }
  const counts = clusters.map(({ count }) => count).sort(ascending);
  const full = Math.max(1, percentile(counts, INTENSITY_PERCENTILE));
  return clusters.map((cluster) => ({
    ...cluster,
    intensity: Math.min(1, cluster.count / full),
  }));
}

/** Null for few shots, and where the mean lies in the empty space between separate groups. */
export function groupGeometry(
  shots: readonly PlacedShot[],
  clusters: readonly ShotCluster[],
): GroupGeometry | null {
  if (shots.length < MIN_SHOTS_FOR_GROUP) return null;
  const x = mean(shots.map((shot) => shot.position_x));
  const y = mean(shots.map((shot) => shot.position_y));
  const reach = clusterRadiusFor(shots.length);
  if (!clusters.some((cluster) => Math.hypot(cluster.x - x, cluster.y - y) <= reach)) return null;
  const distances = shots
    .map((shot) => Math.hypot(shot.position_x - x, shot.position_y - y))
    .sort(ascending);
  return { x, y, r50: percentile(distances, 0.5), r90: percentile(distances, 0.9) };
}
