import { replaceRows, rowsBy } from '@/data/rows';
import { type RecordCollection, recordCollections } from '@/data/storage/collections';
import type { Draft } from '@/data/storage/draft';
import { STORAGE_KEYS } from '@/data/storage/keys';
import { type ChangeRef, changeKey, type Refusal } from '@/data/storage/pendingChange';
import type { CycleSettingsByAthlete } from '@/data/storage/pendingChanges';
import { queueRecord } from '@/data/storage/recordChanges';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import type { Shot } from '@/features/shooting/model/shot';
import { logger } from '@/shared/logger';
import { recordKinds } from '@/shared/recordKinds';
import type { SyncedRecord } from '@/shared/records';
import { meaningOf, type SyncConflict } from '@/shared/syncConflict';
import { keepRefused } from './keepRefused';
import type { WireRecord } from './wireForms';

interface Synced {
  is_dirty: false;
  synced_at: string;
}

const collectionOfType = new Map(
  recordCollections.map((name) => [recordKinds[name].type as string, name]),
);

/** Of an edited plan only what was sent: weeks that were added since are still to be pushed. */
export function buildPlanSyncedUpdate(
  plan: TrainingPlan,
  pushed: WireRecord | undefined,
  synced: Synced,
): Partial<TrainingPlan> {
  const sentWeeks = Array.isArray(pushed?.weeks) ? pushed.weeks : [];
  if (!plan.weeks || sentWeeks.length === 0) return synced;
  const weekIds = new Set(sentWeeks.map(({ id }) => id));
  const sent = sentWeeks.flatMap((week) => week.planned_sessions ?? week.plannedSessions ?? []);
  const sessionIds = new Set(sent.map(({ id }) => id));
  const weeks = plan.weeks.map((week) => {
    if (!weekIds.has(week.id)) return week;
    const plannedSessions = (week.plannedSessions ?? []).map((session) =>
      sessionIds.has(session.id) ? { ...session, ...synced } : session,
    );
    return { ...week, ...synced, plannedSessions };
  });
  return { ...synced, weeks };
}

/**
 * The server has taken these records, or never will: they no longer count as edited here. Runs within
 * a change of the storage, so that no edit falls between the queue and the record.
 */
async function markInDraft(
  draft: Draft,
  refs: readonly ChangeRef[],
  syncedAt: string,
  pushedPlans: readonly WireRecord[] = [],
): Promise<void> {
  const synced: Synced = { is_dirty: false, synced_at: syncedAt };
  const patches = new Map<RecordCollection, Map<string, Partial<SyncedRecord>>>();
  for (const { type, id } of refs) {
    const name = collectionOfType.get(type);
    if (name) patches.set(name, (patches.get(name) ?? new Map()).set(id, synced));
  }
  const plans = patches.get('trainingPlans');
  for (const plan of plans ? await draft.rows('trainingPlans') : []) {
    const pushed = pushedPlans.find(({ id }) => id === plan.id);
    if (plans!.has(plan.id)) plans!.set(plan.id, buildPlanSyncedUpdate(plan, pushed, synced));
  }
  for (const [name, byId] of patches) {
    const rows: readonly SyncedRecord[] = await draft.rows(name);
    draft.setRows(name, patched(rows, byId) as never);
  }

  if (patches.has('shootingSessions')) await forgetDeletedShots(draft, refs);
  const athletes = refs.filter(({ type }) => type === 'cycle_settings').map(({ id }) => id);
  if (athletes.length === 0) return;
  const stored = await draft.get<CycleSettingsByAthlete>(STORAGE_KEYS.CYCLE_SETTINGS, {});
  const marked = athletes.flatMap((id) => (stored[id] ? [[id, { ...stored[id], ...synced }]] : []));
  draft.set(STORAGE_KEYS.CYCLE_SETTINGS, { ...stored, ...Object.fromEntries(marked) });
}

/** Of sessions that no longer wait: the others have to tell the server of them yet. */
async function forgetDeletedShots(draft: Draft, refs: readonly ChangeRef[]): Promise<void> {
  const waiting = new Set((await storage.getPendingChanges()).map(changeKey));
  const isTold = (key: string) => draft.unqueued.has(key) || !waiting.has(key);
  const told = new Set(refs.filter((ref) => isTold(changeKey(ref))).map(({ id }) => id));
  const deleted = await draft.get<readonly Shot[]>(STORAGE_KEYS.DELETED_SHOTS, []);
  const left = deleted.filter((shot) => !told.has(shot.shooting_session_id));
  if (left.length < deleted.length) draft.set(STORAGE_KEYS.DELETED_SHOTS, left);
}

