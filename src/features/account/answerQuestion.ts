import { storage } from '@/data/storage/storage';
import { activitiesOfEntry } from '@/data/store/diarySlice';
import { useStore } from '@/data/store/useStore';
import { correctLog } from '@/features/plans/correctedFigures';
import type { ConflictStrategy } from '@/server/conflictRules';
import { syncService } from '@/server/sync/syncService';
import type { SyncConflict } from '@/shared/syncConflict';

/** What is decided about an activity counts for the log of the planned session, too. */
export async function answerQuestion(conflict: SyncConflict, strategy: ConflictStrategy) {
  const { type, local, server } = conflict;
  // A deletion travels without what the activity held.
  const entryId = type === 'diary_activity' && (local?.diary_entry_id ?? server?.diary_entry_id);
  const activities = () => activitiesOfEntry(useStore.getState().diaryActivities, String(entryId));
  const before = activities();
  const result = await syncService.resolveConflict(conflict, strategy);
  if (entryId && result.success) {
    await storage.change((draft) => correctLog(draft, String(entryId), before, activities()));
  }
  return result;
}
