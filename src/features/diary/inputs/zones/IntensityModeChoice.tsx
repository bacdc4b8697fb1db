import { useTranslation } from 'react-i18next';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { haptics } from '@/ui/haptics';

interface Props {
  hasZones: boolean;
  /** Not for a press on what is chosen already. */
  onChange: (hasZones: boolean) => void;
}

/** Whether the effort is one number or follows from the zones. */
export function IntensityModeChoice({ hasZones, onChange }: Props) {
  const { t } = useTranslation();
  return (
    <ChoiceRow
      about={t('diary.intensity')}
      options={[
        { key: 'simple', label: t('zones.simpleMode') },
        { key: 'zones', label: t('zones.splitMode') },
      ]}
      selectedKey={hasZones ? 'zones' : 'simple'}
      onSelect={(mode) => {
        haptics.light();
        if ((mode === 'zones') !== hasZones) onChange(!hasZones);
      }}
    />
  );
}
