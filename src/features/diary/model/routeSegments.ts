import { meanOf } from '@/shared/mean';
import type { KmSegment } from './diaryActivity';
import { MAX_KM_SEGMENTS } from './kmSegments';

interface Position {
  /** In degrees. */
  latitude: number;
  longitude: number;
}

/** A fix of a recorded route, in metres; what has no accuracy is negative. */
export interface RoutePoint extends Position {
  altitude: number;
  horizontalAccuracy: number;
  verticalAccuracy: number;
  date: Date;
}

export interface HeartRateSample {
  timestamp: Date;
  hr: number;
}

// In metres.
const EARTH_DIAMETER = 12_742_000;
const SEGMENT_LENGTH = 1000;
const SHORTEST_REST = 50;
const LEAST_CLIMB = 3;
const MAX_INACCURACY = { horizontal: 50, vertical: 15 };

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** Metres along the earth. */
export function distanceBetween(one: Position, other: Position): number {
  const [from, to] = [radians(one.latitude), radians(other.latitude)];
  const halfChord =
    Math.sin((to - from) / 2) ** 2 +
    Math.cos(from) * Math.cos(to) * Math.sin(radians(other.longitude - one.longitude) / 2) ** 2;
  return EARTH_DIAMETER * Math.asin(Math.min(1, Math.sqrt(halfChord)));
}

const isWithin = (inaccuracy: number, limit: number) => inaccuracy >= 0 && inaccuracy <= limit;

const isUsable = ({ latitude, longitude, horizontalAccuracy, date }: RoutePoint) =>
  Number.isFinite(latitude) &&
  Number.isFinite(longitude) &&
  isWithin(horizontalAccuracy, MAX_INACCURACY.horizontal) &&
  !Number.isNaN(date.getTime());

/** A recorded route kilometre by kilometre; each ends at the first fix that is far enough. */
export function buildKmSegmentsFromRoute(
  route: readonly RoutePoint[],
  heartRates: readonly HeartRateSample[] = [],
): KmSegment[] {
  const points = route.filter(isUsable).sort((one, other) => +one.date - +other.date);
  const segments: KmSegment[] = [];
  let [start] = points;
  let [level] = points;
  if (!start || !level || points.length < 2) return segments;
  let [metres, climb] = [0, 0];

  const close = (end: RoutePoint, length: number) => {
    const [from, to] = [+start!.date, +end.date];
    const beats = heartRates.filter(({ timestamp }) => +timestamp >= from && +timestamp <= to);
    const heartRate = meanOf(beats.map(({ hr }) => hr));
    segments.push({
      segment_number: segments.length + 1,
      distance_km: Math.round(length / 10) / 100,
      duration_seconds: Math.round((to - from) / 1000) || null,
      heart_rate_avg: heartRate && Math.round(heartRate),
      elevation_gain_m: Math.round(climb),
    });
    start = end;
    climb = 0;
  };

  for (const [index, point] of points.entries()) {
    const before = points[index - 1];
    if (!before) continue;
    const rise = point.altitude - level.altitude;
    if (
      isWithin(point.verticalAccuracy, MAX_INACCURACY.vertical) &&
      Math.abs(rise) >= LEAST_CLIMB
    ) {
      level = point;
      climb += Math.max(0, rise);
    }
    metres += distanceBetween(before, point);
    while (metres >= SEGMENT_LENGTH && segments.length < MAX_KM_SEGMENTS) {
      close(point, SEGMENT_LENGTH);
      metres -= SEGMENT_LENGTH;
    }
  }
  if (metres >= SHORTEST_REST && segments.length < MAX_KM_SEGMENTS) close(points.at(-1)!, metres);
  return segments;
}
