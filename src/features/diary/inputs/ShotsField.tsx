import { useTranslation } from 'react-i18next';
import { NumberField } from '@/ui/components/NumberField';
import { wholeNumber } from '@/ui/numberFormats';

interface Props {
  value: number | null | undefined;
  onChange: (shots: number | null) => void;
}

export function ShotsField({ value, onChange }: Props) {
  const { t } = useTranslation();
  return (
    <NumberField
      label={t('diary.shotsCount')}
      unit={t('diary.shots', value == null ? {} : { count: value })}
      format={wholeNumber}
      maxLength={5}
      value={value}
      onChange={onChange}
    />
  );
}
