import { useTranslation } from 'react-i18next';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { SettingsCard } from '@/features/account/components/SettingsCard';
import { SettingsSwitch } from '@/features/account/components/SettingsRow';
import { orTell } from '@/ui/orTell';

const switches = {
  sync_sleep: 'syncSleep',
  sync_weight: 'syncWeight',
  sync_vo2max: 'syncVO2Max',
  sync_hrv: 'syncHRV',
  sync_activities: 'syncActivities',
  sync_spo2: 'syncSpo2',
  sync_respiratory_rate: 'syncRespiratoryRate',
  sync_body_fat: 'syncBodyFat',
  sync_steps: 'syncSteps',
  sync_active_calories: 'syncActiveCalories',
} as const;

const fields = Object.keys(switches) as (keyof typeof switches)[];

/** What the next imports bring. */
export function SyncSwitches() {
  const { t } = useTranslation();
  const settings = useStore((state) => state.healthSettings);
  const change = (field: keyof typeof switches, isOn: boolean) =>
    orTell('[HealthSettings] Failed to save:', 'common.saveFailed', () =>
      storage.updateHealthSettings({ [field]: isOn }),
    );
  return (
    <SettingsCard title={t('health.settings.whatToSync')}>
      {fields.map((field) => (
        <SettingsSwitch
          key={field}
          title={t(`health.settings.${switches[field]}`)}
          description={t(`health.settings.${switches[field]}Desc`)}
          value={settings[field]}
          onValueChange={(isOn) => void change(field, isOn)}
        />
      ))}
    </SettingsCard>
  );
}