/** A record whose revision the answer kept to itself, as while health data are paused, is older than any other state. */
function patched<Row extends { id: string; revision?: number }>(
  rows: readonly Row[],
  patches: ReadonlyMap<string, Partial<Row>>,
): readonly Row[] {
  const changed = new Map<Row, Row>();
  for (const [id, patch] of patches) {
    for (const row of rowsBy<Row, 'id'>(rows, 'id', id)) {
      changed.set(row, { ...row, revision: row.revision ?? 0, ...patch });
    }
  }
  return replaceRows(rows as Row[], changed);
}

interface Acknowledgement {
  refs: readonly ChangeRef[];
  /** Changes queued since then stay, and their records stay dirty. */
  syncStart?: string;
  /** The server's time. */
  syncedAt: string;
  pushedPlans?: readonly WireRecord[];
  /** Of the changes those that the server did not take, and never will. */
  refused?: readonly Refusal[];
}

/** Within a change of the storage: takes what the server has taken off the queue, and marks the records. */
export async function acknowledgeChanges(
  draft: Draft,
  { refs, syncStart, syncedAt, pushedPlans, refused = [] }: Acknowledgement,
): Promise<readonly ChangeRef[]> {
  const named = new Set(refs.map(changeKey));
  const taken = (await storage.getPendingChanges()).filter(
    (change) => named.has(changeKey(change)) && !(syncStart && change.timestamp >= syncStart),
  );
  for (const change of taken) draft.unqueue(change);
  await keepRefused(draft, taken, refused);
  await markInDraft(draft, taken, syncedAt, pushedPlans);
  return taken;
}

/**
 * Takes changes that the server will never take off the queue: the user finds what they wrote in the
 * settings. Edits made since `syncStart` stay queued. Gives what really left the queue.
 */
export function setChangesAside(
  refused: readonly Refusal[],
  options: Partial<Pick<Acknowledgement, 'syncStart' | 'pushedPlans'>> = {},
): Promise<readonly ChangeRef[]> {
  const syncedAt = new Date().toISOString();
  return storage.change((draft) =>
    acknowledgeChanges(draft, { refs: refused, refused, syncedAt, ...options }),
  );
}

/** After a conflict was settled for the local version, whose change goes out with the next sync. */
export async function markResolvedItemAsSynced({ type, id }: SyncConflict): Promise<void> {
  const syncedAt = new Date().toISOString();
  try {
    await storage.change((draft) => markInDraft(draft, [{ type, id }], syncedAt));
    logger.debug('[SyncService] Marked resolved item as synced:', type, id);
  } catch (error) {
    logger.warn('[SyncService] Failed to mark resolved item as synced:', type, id, error);
  }
}

/** Naming no weeks: those that the device has not changed count, too. */
async function queueWholePlan(draft: Draft, id: string): Promise<void> {
  const [plan] = rowsBy(await draft.rows('trainingPlans'), 'id', id);
  if (plan) queueRecord(draft, 'training_plan', 'update', plan, {});
}

/** The server misses the sessions that these completions belong to: their plans go out again, whole. */
export async function requeuePlansForOrphanedCompletions(
  conflicts: readonly SyncConflict[],
): Promise<void> {
  const sessionIds = new Set(
    conflicts
      .filter(({ reason }) => meaningOf(reason).handling === 'awaitPlan')
      .map(({ local }) => local?.planned_session_id),
  );
  if (sessionIds.size === 0) return;
  const plans = useStore
    .getState()
    .trainingPlans.filter((plan) =>
      plan.weeks?.some((week) => week.plannedSessions?.some(({ id }) => sessionIds.has(id))),
    );
  for (const { id } of plans) {
    try {
      await storage.change((draft) => queueWholePlan(draft, id));
      logger.warn(
        '[SyncService] Re-enqueued training plan to restore its missing sessions for an orphaned completion',
        id,
      );
    } catch (error) {
      logger.error('[SyncService] Failed to re-enqueue plan for orphaned completion:', error);
    }
  }
}
