import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { showDialog } from '@/app/shared/dialogs';
import type { SyncConflict } from '@/app/shared/syncConflict';
import type { ConflictStrategy } from '@/server/conflictRules';
import { syncService } from '@/server/sync/syncService';
import type { SyncOptions, SyncResult } from '@/server/sync/syncTypes';
import { syncAndSettle } from './syncAndSettle';

/**
 * The syncs that the user starts, and what `ConflictResolutionModal` needs to ask about the rest. The
 * end of each reaches `report`, unless conflicts are left to the user.
 */
export function useUserSync(report: (result: SyncResult, options?: SyncOptions) => void) {
  const { t } = useTranslation();
  const [isSyncing, setIsSyncing] = useState(false);
  const [conflicts, setConflicts] = useState<readonly SyncConflict[]>([]);
  // Several can be on their way to the server at once; the last one to arrive ends the round.
  const open = useRef(conflicts);
  const ask = (about: readonly SyncConflict[]) => {
    open.current = about;
    setConflicts(about);
  };

  const sync = async (options?: SyncOptions) => {
    setIsSyncing(true);
    const result = await syncAndSettle(options);
    setIsSyncing(false);
    ask(result.conflicts);
    if (result.conflicts.length === 0) report(result, options);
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
    ask,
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
