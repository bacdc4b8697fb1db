import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import type { ConflictStrategy } from '@/server/conflictRules';
import { questionKey } from '@/server/sync/questionsOf';
import { syncManager } from '@/server/syncManager';
import { showDialog } from '@/shared/dialogs';
import type { SyncConflict } from '@/shared/syncConflict';
import { closeSyncQuestions } from '@/shared/syncQuestions';
import { answerQuestion } from '../answerQuestion';
import { ConflictResolutionModal } from './ConflictResolutionModal';

/** Asks about the conflicts that the last synchronisation left, whichever it was. */
export function ConflictDialog() {
  const { t } = useTranslation();
  const conflicts = useStore((state) => state.syncConflicts);

  const settle = async (chosen: readonly SyncConflict[], strategy: ConflictStrategy) => {
    for (const conflict of chosen) {
      const { success, error } = await answerQuestion(conflict, strategy);
      if (!success) {
        const reason = error === 'RATE_LIMITED' ? 'sync.rateLimited' : 'sync.unknownError';
        showDialog({ title: t('sync.resolutionFailed'), message: t(reason) });
        return;
      }
      const { syncConflicts, setSyncConflicts } = useStore.getState();
      const settled = questionKey(conflict);
      setSyncConflicts(syncConflicts.filter((other) => questionKey(other) !== settled));
    }
    if (useStore.getState().syncConflicts.length > 0) return;
    closeSyncQuestions();
    // What was decided for this device goes out.
    await syncManager.forceSync();
  };

  return (
    <ConflictResolutionModal
      visible={conflicts.length > 0}
      conflicts={conflicts}
      onResolve={(_, strategy, conflict) => settle([conflict], strategy)}
      onResolveAll={(strategy) => settle(conflicts, strategy)}
      onClose={closeSyncQuestions}
    />
  );
}
