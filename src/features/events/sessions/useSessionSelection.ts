import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { storage } from '@/data/storage/storage';
import type { ShootingSessionType } from '@/features/shooting/model/shootingSession';
import { confirm } from '@/shared/dialogs';
import { haptics } from '@/ui/haptics';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import type { SessionRights } from './sessionRights';

/** The sessions that the user has ticked, and what can be done to all of them at once. */
export function useSessionSelection(rights: ReadonlyMap<string, SessionRights>) {
  const { t } = useTranslation();
  const [ticked, setTicked] = useState<ReadonlySet<string>>(new Set());
  const { isBusy, run } = useOneAtATime();

  const isSelectable = (id: string) => rights.get(id)?.canChange || rights.get(id)?.canDelete;
  const selectable = [...rights.keys()].filter(isSelectable);
  // Others may have deleted some of them, or ended a share, since they were ticked.
  const selected = selectable.filter((id) => ticked.has(id));
  const deletable = selected.filter((id) => rights.get(id)?.canDelete);
  // Who recorded a shooting may delete it, also when the athlete has left the start list since.
  const changeable = selected.filter((id) => rights.get(id)?.canChange);
  const areAllSelected = selected.length > 0 && selected.length === selectable.length;

  const toggle = (id: string) => {
    if (isBusy) return;
    const others = selected.filter((other) => other !== id);
    setTicked(new Set(selected.includes(id) ? others : [...selected, id]));
  };
  const toggleAll = () => setTicked(new Set(areAllSelected ? [] : selectable));

  const end = () => setTicked(new Set());
  const finish = () => {
    haptics.success();
    end();
  };

  const changeType = (type: ShootingSessionType) =>
    run('[EventSessions] Bulk type change failed:', 'common.saveError', async () => {
      await storage.updateShootingSessionsType(changeable, type);
      finish();
    });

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
    await run('[EventSessions] Bulk delete failed:', 'common.deleteFailed', async () => {
      await storage.deleteShootingSessions(deletable);
      finish();
    });
  };

  return {
    isSelectable,
    selected,
    changeable,
    canDelete: deletable.length > 0,
    areAllSelected,
    isBusy,
    toggle,
    toggleAll,
    end,
    changeType,
    remove,
  };
}

export type SessionSelection = ReturnType<typeof useSessionSelection>;
