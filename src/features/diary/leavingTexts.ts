import type { TFunction } from 'i18next';
import type { LeavingTexts } from '@/ui/hooks/useUnsavedChangesGuard';

/** The diary's own words for the question before an unfinished entry is left. */
export const diaryLeavingTexts = (t: TFunction): LeavingTexts => ({
  title: t('diary.unsavedChanges'),
  message: t('diary.unsavedChangesMessage'),
  cancelText: t('common.cancel'),
  confirmText: t('diary.discardChanges'),
});
