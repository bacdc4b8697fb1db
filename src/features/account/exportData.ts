import { showDialog } from '@/app/shared/dialogs';
import { logger } from '@/app/shared/logger';
import { i18n } from '@/i18n';
import { shareFile } from '@/platform/shareFile';
import { authService } from '@/server/auth/authService';

/** As a file: a share sheet takes only short texts. */
export async function exportData(): Promise<void> {
  const { t } = i18n;
  try {
    const data = await authService.exportData();
    await shareFile({
      name: 'Kestrova Data Export.json',
      type: 'application/json',
      content: JSON.stringify(data, null, 2),
    });
    showDialog({ title: t('common.success'), message: t('settings.exportDataSuccess') });
  } catch (error) {
    logger.error('[SettingsScreen] Export data error:', error);
    showDialog({ title: t('common.error'), message: t('settings.exportDataFailed') });
  }
}
