import { rowsBy } from '@/data/rows';
import { deleteWithChildren } from '@/data/storage/cascadingDeletes';
import type { Draft } from '@/data/storage/draft';
import { queueDelete } from '@/data/storage/recordChanges';
import { relinkLogs } from '@/data/storage/relinkLogs';
import { useStore } from '@/data/store/useStore';
import { usualVisibility } from '@/features/account/model/user';
import { athletePermissionsIn } from '@/features/athletes/athletePermissions';
import { presentTimeOn } from '@/features/diary/model/presentTimeOn';
import { writeEntry } from '@/features/diary/saveEntry';
import { generateId } from '@/shared/ids';
import type { PlanCompletion } from './model/planCompletion';
import { activityTypeOfSession } from './model/plannedSport';
import type { PlanLog } from './recordPlanCompletion';

/** The diary entry that a log of training makes by itself. */
export async function writeTrainingEntry(
  draft: Draft,
  { session, athleteId, completedDate, input, fallbackTitle }: PlanLog,
  entryId: string,
): Promise<void> {
  const { user } = useStore.getState();
  const activity_type = activityTypeOfSession(session);
  const done = {
    activity_type,
    distance_km: input.actual_distance_km ?? null,
    duration_minutes: input.actual_duration_minutes ?? null,
  };
  await writeEntry(draft, {
    id: entryId,
    userId: user!.id,
    changes: {
      ...done,
      athlete_id: athleteId,
      entry_date: completedDate,
      entry_time: presentTimeOn(completedDate) ?? (session.planned_time || null),
      title: fallbackTitle,
      entry_type: 'training',
      visibility: usualVisibility(user),
      shooting_session_ids: [],
      is_made_by_log: true,
    },
    activities: [
      {
        ...done,
        id: generateId(),
        diary_entry_id: entryId,
        is_dry_firing:
          activity_type === 'shooting' ? session.session_type === 'shooting_dry' : null,
        intensity: input.rpe ?? null,
        notes: input.notes || null,
        synced_at: null,
        is_dirty: true,
      },
    ],
  });
}

/**
 * Nobody trained after all: the entry would go on counting. One that somebody has written in or answered stays, and so
 * does what the athlete has logged, whatever her coach says.
 */
export async function dropTrainingEntry(
  draft: Draft,
  { diary_entry_id: id }: PlanCompletion,
): Promise<void> {
  const [entry] = rowsBy(await draft.rows('diaryEntries'), 'id', id);
  const logs = rowsBy(await draft.rows('planCompletions'), 'diary_entry_id', id);
  if (!id || !entry?.is_made_by_log || logs.length > 1) return;
  const state = useStore.getState();
  const isOwn = String(entry.user_id) === String(state.user?.id);
  if (!isOwn && !athletePermissionsIn(state, entry.athlete_id).isConnectedAthlete) return;
  await deleteWithChildren(draft, 'diaryEntries', id);
  // Somebody may have done so without this device knowing.
  queueDelete(draft, 'diary_entry', entry, { gave_way: true });
  await relinkLogs(draft, id, null, true);
}
