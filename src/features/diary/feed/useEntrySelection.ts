import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { TextKey } from '@/i18n/textKey';
import { syncManager } from '@/server/syncManager';
import { tellSuccess } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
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
  const { isBusy, run } = useOneAtATime();
  const [task, setTask] = useState<Task>('delete');

  // Others may have deleted some of them since they were ticked.
  const selected = ticked === none ? [] : entries.flatMap(({ id }) => (ticked.has(id) ? id : []));
  const end = () => {
    setIsOn(false);
    setTicked(none);
  };

  const begin = async (next: Task, failure: TextKey, work: () => Promise<string>) => {
    if (selected.length === 0) return;
    await run(`[AthleteDiaryScreen] Bulk ${next} failed:`, failure, async () => {
      setTask(next);
      tellSuccess(await work());
    });
  };

  return {
    isOn,
    ticked,
    selected,
    running: isBusy ? task : null,
    begin: (id: string) => {
      setIsOn(true);
      setTicked(new Set([id]));
    },
    select: (ids: readonly string[]) => setTicked(new Set(ids)),
    end,
    toggle: (id: string) => {
      if (isBusy) return;
      const next = new Set(ticked);
      if (!next.delete(id)) next.add(id);
      setTicked(next);
    },
    remove: () =>
      begin('delete', 'common.deleteFailed', async () => {
        const count = await deleteEntries(selected);
        end();
        return t('diary.bulk.deleteSuccess', { count });
      }),
    export: () =>
      begin('export', 'diary.bulk.exportFailed', async () => {
        // The server writes the file from what it has.
        const { success } = await syncManager.forceSync({ exportMode: true });
        if (!success) logger.warn('[AthleteDiaryScreen] Sync failed, the file may lack changes');
        await exportEntries(athleteId, selected);
        return t('diary.bulk.exportSuccess');
      }),
  };
}
