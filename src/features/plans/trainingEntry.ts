import { contentOf } from '@/data/lostRecord';
import { rowsBy } from '@/data/rows';
import { deleteWithChildren } from '@/data/storage/cascadingDeletes';
import type { Draft } from '@/data/storage/draft';
import { isSameValue } from '@/data/storage/formerRows';
import { relinkLogs } from '@/data/storage/relinkLogs';
import { useStore } from '@/data/store/useStore';
import { usualVisibility } from '@/features/account/model/user';
import { presentTimeOn } from '@/features/diary/model/presentTimeOn';
import { writeEntry } from '@/features/diary/saveEntry';
import { generateId } from '@/shared/ids';
import type { SyncedRecord } from '@/shared/records';
import type { PlanCompletion } from './model/planCompletion';
import { activityTypeOfSession } from './model/plannedSport';
import type { PlanLog } from './recordPlanCompletion';

/** The diary entry that a log of training makes by itself. */
export async function writeTrainingEntry(
  draft: Draft,
  log: PlanLog,
  entryId: string,
): Promise<void> {
  const { user } = useStore.getState();
  const { entry, activity } = trainingOf(log);
  const entry_time = presentTimeOn(log.completedDate) ?? (log.session.planned_time || null);
  await writeEntry(draft, {
    id: entryId,
    userId: user!.id,
    changes: { ...entry, entry_time, visibility: usualVisibility(user) },
    activities: [
      {
        ...activity,
        id: generateId(),
        diary_entry_id: entryId,
        synced_at: null,
        is_dirty: true,
      },
    ],
  });
}

function trainingOf({ session, athleteId, completedDate, input, fallbackTitle }: PlanLog) {
  const activity_type = activityTypeOfSession(session);
  const done = {
    activity_type,
    distance_km: input.actual_distance_km ?? null,
    duration_minutes: input.actual_duration_minutes ?? null,
  };
  return {
    entry: {
      ...done,
      athlete_id: athleteId,
      entry_date: completedDate,
      title: fallbackTitle,
      entry_type: 'training' as const,
      shooting_session_ids: [],
    },
    activity: {
      ...done,
      is_dry_firing: activity_type === 'shooting' ? session.session_type === 'shooting_dry' : null,
      intensity: input.rpe ?? null,
      notes: input.notes || null,
    },
  };
}

/** Nobody trained after all: the entry would go on counting. One in which somebody has written stays. */
export async function dropTrainingEntry(
  draft: Draft,
  log: PlanLog,
  stored: PlanCompletion,
): Promise<void> {
  const { diary_entry_id: id, completed_date: completedDate } = stored;
  const [entry] = rowsBy(await draft.rows('diaryEntries'), 'id', id);
  const isOwn = String(entry?.user_id) === String(useStore.getState().user?.id);
  if (!id || !entry || !isOwn) return;
  const logs = rowsBy(await draft.rows('planCompletions'), 'diary_entry_id', id);
  const activities = rowsBy(await draft.rows('diaryActivities'), 'diary_entry_id', id);
  const input = { ...stored, status: 'completed' as const };
  const made = trainingOf({ ...log, completedDate, input });
  const isUntouched =
    !logs.some((other) => other.id !== stored.id) &&
    activities.length === 1 &&
    saysNoMore(entry, made.entry) &&
    saysNoMore(activities[0]!, made.activity);
  if (!isUntouched) return;
  await deleteWithChildren(draft, 'diaryEntries', id);
  await relinkLogs(draft, id, null, true);
}

const ofEveryEntry = new Set(['user_id', 'entry_time', 'visibility', 'diary_entry_id']);

const saysNoMore = (row: SyncedRecord, made: object) =>
  Object.entries(contentOf(row)).every(
    ([field, value]) =>
      ofEveryEntry.has(field) ||
      !value ||
      (Array.isArray(value) && value.length === 0) ||
      isSameValue(value, Reflect.get(made, field)),
  );
