import { readNumber } from '@/features/diary/model/sumNumbers';
import { ZONES, type Zone } from './heartRateZones';

/** Minutes and kilometres. */
export interface Effort {
  duration: number;
  distance: number;
  /** A pace can only come from where both are known: everywhere, unless these say less. */
  pacedDuration?: number;
  pacedDistance?: number;
}

/** By zone. */
export type ZoneTotals = Record<Zone, Effort>;

export const noEffort: Effort = { duration: 0, distance: 0, pacedDuration: 0, pacedDistance: 0 };

interface Entered {
  duration_minutes?: number | null;
  distance_km?: number | null;
}

export function effortOf({ duration_minutes, distance_km }: Entered): Effort {
  const [duration, distance] = [readNumber(duration_minutes), readNumber(distance_km)];
  const hasPace = duration > 0 && distance > 0;
  return {
    duration,
    distance,
    pacedDuration: hasPace ? duration : 0,
    pacedDistance: hasPace ? distance : 0,
  };
}

export const addEfforts = (a: Effort, b: Effort): Effort => ({
  duration: a.duration + b.duration,
  distance: a.distance + b.distance,
  pacedDuration: (a.pacedDuration ?? a.duration) + (b.pacedDuration ?? b.duration),
  pacedDistance: (a.pacedDistance ?? a.distance) + (b.pacedDistance ?? b.distance),
});

/** Minutes for a kilometre. */
export function paceOf(effort: Effort): number | null {
  const { pacedDuration = effort.duration, pacedDistance = effort.distance } = effort;
  return pacedDuration > 0 && pacedDistance > 0 ? pacedDuration / pacedDistance : null;
}

export const byZone = <Value>(pick: (zone: Zone) => Value) =>
  Object.fromEntries(ZONES.map((zone) => [zone, pick(zone)])) as Record<Zone, Value>;

export const noZones: ZoneTotals = byZone(() => noEffort);

export const addZones = (a: ZoneTotals, b: ZoneTotals): ZoneTotals =>
  byZone((zone) => addEfforts(a[zone], b[zone]));
