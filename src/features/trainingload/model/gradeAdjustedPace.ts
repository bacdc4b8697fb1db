import type { ActivityType, KmSegment } from '@/features/diary/model/diaryActivity';

// What a run over hilly ground would have been worth on the flat.

/** A metre climbed costs as much as so many metres on the flat. */
const FLAT_METRES_PER_CLIMBED_METRE = 19.5 / 3.6;
/** Climb for each metre of distance; steeper ground is credited no further. */
const MAX_CLIMB_RATIO = 0.45;
/** A smaller difference is none, in seconds a kilometre. */
const MIN_GAIN = 1;

const tenths = (value: number) => Math.round(value * 10) / 10;

export function supportsGradeAdjustment(type: ActivityType | null | undefined): boolean {
  return type === 'running' || type === 'walking';
}

/** By how much the climb slows the pace. */
export function gradeFactor(climbM: number, distanceM: number): number {
  if (distanceM <= 0) return 1;
  const ratio = Math.min(MAX_CLIMB_RATIO, Math.max(0, climbM / distanceM));
  return 1 + FLAT_METRES_PER_CLIMBED_METRE * ratio;
}

/** The seconds that the segment would have taken on the flat; null where that can't be told. */
export function adjustedSegmentSeconds(
  segment: KmSegment,
  type: ActivityType | null | undefined,
): number | null {
  const { distance_km: km, duration_seconds: seconds, elevation_gain_m: climb } = segment;
  if (!supportsGradeAdjustment(type) || !(km > 0) || !seconds || seconds < 0) return null;
  if (typeof climb !== 'number') return null;
  return tenths(seconds / gradeFactor(climb, km * 1000));
}

export interface GradeAdjustedPaceSummary {
  secondsPerKm: number;
  realSecondsPerKm: number;
  distanceKm: number;
  climbM: number;
}

/** Null where the climb made no difference, or is not known. */
export function gradeAdjustedPace(
  segments: readonly KmSegment[] | null | undefined,
  type: ActivityType | null | undefined,
): GradeAdjustedPaceSummary | null {
  let [adjusted, real, distance, climb] = [0, 0, 0, 0];
  for (const segment of segments ?? []) {
    const seconds = adjustedSegmentSeconds(segment, type);
    if (seconds === null) continue;
    adjusted += seconds;
    real += segment.duration_seconds!;
    distance += segment.distance_km;
    climb += segment.elevation_gain_m!;
  }
  if (distance <= 0) return null;
  const secondsPerKm = tenths(adjusted / distance);
  const realSecondsPerKm = tenths(real / distance);
  if (realSecondsPerKm - secondsPerKm < MIN_GAIN) return null;
  const distanceKm = Math.round(distance * 1000) / 1000;
  return { secondsPerKm, realSecondsPerKm, distanceKm, climbM: tenths(climb) };
}
