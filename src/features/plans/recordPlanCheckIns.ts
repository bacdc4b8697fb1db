import { rowsBy } from '@/data/rows';
import type { Draft } from '@/data/storage/draft';
import { appendRecord, now, patchRecord } from '@/data/storage/recordChanges';
import type { PlanCheckIn } from '@/features/diary/model/wizardResult';
import { generateId } from '@/shared/ids';
import { amountOf, type Done } from './model/diaryFigures';
import { isTrainedStatus } from './model/planCompletion';

interface CheckIns {
  checkIns: readonly PlanCheckIn[];
  /** Of the diary entry that tells of them. */
  entryId: string;
  completedDate: string;
  entryActivities: readonly Done[];
}

/**
 * Notes how the planned sessions went. What was trained counts for a session only when it is the only
 * one of the entry: nobody knows which activity belongs to which.
 */
export async function recordPlanCheckIns(
  draft: Draft,
  { checkIns, entryId, completedDate, entryActivities }: CheckIns,
): Promise<void> {
  const marked = new Set(checkIns.map(({ plannedSessionId }) => plannedSessionId));
  const others = rowsBy(await draft.rows('planCompletions'), 'diary_entry_id', entryId).filter(
    ({ planned_session_id }) => !marked.has(planned_session_id),
  );
  const trained = [...others, ...checkIns].filter(({ status }) => isTrainedStatus(status));
  const activities = trained.length === 1 ? entryActivities : [];
  const done = {
    actual_duration_minutes: amountOf(activities, 'actual_duration_minutes'),
    actual_distance_km: amountOf(activities, 'actual_distance_km'),
  };
  for (const { plannedSessionId, status, rpe = null } of checkIns) {
    const isTrained = isTrainedStatus(status);
    const updated_at = now();
    const link = { status, completed_date: completedDate, diary_entry_id: entryId, updated_at };
    const completions = await draft.rows('planCompletions');
    const [stored] = rowsBy(completions, 'planned_session_id', plannedSessionId);
    if (stored) {
      const figures = isTrained ? known({ ...done, rpe }) : none;
      await patchRecord(draft, 'planCompletions', stored.id, { ...link, ...figures });
      continue;
    }
    await appendRecord(draft, 'planCompletions', {
      id: generateId(),
      planned_session_id: plannedSessionId,
      ...link,
      ...(isTrained ? { ...done, rpe } : { ...none, rpe: null }),
      notes: null,
      shots_hit: null,
      shots_total: null,
      penalties: null,
      shooting_session_id: null,
      synced_at: null,
      is_dirty: true,
      created_at: updated_at,
    });
  }
}

const none = { actual_duration_minutes: null, actual_distance_km: null };

/** What was recorded before stays where the entry says nothing. */
export const known = <Values extends object>(figures: Values): Partial<Values> =>
  Object.fromEntries(
    Object.entries(figures).filter(([, value]) => value != null),
  ) as Partial<Values>;
