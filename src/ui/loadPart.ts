import { i18n, loadAllTexts } from '@/i18n';
import { appFiles } from '@/platform/appFiles';
import { showDialog } from '@/shared/dialogs';
import { logger } from '@/shared/logger';

/**
 * What a browser loads when it is first needed, with the texts for it: `load` is an `import()`. Null when that
 * fails, which the user is told.
 */
export async function loadPart<Part>(
  name: string,
  load: () => Promise<Part>,
): Promise<Part | null> {
  try {
    const [part] = await Promise.all([load(), loadAllTexts()]);
    return part;
  } catch (error) {
    logger.warn(`[${name}] Its code could not be loaded:`, error);
    const { t } = i18n;
    showDialog({ title: t('browser.screenNotLoaded'), message: t('browser.checkConnection') });
    void appFiles.reloadIfOutdated();
    return null;
  }
}
