import { i18n } from '@/i18n';
import { shareFile } from '@/platform/shareFile';
import { authService } from '@/server/auth/authService';
import { tellSuccess } from '@/shared/dialogs';
import { orTell } from '@/ui/orTell';

/** As a file: a share sheet takes only short texts. */
export async function exportData(): Promise<void> {
  await orTell('[SettingsScreen] Export data error:', 'settings.exportDataFailed', async () => {
    const data = await authService.exportData();
    await shareFile({
      name: 'Kestrova Data Export.json',
      type: 'application/json',
      content: JSON.stringify(data, null, 2),
    });
    tellSuccess(i18n.t('settings.exportDataSuccess'));
  });
}
