import { confirm, showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { i18n } from '@/i18n';
import { haptics } from '@/ui/haptics';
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
  if (!isSure) return false;
  try {
    await deleteDiaryTemplate(id);
    haptics.success();
    return true;
  } catch (error) {
    logger.error('[DiaryTemplates] Failed to delete template', error);
    showDialog({ title: t('common.error'), message: t('diary.templates.deleteError') });
    return false;
  }
}
