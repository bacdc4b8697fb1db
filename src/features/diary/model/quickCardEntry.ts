import { activityTypeOfSession } from '@/features/plans/model/plannedSport';
import type { PlannedSession } from '@/features/plans/model/trainingPlan';
import { toDateString, toTimeString } from '@/shared/days';
import { generateId } from '@/shared/ids';
import type { ActivityType } from './diaryActivity';
import { type EnteredActivity, emptyActivity, finishEntered } from './enteredActivity';
import type { DiaryWizardResult } from './wizardResult';

/** One activity of today. Its ids stay until it is saved, so that a second attempt repeats nothing. */
export interface QuickCardEntry {
  entryId: string;
  activity: EnteredActivity;
  /** The planned session that it fulfils. */
  planned: PlannedSession | null;
  /** When the workout began that it was filled from; else it is of now. */
  startedAt?: Date;
  /** One was taken over, or the user wants none. */
  hidesWorkouts?: boolean;
}

export const startCardEntry = (): QuickCardEntry => ({
  entryId: generateId(),
  activity: { ...emptyActivity(), intensity: 5 },
  planned: null,
});

export const entered = (
  entry: QuickCardEntry,
  changes: Partial<EnteredActivity>,
): QuickCardEntry => ({
  ...entry,
  activity: { ...entry.activity, ...changes },
});

export const withType = (entry: QuickCardEntry, activityType: ActivityType): QuickCardEntry =>
  entered(entry, { activityType, ...(activityType !== 'shooting' && noShooting) });

const noShooting = { isDryFiring: null, shotsCount: null, shootingSessionIds: null };

/** What the workout doesn't tell stays as it was entered. */
export const withWorkout = (
  entry: QuickCardEntry,
  workout: EnteredActivity,
  startedAt: Date,
): QuickCardEntry => ({
  ...entered(entry, {
    ...workout,
    id: entry.activity.id,
    durationMinutes: workout.durationMinutes ?? entry.activity.durationMinutes,
    distanceKm: workout.distanceKm ?? entry.activity.distanceKm,
    intensity: workout.intensity ?? entry.activity.intensity,
  }),
  planned: null,
  startedAt,
  hidesWorkouts: true,
});

/** Fills in what was planned; a second tap takes only the link back. */
export function togglePlanned(entry: QuickCardEntry, session: PlannedSession): QuickCardEntry {
  if (entry.planned?.id === session.id) return { ...entry, planned: null };
  const { durationMinutes, intensity } = entry.activity;
  const changes = {
    activityType: activityTypeOfSession(session),
    durationMinutes: session.duration_minutes || durationMinutes,
    intensity: session.intensity || intensity,
  };
  return { ...entered(entry, changes), planned: session };
}

/** Plan and shootings were the other one's. */
export const forAnotherAthlete = (entry: QuickCardEntry): QuickCardEntry => ({
  ...entered(entry, { shootingSessionIds: null }),
  planned: null,
});

/** Null as long as nobody can tell how much it was. */
export function resultOfCard(entry: QuickCardEntry): DiaryWizardResult | null {
  const { activityType } = entry.activity;
  if (!activityType) return null;
  const activity = finishEntered({ ...entry.activity, activityType });
  if (!activity.durationMinutes && !activity.distanceKm) return null;
  const { entryId, planned, startedAt = new Date() } = entry;
  return {
    entryId,
    entryDate: toDateString(startedAt),
    entryTime: toTimeString(startedAt),
    activities: [activity],
    mood: null,
    energy: null,
    notes: '',
    weather: null,
    temperatureC: null,
    humidityPercent: null,
    planCheckIns: planned
      ? [{ plannedSessionId: planned.id, status: 'completed', rpe: activity.intensity }]
      : [],
  };
}
