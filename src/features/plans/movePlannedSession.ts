import { rowsBy } from '@/data/rows';
import { now, patchRecord } from '@/data/storage/recordChanges';
import { storage } from '@/data/storage/storage';
import type { PlanSlot } from './model/planSlot';
import { reschedulePlannedSession } from './model/reschedulePlannedSession';

/** Moves a session to another day of its plan. One that is gone meanwhile stays gone. */
export function movePlannedSession(
  planId: string,
  sessionId: string,
  { weekNumber, dayOfWeek }: PlanSlot,
): Promise<void> {
  return storage.change(async (draft) => {
    const [plan] = rowsBy(await draft.rows('trainingPlans'), 'id', planId);
    const moved = plan && reschedulePlannedSession(plan, sessionId, weekNumber, dayOfWeek);
    if (!moved || moved === plan) return;
    await patchRecord(draft, 'trainingPlans', planId, { weeks: moved.weeks }, { updatedAt: now });
  });
}
