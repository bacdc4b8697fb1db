import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import type { Shot } from '@/features/shooting/model/shot';
import { rowsBy } from '../rows';
import { collectionOfType, type RecordCollection, type RecordOf } from './collections';
import type { Draft } from './draft';
import { partsOfWeeks, rowsBefore, weeksOfParts } from './formerRows';
import { STORAGE_KEYS } from './keys';
import type { PendingChange } from './pendingChange';
import type { CycleSettingsByAthlete, pendingChanges } from './pendingChanges';
import { putRecord, takeOutRows } from './recordChanges';
import type { StorageCore } from './storageCore';

/** The way back for whoever does not want to send what was done on this device. */
export function discardChanges(
  core: StorageCore,
  { getUnsentChanges }: ReturnType<typeof pendingChanges>,
) {
  return {
    /** How many records the server never had, and how many it has in another state. */
    async countUnsent(): Promise<{ created: number; changed: number }> {
      const unsent = await getUnsentChanges();
      const created = unsent.filter(({ action }) => action === 'create').length;
      return { created, changed: unsent.length - created };
    },

    /**
     * New records go, the others return to what they were. The next sync asks for everything, also for
     * what was deleted here.
     */
    async clearPendingChanges(): Promise<void> {
      const unsent = await getUnsentChanges();
      await core.texts.removeItem(STORAGE_KEYS.LAST_SYNC);
      await core.change(async (draft) => {
        for (const change of unsent) {
          draft.unqueue(change);
          if (change.type === 'cycle_settings') await takeBackSettings(draft, change);
          const name = collectionOfType.get(change.type);
          if (name) await takeBack(draft, name, change);
        }
        draft.set(STORAGE_KEYS.TRIMMED_CHANGES_BACKUP, undefined);
        draft.set(STORAGE_KEYS.LOST_BY_SERVER, undefined);
        draft.set(STORAGE_KEYS.DELETED_SHOTS, undefined);
      });
    },
  };
}

async function takeBack<Name extends RecordCollection>(
  draft: Draft,
  name: Name,
  { action, id, former = {} }: PendingChange,
): Promise<void> {
  if (action === 'create') {
    await takeOutRows(draft, name, (row) => row.id === id);
    if (name === 'shootingSessions') {
      await takeOutRows(draft, 'shots', (shot) => shot.shooting_session_id === id);
    }
    return;
  }
  const [record] = rowsBy((await draft.rows(name)) as RecordOf<Name>[], 'id', id);
  if (!record) return;
  const { shots, weeks, ...fields } = former;
  const before = Object.entries(fields).flatMap(([field, [value]]) =>
    value === undefined ? [] : [[field, value]],
  );
  if (weeks) {
    const parts = partsOfWeeks((record as Partial<TrainingPlan>).weeks);
    before.push(['weeks', weeksOfParts(rowsBefore(parts, weeks))]);
  }
  if (shots) {
    const removed = rowsBy((await draft.rows('shots')) as Shot[], 'shooting_session_id', id);
    await draft.editRows('shots', { removed, added: rowsBefore(removed, shots) });
  }
  await putRecord(draft, name, { ...record, ...Object.fromEntries(before), is_dirty: false });
}

async function takeBackSettings(draft: Draft, { action, id }: PendingChange): Promise<void> {
  const key = STORAGE_KEYS.CYCLE_SETTINGS;
  const { [id]: settings, ...others } = await draft.get<CycleSettingsByAthlete>(key, {});
  const isKept = settings && action !== 'create';
  draft.set(key, isKept ? { ...others, [id]: { ...settings, is_dirty: false } } : others);
}
