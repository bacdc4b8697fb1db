import { contentOf, continuing, mayBeMadeAnew } from '@/data/lostRecord';
import { findRecord } from '@/data/recordDay';
import { rowsBy } from '@/data/rows';
import { plannedSessionIds } from '@/data/storage/cascadingDeletes';
import {
  collectionOfType,
  type RecordCollection,
  type RecordOf,
  recordCollections,
} from '@/data/storage/collections';
import type { Draft } from '@/data/storage/draft';
import { partsOfWeeks } from '@/data/storage/formerRows';
import { type ChangeRef, changeKey } from '@/data/storage/pendingChange';
import { appendRecord, takeOutRows } from '@/data/storage/recordChanges';
import { relinkLogs } from '@/data/storage/relinkLogs';
import { writeSession } from '@/data/storage/sessionWrites';
import { storage } from '@/data/storage/storage';
import { storeField } from '@/data/store/storedLists';
import { type AppState, useStore } from '@/data/store/useStore';
import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { generateId } from '@/shared/ids';
import { kindOfType, type RecordKind, recordKinds } from '@/shared/recordKinds';
import type { SyncConflict } from '@/shared/syncConflict';
import { acknowledgeChanges } from './acknowledge';
import { setRefusedShotsAside } from './keepRefusedShots';
import type { ServerChanges } from './merge/serverMerge';
import type { BatchKey } from './splitIntoBatches';
import { isTombstone } from './wireForms';

/** A record, or one of those that belong to it and were deleted with it. */
interface Member extends ChangeRef {
  name: RecordCollection;
  row: RecordOf<RecordCollection>;
}

async function familyOf(draft: Draft, conflict: SyncConflict): Promise<Member[]> {
  const lists = new Map<RecordCollection, readonly Member['row'][]>();
  for (const name of recordCollections) lists.set(name, await draft.rows(name));
  return familyIn((name) => lists.get(name)!, conflict);
}

/** What the user loses with the record, as the screens have it. */
export const belongingsIn = (state: AppState, conflict: SyncConflict): Member[] =>
  familyIn((name) => state[storeField(name)] as Member['row'][], conflict).slice(1);

/** As this device still has them, the record itself first. */
function familyIn(
  rowsOf: (name: RecordCollection) => readonly Member['row'][],
  { type, id, local }: SyncConflict,
): Member[] {
  const root = collectionOfType.get(type);
  if (!root) return [];
  const family: Member[] = [];
  const keys = new Set<string>();
  const add = (name: RecordCollection, row: Member['row']) => {
    const ref = { type: recordKinds[name].type, id: row.id };
    family.push({ ...ref, name, row });
    keys.add(changeKey(ref));
    if (name !== 'trainingPlans') return;
    for (const session of plannedSessionIds(row as TrainingPlan)) {
      keys.add(changeKey({ type: 'planned_session', id: session }));
    }
  };
  const [stored] = rowsBy(rowsOf(root), 'id', id);
  const { former, ...sent } = local ?? {};
  if (!stored && !local) return [];
  add(root, stored ?? (sent as object as Member['row']));
  // Parents come first.
  for (const name of recordCollections) {
    const { parents }: RecordKind = recordKinds[name];
    const links = parents.filter(({ isOutlived }) => !isOutlived);
    for (const row of name === root || links.length === 0 ? [] : rowsOf(name)) {
      const isChild = links.some((link) =>
        keys.has(changeKey({ type: link.type, id: Reflect.get(row, link.field) })),
      );
      if (isChild) add(name, row);
    }
  }
  return family;
}

/**
 * Whoever has changed an activity of an entry that is gone is asked about the entry: both were deleted
 * in one. Gives the conflicts with those of the parents.
 */
export function withParents(
  conflicts: readonly SyncConflict[],
  changes: ServerChanges,
): SyncConflict[] {
  const known = new Map(conflicts.map((conflict) => [changeKey(conflict), conflict]));
  for (const { type: child, reason, local } of conflicts) {
    const link = kindOfType.get(child)?.parents.find(({ isOutlived }) => !isOutlived);
    const list = link && (kindOfType.get(link.type)?.list as BatchKey | undefined);
    if (reason !== 'deleted' || !list) continue;
    const id = local?.[link.field] as string;
    const server = changes[list]?.find((row) => row.id === id && isTombstone(row));
    const present = findRecord(useStore.getState(), link.type, id);
    const parent = { type: link.type, id, reason, local: present, server };
    if (server && present && !known.has(changeKey(parent))) known.set(changeKey(parent), parent);
  }
  return [...known.values()];
}

