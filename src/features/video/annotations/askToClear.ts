import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';
import { haptics } from '@/ui/haptics';
import type { AnnotationEditor } from './useAnnotationEditor';

/** "Undo" brings it back only until the screen is left. */
export async function askToClear(editor: AnnotationEditor): Promise<void> {
  if (editor.visibleAnnotations.length + editor.draft.length === 0) return;
  const { t } = i18n;
  haptics.warning();
  const isSure = await confirm({
    title: t('videoAnalyzer.clearAllAnnotations'),
    cancelText: t('videoAnalyzer.cancel'),
    confirmText: t('videoAnalyzer.clear'),
    isDestructive: true,
  });
  if (isSure) editor.clearAll();
}
