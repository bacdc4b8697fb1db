import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import type { ConflictStrategy } from '@/server/conflictRules';
import { syncService } from '@/server/sync/syncService';
import { useToast } from '@/ui/components/ToastProvider';
import { showDialog } from '../shared/dialogs';
import type { SyncConflict } from '../shared/syncConflict';
import { syncAndSettle } from './syncAndSettle';

/** The syncs that the user starts, and what `ConflictResolutionModal` needs to ask about the rest. */
export function useUserSync() {
  const { t } = useTranslation();
  const { showToast } = useToast();
  const [isSyncing, setIsSyncing] = useState(false);
  const [conflicts, setConflicts] = useState<readonly SyncConflict[]>([]);
  // Several can be on their way to the server at once; the last one to arrive ends the round.
  const open = useRef(conflicts);
  const ask = (about: readonly SyncConflict[]) => {
    open.current = about;
    setConflicts(about);
  };

  const sync = async () => {
    setIsSyncing(true);
    const result = await syncAndSettle();
    setIsSyncing(false);
    ask(result.conflicts);
    if (result.success) return;
    const { isOnline } = useStore.getState();
    if (isOnline) showToast('error', t('common.refreshFailed'));
    else showToast('warning', t('common.refreshFailedOffline'));
  };

  const settle = async (chosen: readonly SyncConflict[], strategy: ConflictStrategy) => {
    for (const conflict of chosen) {
      const { success, error } = await syncService.resolveConflict(conflict, strategy);
      if (!success) {
        const reason = error === 'RATE_LIMITED' ? 'sync.rateLimited' : 'sync.unknownError';
        showDialog({ title: t('sync.resolutionFailed'), message: t(reason) });
        return;
      }
      // Closed meanwhile.
      if (!open.current.includes(conflict)) return;
      ask(open.current.filter((other) => other !== conflict));
    }
    if (open.current.length === 0) await sync();
  };

  return {
    sync,
    isSyncing,
    conflictDialog: {
      visible: conflicts.length > 0,
      conflicts,
      onResolve: (id: string, strategy: ConflictStrategy, type: string) =>
        settle(
          conflicts.filter((conflict) => conflict.id === id && conflict.type === type),
          strategy,
        ),
      onResolveAll: (strategy: ConflictStrategy) => settle(conflicts, strategy),
      onClose: () => ask([]),
    },
  };
}
