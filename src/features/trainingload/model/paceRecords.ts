import type { ActivityType, KmSegment } from '@/features/diary/model/diaryActivity';
import { addDays, toDateString } from '@/shared/days';

// An athlete's fastest kilometres, of those that a device measured.

export const RECORD_DISTANCES_KM = [1, 5, 10, 20] as const;
/** The last one is today. */
const RECENT_WINDOW_DAYS = 90;
/** A split this close to a kilometre is a full one. 1 - 0.98 is a little more than 0.02. */
const FULL_KM_TOLERANCE = 0.02 + Number.EPSILON;
/** Nobody covers a kilometre in fewer seconds. */
const MIN_SECONDS_PER_KM: { [type in ActivityType]?: number } = {
  running: 120,
  walking: 240,
  swimming: 300,
  skiing: 72,
  roller_skiing: 72,
  scooter: 60,
  cycling: 45,
};
const DEFAULT_MIN_SECONDS_PER_KM = 60;
const PACE_RECORD_TYPE_ORDER: readonly ActivityType[] = [
  'running',
  'skiing',
  'roller_skiing',
  'cycling',
  'walking',
  'scooter',
  'swimming',
];

export interface PaceActivity {
  activityType: ActivityType;
  /** The workout of the health store; without one, nothing was measured. */
  healthSourceId: string | null;
  segments: readonly KmSegment[] | null;
  date: string;
  entryId: string | null;
}

export interface BestEffort {
  activityType: ActivityType;
  distanceKm: number;
  durationSeconds: number;
  /** Not rounded. */
  paceSecondsPerKm: number;
  date: string;
  entryId: string | null;
  /** Full kilometres of the whole activity. */
  sessionKilometres: number;
}

export interface PaceRecordEntry {
  distanceKm: number;
  allTime: BestEffort;
  /** Of the last 90 days. */
  recent: BestEffort | null;
}

export interface PaceRecordGroup {
  activityType: ActivityType;
  /** By distance. */
  entries: PaceRecordEntry[];
}

type Kilometre = KmSegment & { duration_seconds: number };

/** The full kilometres; none of an activity with a gap, an impossible time or no climb measured. */
export function deviceMeasuredKilometres(activity: PaceActivity): Kilometre[] {
  const { activityType, healthSourceId, segments } = activity;
  if (!healthSourceId?.trim() || !segments) return [];
  const fastest = MIN_SECONDS_PER_KM[activityType] ?? DEFAULT_MIN_SECONDS_PER_KM;
  const kilometres: Kilometre[] = [];
  for (const [index, segment] of segments.entries()) {
    const { distance_km: km, duration_seconds, elevation_gain_m } = segment;
    const isMeasured =
      Number.isFinite(duration_seconds) && duration_seconds! > 0 && elevation_gain_m != null;
    if (!isMeasured || !(km > 0)) return [];
    if (Math.abs(km - 1) <= FULL_KM_TOLERANCE) {
      if (duration_seconds! < fastest) return [];
      kilometres.push(segment as Kilometre);
    } else if (index < segments.length - 1) return [];
  }
  return kilometres;
}

/** The fastest n kilometres in a row. */
export function bestEffortSeconds(
  kilometres: readonly Pick<Kilometre, 'duration_seconds'>[],
  n: number,
): number | null {
  if (n < 1 || kilometres.length < n) return null;
  let best = Number.POSITIVE_INFINITY;
  for (let start = 0; start + n <= kilometres.length; start++) {
    // Without a list for each window: a diary has tens of thousands.
    let seconds = 0;
    for (let km = start; km < start + n; km++) seconds += kilometres[km]!.duration_seconds;
    best = Math.min(best, seconds);
  }
  return best;
}

/** Of two equal times the later day counts. */
function better(candidate: BestEffort, holder: BestEffort | null | undefined): BestEffort {
  if (!holder) return candidate;
  const gain = holder.durationSeconds - candidate.durationSeconds;
  return gain > 0 || (gain === 0 && candidate.date > holder.date) ? candidate : holder;
}

function orderOf(type: ActivityType): number {
  const place = PACE_RECORD_TYPE_ORDER.indexOf(type);
  return place < 0 ? PACE_RECORD_TYPE_ORDER.length : place;
}

export function paceRecords(
  activities: readonly PaceActivity[],
  asOf = new Date(),
): PaceRecordGroup[] {
  const recentFrom = toDateString(addDays(asOf, 1 - RECENT_WINDOW_DAYS));
  const records = new Map<ActivityType, Map<number, PaceRecordEntry>>();
  for (const activity of activities) {
    const { activityType, date, entryId } = activity;
    const kilometres = date ? deviceMeasuredKilometres(activity) : [];
    for (const distanceKm of RECORD_DISTANCES_KM) {
      const durationSeconds = bestEffortSeconds(kilometres, distanceKm);
      if (durationSeconds === null) continue;
      const effort: BestEffort = {
        activityType,
        distanceKm,
        durationSeconds,
        paceSecondsPerKm: durationSeconds / distanceKm,
        date,
        entryId,
        sessionKilometres: kilometres.length,
      };
      const ofType = records.get(activityType) ?? new Map<number, PaceRecordEntry>();
      const held = ofType.get(distanceKm);
      records.set(activityType, ofType);
      ofType.set(distanceKm, {
        distanceKm,
        allTime: better(effort, held?.allTime),
        recent: date >= recentFrom ? better(effort, held?.recent) : (held?.recent ?? null),
      });
    }
  }
  return [...records]
    .map(([activityType, ofType]) => ({
      activityType,
      entries: [...ofType.values()].sort((a, b) => a.distanceKm - b.distanceKm),
    }))
    .sort((a, b) => orderOf(a.activityType) - orderOf(b.activityType));
}
