import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';
import { orTell } from '@/ui/orTell';
import { deleteEntry } from './deleteEntries';
import { entryName } from './entryName';

/** Whether the entry is gone; the user has read why when it isn't. `onStart` hears that the user is sure. */
export async function askToDeleteEntry(id: string, onStart?: () => void): Promise<boolean> {
  const { t } = i18n;
  const entry = rowsBy(useStore.getState().diaryEntries, 'id', id)[0];
  const isSure = await confirm({
    title: t('diary.deleteEntry'),
    about: entry && entryName(t, entry),
    message: t('diary.deleteConfirm'),
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  if (!isSure) return false;
  onStart?.();
  return orTell('[Diary] Delete failed:', 'common.deleteFailed', () => deleteEntry(id));
}
