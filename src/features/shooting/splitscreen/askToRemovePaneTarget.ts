import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';
import type { TargetKey } from '../recorder/engine/recorderTarget';
import type { PaneBook } from './PaneBook';

export async function askToRemovePaneTarget(book: PaneBook, target: TargetKey): Promise<void> {
  const { t } = i18n;
  const isSure = await confirm({
    title: t('shooting.clearTarget'),
    message: t('shooting.clearTargetConfirm'),
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  if (isSure) book.removeTarget(target);
}
