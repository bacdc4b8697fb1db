import type { FormerValues } from '@/data/storage/pendingChange';
import { sanitizeActivityType } from '@/features/diary/model/diaryActivity';
import type { SyncConflict } from '@/shared/syncConflict';
import { syncConfig } from './syncConfig';

/** A record or a part of one on its way to or from the server. */
export type WireRecord = Record<string, unknown>;

const { minShotPosition, maxShotPosition, defaultShotPosition } = syncConfig;

const isRecord = (value: unknown): value is WireRecord =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Deleted, which the server tells every device, or no longer shared with this user. */
export const isTombstone = (value: unknown): boolean =>
  isRecord(value) && (value.deleted_at != null || value.share_revoked === true);

export function sanitizeShootingSession(session: WireRecord): WireRecord {
  if (!Array.isArray(session.shots)) return session;
  const position = (value: unknown) =>
    Math.min(Math.max(Number(value ?? defaultShotPosition), minShotPosition), maxShotPosition);
  const shots = session.shots.map((shot) => ({
    ...shot,
    position_x: position(shot.position_x),
    position_y: position(shot.position_y),
  }));
  return { ...session, shots };
}

export function planForServer(plan: WireRecord): WireRecord {
  if (!Array.isArray(plan.weeks)) return plan;
  const weeks = plan.weeks.map(({ plannedSessions, ...week }) => ({
    ...week,
    planned_sessions: plannedSessions ?? [],
  }));
  return { ...plan, weeks };
}

export function planFromServer(plan: WireRecord): WireRecord {
  if (!Array.isArray(plan.weeks)) return plan;
  const weeks = plan.weeks
    .filter((week) => !isTombstone(week))
    .map(({ planned_sessions, ...week }) => {
      const sessions = week.plannedSessions ?? planned_sessions ?? [];
      const isList = Array.isArray(sessions);
      const plannedSessions = isList ? sessions.filter((row) => !isTombstone(row)) : sessions;
      return { ...week, plannedSessions };
    });
  return { ...plan, weeks };
}

export function completionForServer(completion: WireRecord): WireRecord {
  const former = completion.former as FormerValues | undefined;
  return {
    ...completion,
    athlete_notes: completion.notes ?? null,
    ...(former?.notes && { former: { ...former, athlete_notes: former.notes } }),
  };
}

export function completionFromServer(completion: WireRecord): WireRecord {
  const { athlete_notes, notes } = completion;
  // It may be a few fields alone.
  if (athlete_notes === undefined && notes === undefined) return completion;
  return { ...completion, notes: athlete_notes ?? notes ?? null };
}

/** Here the notes of a completion have one name. */
export const contestedFromServer = (conflict: SyncConflict): SyncConflict => ({
  ...conflict,
  fields: conflict.fields?.filter((field) => field !== 'athlete_notes'),
});

export interface PlanTombstones {
  weekIds: ReadonlySet<unknown>;
  sessionIds: ReadonlySet<unknown>;
}

/** The weeks and sessions that the server's plans, still in its form, name as deleted. */
export function collectPlanTombstones(plans: readonly WireRecord[]): PlanTombstones {
  const weeks = plans.flatMap((plan) => (Array.isArray(plan.weeks) ? plan.weeks : []));
  const sessions = weeks.flatMap((week) => week?.plannedSessions ?? week?.planned_sessions ?? []);
  const deletedIds = (rows: readonly unknown[]) =>
    new Set(rows.filter(isTombstone).map((row) => (row as WireRecord).id));
  return { weekIds: deletedIds(weeks), sessionIds: deletedIds(sessions) };
}

export const withActivityType = (row: WireRecord): WireRecord => ({
  ...row,
  ...('activity_type' in row && {
    activity_type: sanitizeActivityType(row.activity_type) ?? 'other',
  }),
});
