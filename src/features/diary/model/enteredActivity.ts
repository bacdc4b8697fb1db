import {
  calculateIntensityFromZones,
  getZoneSplitTotal,
  raiseTotalsToZoneSum,
} from '@/features/trainingload/model/zoneSplits';
import { generateId } from '@/shared/ids';
import { getActivityFieldsForType } from './activityFields';
import type { ActivityType, ZoneSplit } from './diaryActivity';
import { resizeKmSegments } from './kmSegments';
import type { DiaryWizardActivity } from './wizardResult';

/** Of no type until one is picked. An empty list of zones: the effort is to be given by them. */
export type EnteredActivity = Omit<DiaryWizardActivity, 'activityType'> & {
  activityType: ActivityType | null;
  /** The zones come from a workout that has its average heart rate alone. */
  areZonesEstimated?: boolean;
};

export const measuresOf = ({ activityType }: EnteredActivity) =>
  getActivityFieldsForType(activityType);

export function emptyActivity(): EnteredActivity {
  return {
    id: generateId(),
    activityType: null,
    customActivityName: null,
    distanceKm: null,
    durationMinutes: null,
    elevationGainM: null,
    kmSegments: null,
    intensity: null,
    isDryFiring: null,
    shotsCount: null,
    shootingSessionIds: null,
    zoneSplits: null,
    zoneSplitMode: null,
  };
}

/** The zones with what follows from them: the effort, and at least their time and distance. */
export function withZones(
  activity: EnteredActivity,
  zoneSplits: ZoneSplit[],
): Partial<EnteredActivity> {
  const { distanceKm: distance_km, durationMinutes: duration_minutes } = activity;
  const totals = { distance_km, duration_minutes };
  const raised = raiseTotalsToZoneSum(zoneSplits, totals, measuresOf(activity));
  // Somebody may know the kilometres alone.
  const zoneSplitMode = getZoneSplitTotal(zoneSplits, 'duration') > 0 ? 'duration' : 'distance';
  return {
    zoneSplits,
    zoneSplitMode,
    areZonesEstimated: false,
    intensity: calculateIntensityFromZones(zoneSplits, zoneSplitMode),
    distanceKm: raised.distance_km ?? null,
    durationMinutes: raised.duration_minutes ?? null,
  };
}

/** Without what was left empty, doesn't apply, or belongs to a choice that was taken back. */
export function finishEntered(activity: DiaryWizardActivity): DiaryWizardActivity {
  const { activityType, kmSegments, isDryFiring, shootingSessionIds, zoneSplits } = activity;
  const isShooting = activityType === 'shooting';
  const distanceKm = measuresOf(activity).showDistance ? activity.distanceKm : null;
  const segments = kmSegments ? resizeKmSegments(kmSegments, distanceKm) : [];
  const isAttached = isShooting && !isDryFiring && Boolean(shootingSessionIds?.length);
  const hasZones = Boolean(zoneSplits?.length);
  return {
    ...activity,
    customActivityName: activity.customActivityName?.trim() || null,
    distanceKm,
    kmSegments: segments.length > 0 ? segments : null,
    isDryFiring: isShooting ? isDryFiring === true : null,
    shotsCount: isShooting ? activity.shotsCount : null,
    shootingSessionIds: isAttached ? shootingSessionIds : null,
    zoneSplits: hasZones ? zoneSplits : null,
    zoneSplitMode: hasZones ? activity.zoneSplitMode : null,
  };
}
