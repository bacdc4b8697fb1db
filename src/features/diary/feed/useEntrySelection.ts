import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { syncManager } from '@/server/syncManager';
import { deleteEntries } from '../deleteEntries';
import { exportEntries } from '../exportEntries';
import type { DiaryEntry } from '../model/diaryEntry';

type Task = 'delete' | 'export';

const none: ReadonlySet<string> = new Set();

/** The entries that the user has ticked, and what can be done to all of them at once. */
export function useEntrySelection(athleteId: string, entries: readonly DiaryEntry[]) {
  const { t } = useTranslation();
  const [isOn, setIsOn] = useState(false);
  const [ticked, setTicked] = useState(none);
  const [running, setRunning] = useState<Task | null>(null);
  // Two quick taps see the same `running`.
  const hasBegun = useRef(false);

  // Others may have deleted some of them since they were ticked.
  const selected = ticked === none ? [] : entries.flatMap(({ id }) => (ticked.has(id) ? id : []));
  const end = () => {
    setIsOn(false);
    setTicked(none);
  };

  const run = async (task: Task, failure: string, work: () => Promise<string>) => {
    if (hasBegun.current || selected.length === 0) return;
    hasBegun.current = true;
    setRunning(task);
    try {
      showDialog({ title: t('common.success'), message: await work() });
    } catch (error) {
      logger.error(`[AthleteDiaryScreen] Bulk ${task} failed:`, error);
      showDialog({ title: t('common.error'), message: failure });
    }
    hasBegun.current = false;
    setRunning(null);
  };

  return {
    isOn,
    ticked,
    selected,
    running,
    begin: (id: string) => {
      setIsOn(true);
      setTicked(new Set([id]));
    },
    select: (ids: readonly string[]) => setTicked(new Set(ids)),
    end,
    toggle: (id: string) => {
      if (hasBegun.current) return;
      const next = new Set(ticked);
      if (!next.delete(id)) next.add(id);
      setTicked(next);
    },
    remove: () =>
      run('delete', t('common.deleteFailed'), async () => {
        const count = await deleteEntries(selected);
        end();
        return t('diary.bulk.deleteSuccess', { count });
      }),
    export: () =>
      run('export', t('diary.bulk.exportFailed'), async () => {
        // The server writes the file from what it has.
        const { success } = await syncManager.forceSync({ exportMode: true });
        if (!success) logger.warn('[AthleteDiaryScreen] Sync failed, the file may lack changes');
        await exportEntries(athleteId, selected);
        return t('diary.bulk.exportSuccess');
      }),
  };
}
