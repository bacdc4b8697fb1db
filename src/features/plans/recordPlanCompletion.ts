import { rowsBy } from '@/data/rows';
import { deleteWithChildren } from '@/data/storage/cascadingDeletes';
import type { Draft } from '@/data/storage/draft';
import { appendRecord, now, patchRecord } from '@/data/storage/recordChanges';
import { changedFields } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { generateId } from '@/shared/ids';
import { correctEntry } from './correctedFigures';
import {
  isTrainedStatus,
  type PlanCompletion,
  type PlanCompletionInput,
} from './model/planCompletion';
import type { PlannedSession } from './model/trainingPlan';
import { known } from './recordPlanCheckIns';
import { dropTrainingEntry, writeTrainingEntry } from './trainingEntry';
import { type WeekProgress, weekProgressFor } from './weekProgressFor';

export interface PlanLog {
  session: PlannedSession;
  /** Of the plan; empty when it has none. */
  athleteId: string;
  /** For a new log; one that is there keeps its day. See `logDay`. */
  completedDate: string;
  input: PlanCompletionInput;
  /**
   * The log as the user saw it: what they left alone may have been edited elsewhere meanwhile. The stored one unless
   * given; null for none.
   */
  shown?: PlanCompletion | null;
  /** Of the diary entry that the first log makes. */
  fallbackTitle: string;
}

export interface PlanCompletionResult {
  completion: PlanCompletion;
  createdDiaryEntryId: string | null;
  weekProgress: WeekProgress | null;
}

/**
 * Notes how a planned session went, in the place of an earlier log. The first time that tells of
 * training also makes an entry in the athlete's diary, unless there is one to link; one that was
 * skipped had none to tell. One that turns out to be skipped takes that entry back.
 */
export async function recordPlanCompletion(log: PlanLog): Promise<PlanCompletionResult> {
  const { id } = log.session;
  let createdDiaryEntryId: string | null = null;
  let completion: PlanCompletion | undefined;
  await storage.change(async (draft) => {
    const [stored] = await logsOf(draft, id);
    createdDiaryEntryId = (await needsEntry(draft, log, stored)) ? generateId() : null;
    if (createdDiaryEntryId) await writeTrainingEntry(draft, log, createdDiaryEntryId);
    if (stored) {
      const link = createdDiaryEntryId && { diary_entry_id: createdDiaryEntryId };
      const patch = { ...patchOf(log, stored), ...link };
      await patchRecord(draft, 'planCompletions', stored.id, patch, {
        shown: log.shown ?? undefined,
      });
    } else await appendRecord(draft, 'planCompletions', newCompletion(log, createdDiaryEntryId));
    if (stored && isTrainedStatus(stored.status) && !isTrainedStatus(log.input.status)) {
      await dropTrainingEntry(draft, stored);
    }
    [completion] = await logsOf(draft, id);
    if (stored) await correctEntry(draft, stored, completion!);
  });
  return { completion: completion!, createdDiaryEntryId, weekProgress: weekProgressFor(id) };
}

/** Takes the log back, and tells whether there was one. Its diary entry stays. */
export async function clearPlanCompletion(sessionId: string): Promise<boolean> {
  let isCleared = false;
  await storage.change(async (draft) => {
    // Two devices may have made one each.
    const logs = await logsOf(draft, sessionId);
    for (const { id } of logs) await deleteWithChildren(draft, 'planCompletions', id);
    isCleared = logs.length > 0;
  });
  return isCleared;
}

const logsOf = async (draft: Draft, sessionId: string) =>
  rowsBy(await draft.rows('planCompletions'), 'planned_session_id', sessionId);

/** What is missing when the user leaves it empty. */
const untold = {
  actual_duration_minutes: null,
  rpe: null,
  shots_hit: null,
  shots_total: null,
  penalties: null,
};
const noFigures = { ...untold, actual_distance_km: null, shooting_session_id: null };

function valuesOf({ status, suppress_auto_entry: _, ...input }: PlanCompletionInput) {
  return {
    ...(isTrainedStatus(status) ? { ...untold, ...known(input) } : noFigures),
    notes: input.notes || null,
    diary_entry_id: input.diary_entry_id ?? null,
  };
}

const unsynced = { synced_at: null, is_dirty: true };

function newCompletion(
  { session, completedDate, input }: PlanLog,
  entryId: string | null,
): PlanCompletion {
  const values = valuesOf(input);
  const created_at = now();
  return {
    id: generateId(),
    planned_session_id: session.id,
    completed_date: completedDate,
    status: input.status,
    ...noFigures,
    ...values,
    diary_entry_id: entryId ?? values.diary_entry_id,
    ...unsynced,
    created_at,
    updated_at: created_at,
  };
}

function patchOf({ input, ...log }: PlanLog, stored: PlanCompletion): Partial<PlanCompletion> {
  const values = valuesOf(input);
  const { shown = stored } = log;
  return {
    // A log that came from elsewhere while the user wrote this one keeps what they say nothing of.
    ...(shown ? changedFields<Partial<PlanCompletion>>(values, shown) : known(values)),
    ...(!isTrainedStatus(input.status) && noFigures),
    status: input.status,
    updated_at: now(),
  };
}

async function needsEntry(
  draft: Draft,
  { athleteId, input, shown }: PlanLog,
  stored: PlanCompletion | undefined,
): Promise<boolean> {
  const isTold =
    [shown, stored].some((log) => isTrainedStatus(log?.status)) ||
    [stored, input].some((log) => log?.diary_entry_id) ||
    input.suppress_auto_entry;
  // No server could take the entry of nobody.
  if (!isTrainedStatus(input.status) || isTold || !athleteId || !useStore.getState().user?.id) {
    return false;
  }
  const [athlete] = rowsBy(await draft.rows('athletes'), 'id', athleteId);
  return !athlete?.is_guest;
}
