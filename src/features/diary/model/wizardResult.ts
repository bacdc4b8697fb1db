import type { LoggedStatus } from '@/features/plans/model/planCompletion';
import { generateId } from '@/shared/ids';
import { clampDiaryActivityRanges } from './clampDiaryActivityRanges';
import type {
  ActivityType,
  DiaryActivity,
  KmSegment,
  ZoneSplit,
  ZoneSplitMode,
} from './diaryActivity';
import type { DiaryWeather } from './diaryEntry';

/** What the user says about a planned session. */
export interface PlanCheckIn {
  plannedSessionId: string;
  status: LoggedStatus;
  /** Effort, 1..10, where the user rated this session. */
  rpe?: number | null;
}

/** What doesn't apply to the type is null. */
export interface DiaryWizardActivity {
  /** The later record's, so that a second attempt to save adds no second activity; else it gets a new one. */
  id?: string;
  activityType: ActivityType;
  customActivityName: string | null;
  distanceKm: number | null;
  durationMinutes: number | null;
  elevationGainM: number | null;
  kmSegments: KmSegment[] | null;
  intensity: number | null;
  isDryFiring: boolean | null;
  shotsCount: number | null;
  shootingSessionIds: string[] | null;
  zoneSplits: ZoneSplit[] | null;
  zoneSplitMode: ZoneSplitMode | null;
  heartRateAvg?: number | null;
  heartRateMax?: number | null;
  calories?: number | null;
  healthSourceId?: string | null;
}

export interface DiaryWizardResult {
  /** The later record's; the same until the wizard starts anew. */
  entryId: string;
  entryDate: string;
  /** "HH:MM", or empty. */
  entryTime: string;
  activities: DiaryWizardActivity[];
  mood: number | null;
  energy: number | null;
  notes: string;
  weather: DiaryWeather | null;
  temperatureC: number | null;
  humidityPercent: number | null;
  /** Absent when nothing was planned. */
  planCheckIns?: PlanCheckIn[];
}

export function wizardActivitiesToDiaryActivities(
  activities: readonly DiaryWizardActivity[],
  entryId: string,
): DiaryActivity[] {
  return activities.map((activity, sort_order) =>
    clampDiaryActivityRanges({
      id: activity.id ?? generateId(),
      diary_entry_id: entryId,
      activity_type: activity.activityType,
      custom_activity_name: activity.customActivityName,
      intensity: activity.intensity,
      distance_km: activity.distanceKm,
      duration_minutes: activity.durationMinutes,
      elevation_gain_m: activity.elevationGainM,
      km_segments: activity.kmSegments,
      heart_rate_avg: activity.heartRateAvg ?? null,
      heart_rate_max: activity.heartRateMax ?? null,
      calories: activity.calories ?? null,
      is_dry_firing: activity.isDryFiring,
      shots_count: activity.shotsCount,
      shooting_session_ids: activity.shootingSessionIds,
      zone_splits: activity.zoneSplits,
      zone_split_mode: activity.zoneSplitMode,
      health_source_id: activity.healthSourceId ?? null,
      notes: null,
      sort_order,
      synced_at: null,
      is_dirty: true,
    }),
  );
}

export function wizardShootingSessionIds(activities: readonly DiaryWizardActivity[]): string[] {
  return activities.flatMap(({ shootingSessionIds }) => shootingSessionIds ?? []);
}
