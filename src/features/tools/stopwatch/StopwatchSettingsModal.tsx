import { useTranslation } from 'react-i18next';
import { FormModal } from '@/ui/components/FormModal';
import { ToggleSetting } from '@/ui/components/Setting';
import { SettingsIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { StopwatchSettings } from './model/stopwatchStorage';

interface Props {
  visible: boolean;
  settings: StopwatchSettings;
  onChange: (settings: StopwatchSettings) => void;
  onClose: () => void;
}

const rows = [
  { key: 'largeDisplay', title: 'stopwatch.largeDisplay' },
  { key: 'lockScreen', title: 'stopwatch.lockScreen', description: 'stopwatch.lockScreenDesc' },
  { key: 'showLapTime', title: 'stopwatch.showLapTime' },
  { key: 'showTotalTime', title: 'stopwatch.showTotal' },
  { key: 'showDeltaFirst', title: 'stopwatch.showDelta' },
  { key: 'showBestWorst', title: 'stopwatch.showBestWorst' },
  { key: 'showAverage', title: 'stopwatch.showAverage' },
] as const;

export function StopwatchSettingsModal({ visible, settings, onChange, onClose }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <FormModal
      hideSave
      visible={visible}
      onClose={onClose}
      title={t('stopwatch.settings')}
      icon={<SettingsIcon color={colors.textAccent} />}
    >
      {rows.map(({ key, title, ...row }) => (
        <ToggleSetting
          key={key}
          title={t(title)}
          description={'description' in row ? t(row.description) : undefined}
          value={settings[key]}
          onToggle={() => onChange({ ...settings, [key]: !settings[key] })}
        />
      ))}
    </FormModal>
  );
}
