import { useTranslation } from 'react-i18next';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { haptics } from '@/ui/haptics';

interface Props {
  isDryFiring: boolean;
  /** Not for a press on what is chosen already. */
  onChange: (isDryFiring: boolean) => void;
}

/** Live or dry shooting. */
export function FiringChoice({ isDryFiring, onChange }: Props) {
  const { t } = useTranslation();
  return (
    <ChoiceRow
      about={t('diary.shootingType')}
      options={[
        { key: 'live', label: t('diary.liveShooting') },
        { key: 'dry', label: t('diary.dryFiring') },
      ]}
      selectedKey={isDryFiring ? 'dry' : 'live'}
      onSelect={(firing) => {
        haptics.light();
        if ((firing === 'dry') !== isDryFiring) onChange(!isDryFiring);
      }}
    />
  );
}
