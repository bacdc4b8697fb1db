import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';
import { orTell } from '@/ui/orTell';

/** Gives whether the record is gone; `about` names it. */
export async function askToDelete(
  about: string,
  work: () => Promise<void>,
  message?: string,
): Promise<boolean> {
  const { t } = i18n;
  const isSure = await confirm({
    title: t('common.confirmDelete'),
    about,
    message,
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  return isSure && orTell('[HealthRecords] Failed to delete', 'common.deleteFailed', work);
}
