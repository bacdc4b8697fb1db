import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { confirm, showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { storage } from '@/data/storage/storage';
import type { ShootingSessionType } from '@/features/shooting/model/shootingSession';
import { haptics } from '@/ui/haptics';
import type { SessionRights } from './sessionRights';

/** The sessions that the user has ticked, and what can be done to all of them at once. */
export function useSessionSelection(rights: ReadonlyMap<string, SessionRights>) {
  const { t } = useTranslation();
  const [ticked, setTicked] = useState<ReadonlySet<string>>(new Set());
  const [isBusy, setIsBusy] = useState(false);
  // Two quick taps see the same `isBusy`.
  const hasBegun = useRef(false);

  const isSelectable = (id: string) => rights.get(id)?.canChange || rights.get(id)?.canDelete;
  const selectable = [...rights.keys()].filter(isSelectable);
  // Others may have deleted some of them, or ended a share, since they were ticked.
  const selected = selectable.filter((id) => ticked.has(id));
  const deletable = selected.filter((id) => rights.get(id)?.canDelete);
  const areAllSelected = selected.length > 0 && selected.length === selectable.length;

  const toggle = (id: string) => {
    if (hasBegun.current) return;
    const others = selected.filter((other) => other !== id);
    setTicked(new Set(selected.includes(id) ? others : [...selected, id]));
  };
  const toggleAll = () => setTicked(new Set(areAllSelected ? [] : selectable));

  const run = async (title: string, failure: string, work: () => Promise<unknown>) => {
    if (hasBegun.current) return;
    hasBegun.current = true;
    setIsBusy(true);
    try {
      await work();
      haptics.success();
      setTicked(new Set());
    } catch (error) {
      logger.error(`[EventSessions] ${title} failed:`, error);
      haptics.error();
      showDialog({ title: t('common.error'), message: failure });
    }
    hasBegun.current = false;
    setIsBusy(false);
  };

  const changeType = (type: ShootingSessionType) =>
    run('Bulk type change', t('common.saveError'), () =>
      storage.updateShootingSessionsType(selected, type),
    );

  const remove = async () => {
    haptics.warning();
    const count = deletable.length;
    const staying = selected.length - count;
    const isSure = await confirm({
      title: t('shooting.bulk.deleteTitle'),
      message: [
        t('shooting.bulk.deleteConfirm', { count }),
        ...(staying > 0 ? [t('shooting.bulk.notDeletable', { count: staying })] : []),
      ].join('\n\n'),
      confirmText: t('common.delete'),
      isDestructive: true,
    });
    if (!isSure) return;
    await run('Bulk delete', t('common.deleteFailed'), () =>
      storage.deleteShootingSessions(deletable),
    );
  };

  return {
    isSelectable,
    selected,
    canDelete: deletable.length > 0,
    areAllSelected,
    isBusy,
    toggle,
    toggleAll,
    changeType,
    remove,
  };
}

export type SessionSelection = ReturnType<typeof useSessionSelection>;
