import { rowsBy } from '@/data/rows';
import { deleteWithChildren, plannedSessionIds } from '@/data/storage/cascadingDeletes';
import { takeOutRows } from '@/data/storage/recordChanges';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import { type SavedOn, serverFirst } from '@/server/serverFirst';

/** With what was logged for its sessions. Fails, and deletes nothing, when the server refuses. */
export function deletePlan(id: string): Promise<SavedOn> {
  const { getPlanById, planCompletions } = useStore.getState();
  const logs = plannedSessionIds(getPlanById(id) ?? undefined).flatMap((sessionId) =>
    rowsBy(planCompletions, 'planned_session_id', sessionId),
  );
  return serverFirst({
    record: { type: 'training_plan', id },
    others: logs.map((log) => ({ type: 'plan_completion', id: log.id })),
    write: (draft) => deleteWithChildren(draft, 'trainingPlans', id),
    send: (_, options) => apiClient.deleteTrainingPlan(id, options),
    listed: () => ({}),
    // The server dropped them with the plan, without a word.
    writeRest: async (draft) => {
      const ids = new Set(logs.map((log) => log.id));
      await takeOutRows(draft, 'planCompletions', (log) => ids.has(log.id));
    },
  });
}
