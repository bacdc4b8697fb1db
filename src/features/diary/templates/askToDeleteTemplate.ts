/*
 * Asks before it deletes a template, and hands the deletion to `orTell` along with the log line
 * and the error text to use if it fails.
 */
import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';
import { haptics } from '@/ui/haptics';
import { orTell } from '@/ui/orTell';
import type { DiaryTemplate } from '../model/diaryTemplate';
import { deleteDiaryTemplate } from './changeTemplate';

/** Whether the template is gone; the user has read why when it isn't. */
export async function askToDeleteTemplate({ id, name }: DiaryTemplate): Promise<boolean> {
  const { t } = i18n;
  const isSure = await confirm({
    title: t('diary.templates.deleteTitle'),
    message: t('diary.templates.deleteMessage', { name }),
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  // Backing out gives false just like a failed deletion, so callers can't tell the two apart.
  if (!isSure) return false;
  const logLine = '[DiaryTemplates] Failed to delete template';
  return orTell(logLine, 'diary.templates.deleteError', async () => {
    await deleteDiaryTemplate(id);
    // Reached only once the deletion has gone through; a refusal throws past it.
    haptics.success();
  });
}
