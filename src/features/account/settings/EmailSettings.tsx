import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { changePreferences } from '@/server/changePreferences';
import { SettingsCard } from '../components/SettingsCard';
import { SettingsSwitch } from '../components/SettingsRow';

/** The mails that a user can do without. */
export function EmailSettings() {
  const { t } = useTranslation();
  const mails = useStore((state) => state.user?.email_preferences);
  return (
    <SettingsCard title={t('settings.emailNotifications')}>
      <SettingsSwitch
        title={t('settings.emailSharingConnections')}
        description={t('settings.emailSharingConnectionsDescription')}
        value={mails?.sharing_connections !== false}
        onValueChange={(isOn) =>
          changePreferences({ email_preferences: { sharing_connections: isOn } })
        }
      />
      <SettingsSwitch
        title={t('settings.emailReadinessAlerts')}
        description={t('settings.emailReadinessAlertsDescription')}
        value={mails?.readiness_alerts !== false}
        onValueChange={(isOn) =>
          changePreferences({ email_preferences: { readiness_alerts: isOn } })
        }
      />
      <SettingsSwitch
        title={t('settings.emailDiaryComments')}
        description={t('settings.emailDiaryCommentsDescription')}
        value={mails?.diary_comments !== false}
        onValueChange={(isOn) => changePreferences({ email_preferences: { diary_comments: isOn } })}
      />
    </SettingsCard>
  );
}