/** What else has to stay here until the user has decided about records that were deleted elsewhere. */
export async function belongings(
  draft: Draft,
  conflicts: readonly SyncConflict[],
): Promise<ChangeRef[]> {
  const members: ChangeRef[] = [];
  for (const conflict of conflicts) {
    if (conflict.reason !== 'deleted') continue;
    members.push(...(await familyOf(draft, conflict)).slice(1));
  }
  return members;
}

/** The user is asked once about a record and all that was deleted with it. */
export async function withoutBelongings(
  conflicts: readonly SyncConflict[],
): Promise<SyncConflict[]> {
  const members = await storage.change((draft) => belongings(draft, conflicts));
  const keys = new Set(members.map(changeKey));
  return conflicts.filter((each) => each.reason !== 'deleted' || !keys.has(changeKey(each)));
}

/** Whether it may be made anew; else what was written is only kept to read, and nobody is asked. */
export function canGoOn({ type, local }: SyncConflict): boolean {
  const name = collectionOfType.get(type);
  return (
    name !== undefined &&
    local !== undefined &&
    mayBeMadeAnew(useStore.getState(), name, local as object as Member['row'])
  );
}

/**
 * The server revives no deleted id: a record that the user wants to keep goes on in a new one, with all
 * that belongs to it. What may not be made anew stays readable among the refused changes.
 */
export function settleDeleted(conflict: SyncConflict, isWanted: boolean): Promise<void> {
  return storage.change(async (draft) => {
    const family = await familyOf(draft, conflict);
    const isCopied = isWanted && canGoOn(conflict);
    const copies = isCopied ? await appendCopies(draft, family) : null;
    if (!isCopied) await setRefusedShotsAside(draft, sessionsIn(family));
    if (isWanted && !isCopied) {
      const refused = family.map(({ type, id }) => ({ type, id, reason: conflict.reason }));
      const syncedAt = new Date().toISOString();
      await acknowledgeChanges(draft, { refs: refused, refused, syncedAt });
    }
    for (const member of family) {
      const { name, id } = member;
      draft.unqueue(member);
      await takeOutRows(draft, name, (row) => row.id === id);
      if (name === 'diaryEntries') await relinkLogs(draft, id, copies?.get(id) ?? null, isCopied);
      if (name === 'shootingSessions') {
        await takeOutRows(draft, 'shots', (shot) => shot.shooting_session_id === id);
      }
    }
  });
}

const sessionsIn = (family: readonly Member[]) =>
  family.filter(({ name }) => name === 'shootingSessions').map(({ row }) => row as ShootingSession);

/** Gives the new ids by the old ones. */
async function appendCopies(
  draft: Draft,
  family: readonly Member[],
): Promise<ReadonlyMap<unknown, string>> {
  const parts = family.flatMap(({ row }) => [row, ...partsOfWeeks((row as TrainingPlan).weeks)]);
  const ids = new Map<unknown, string>(parts.map(({ id }) => [id, generateId()]));
  // The links between them follow.
  const copyOf = <Value>(value: Value): Value =>
    JSON.parse(JSON.stringify(value), (_, each) => ids.get(each) ?? each);
  const created_at = new Date().toISOString();
  const stamps = { created_at, updated_at: created_at };
  const userId = useStore.getState().user?.id;
  for (const { name, row } of family) {
    const content = copyOf({ ...contentOf(row), ...stamps, id: row.id });
    const copy = { ...content, ...continuing(name, row, userId) } as typeof row;
    if (name === 'shootingSessions') {
      // What has left the device since is made anew from the change that was sent, shots and all.
      const { shots: sent = [], ...session } = copy as ShootingSession & { shots?: Shot[] };
      const stored = rowsBy(await draft.rows('shots'), 'shooting_session_id', row.id);
      const shots = [...copyOf(stored), ...sent.filter(({ deleted }) => !deleted)];
      await writeSession(draft, session, shots);
    } else await appendRecord(draft, name, copy);
  }
  return ids;
}
