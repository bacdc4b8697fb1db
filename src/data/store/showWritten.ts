import { type CollectionName, collectionKeys, collectionNames } from '@/data/storage/collections';
import { STORAGE_KEYS } from '@/data/storage/keys';
import type { Written } from '@/data/storage/storageCore';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { DEFAULT_HEALTH_SETTINGS } from '@/features/health/model/healthSettings';
import { type RowChanges, rowsBy, takeOver } from '../rows';
import type { StoreState } from './appStore';
import { activitiesOfEntry } from './diarySlice';
import { storeField } from './storedLists';

type Row = { id: string };

/** The single values that the screens show. */
const shownValues: Record<string, (value: unknown) => object> = {
  [STORAGE_KEYS.CYCLE_SETTINGS]: (cycleSettings = {}) => ({ cycleSettings }),
  [STORAGE_KEYS.HEALTH_SETTINGS]: (settings) => ({
    healthSettings: { ...DEFAULT_HEALTH_SETTINGS, ...(settings as object | undefined) },
  }),
  [STORAGE_KEYS.SHARED_READINESS]: (sharedReadiness = {}) => ({ sharedReadiness }),
  [STORAGE_KEYS.PENDING_HEALTH_ITEMS]: (pendingHealthItems = []) => ({ pendingHealthItems }),
  [STORAGE_KEYS.CONNECTION_ACTIONS]: (pendingConnectionActions = []) => ({
    pendingConnectionActions,
  }),
  [STORAGE_KEYS.PENDING_WORKOUTS]: (pendingWorkouts = []) => ({ pendingWorkouts }),
  [STORAGE_KEYS.REFUSED_SHOOTINGS]: (refusedShootings = []) => ({ refusedShootings }),
  [STORAGE_KEYS.REJECTED_CHANGES_ARCHIVE]: (refusedChanges = []) => ({ refusedChanges }),
  [STORAGE_KEYS.TRIMMED_CHANGES_BACKUP]: (backup) => ({
    pendingChangesDataLoss: (backup as readonly unknown[] | undefined)?.length ?? 0,
  }),
};

export const shownValueKeys = Object.keys(shownValues);

/** What a write to the storage changes in the store; nothing when no screen could show it. */
export function showWritten(state: StoreState, { values, lists }: Written): Partial<StoreState> {
  const shown: Partial<StoreState> = {};
  const take = (name: CollectionName, changes: RowChanges) => {
    const field = storeField(name);
    // There are too many shots to group them by their ids as well.
    const group = (name === 'shots' ? 'shooting_session_id' : 'id') as 'id';
    Object.assign(shown, { [field]: takeOver(state[field] as Row[], changes, group) });
  };
  for (const [key, value] of values) Object.assign(shown, shownValues[key]?.(value));
  for (const name of collectionNames) {
    const changes = lists.get(collectionKeys[name]);
    if (changes && name !== 'diaryEntries') take(name, changes);
  }
  const entries = lists.get(collectionKeys.diaryEntries) as RowChanges<DiaryEntry> | undefined;
  const activities = lists.get(collectionKeys.diaryActivities) as
    | RowChanges<DiaryActivity>
    | undefined;
  if (entries || activities) {
    take('diaryEntries', withActivities({ ...state, ...shown }, entries, activities));
  }
  return shown;
}

const noChanges: RowChanges<never> = { removed: [], added: [] };

/** Entries show their activities: those that changed themselves, and those whose activities did. */
function withActivities(
  { diaryEntries, diaryActivities }: StoreState,
  entries: RowChanges<DiaryEntry> = noChanges,
  activities: RowChanges<DiaryActivity> = noChanges,
): RowChanges {
  const touched = [...activities.removed, ...activities.added];
  const ids = new Set(touched.map((activity) => activity.diary_entry_id));
  for (const { id } of [...entries.removed, ...entries.added]) ids.delete(id);
  const others = [...ids].flatMap((id) => rowsBy(diaryEntries, 'id', id));
  return {
    removed: entries.removed,
    added: [...entries.added, ...others].map((entry) => ({
      ...entry,
      activities: activitiesOfEntry(diaryActivities, entry.id),
    })),
  };
}
