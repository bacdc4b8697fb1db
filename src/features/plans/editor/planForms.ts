import { generateId } from '@/shared/ids';
import type { PlannedSession, TrainingWeek, WeekIntensity } from '../model/trainingPlan';
import { buildWeekTargets } from '../model/weekTargets';

/** A planned session as the editor holds it; its texts are never null. */
export interface PlanSessionForm
  extends Pick<PlannedSession, 'id' | 'session_type' | 'day_of_week'> {
  duration_minutes: number | null;
  distance_km: number | null;
  intensity: number | null;
  title: string;
  description: string;
}

/** A week as the editor holds it. */
export interface PlanWeekForm {
  id: string;
  name: string;
  focus: string;
  intensity: WeekIntensity;
  volume: string;
  notes: string;
  targetDuration: number | null;
  targetDistance: number | null;
  targetShooting: number | null;
  targetStrength: number | null;
  sessions: PlanSessionForm[];
}

export const EMPTY_SESSION_DEFAULTS = {
  session_type: 'endurance_lsd',
  day_of_week: 1,
  duration_minutes: null,
  distance_km: null,
  intensity: null,
  title: '',
  description: '',
} as const satisfies Omit<PlanSessionForm, 'id'>;

export const createEmptySession = (id = generateId()): PlanSessionForm => ({
  id,
  ...EMPTY_SESSION_DEFAULTS,
});

export const createEmptyWeek = (): PlanWeekForm => weekToForm({ id: generateId() });

/** Nothing was entered yet, so that nothing is lost with it. */
export function isPristineSession({ id, title, description, ...session }: PlanSessionForm) {
  const content = { ...session, title: title.trim(), description: description.trim() };
  return Object.entries(EMPTY_SESSION_DEFAULTS).every(
    ([name, value]) => content[name as keyof typeof content] === value,
  );
}

export function sessionToForm(session: PlannedSession): PlanSessionForm {
  return {
    id: session.id,
    session_type: session.session_type,
    day_of_week: session.day_of_week,
    duration_minutes: session.duration_minutes ?? null,
    distance_km: session.distance_km ?? null,
    intensity: session.intensity ?? null,
    title: session.title ?? '',
    description: session.description ?? '',
  };
}

export function weekToForm(week: Partial<TrainingWeek> & { id: string }): PlanWeekForm {
  const { targets } = week;
  return {
    id: week.id,
    name: week.name ?? '',
    focus: week.focus ?? '',
    intensity: week.intensity ?? 'medium',
    volume: week.volume ?? 'moderate',
    notes: week.notes ?? '',
    targetDuration: targets?.total_duration_minutes ?? null,
    targetDistance: targets?.total_distance_km ?? null,
    targetShooting: targets?.shooting_sessions ?? null,
    targetStrength: targets?.strength_sessions ?? null,
    sessions: (week.plannedSessions ?? []).map(sessionToForm),
  };
}

export const sessionValuesOf = ({ id, ...session }: PlanSessionForm) => ({
  ...session,
  title: session.title || null,
  description: session.description.trim() || null,
});

/** Targets that the form doesn't know stay as they are in `current`. */
export const weekValuesOf = (week: PlanWeekForm, current?: TrainingWeek['targets']) => ({
  name: week.name || null,
  focus: week.focus || null,
  intensity: week.intensity,
  volume: week.volume,
  notes: week.notes.trim() || null,
  targets: targetsOf(week, current),
});

export const targetsOf = (week: PlanWeekForm, current?: TrainingWeek['targets']) =>
  buildWeekTargets(current, {
    total_duration_minutes: week.targetDuration,
    total_distance_km: week.targetDistance,
    shooting_sessions: week.targetShooting,
    strength_sessions: week.targetStrength,
  });
