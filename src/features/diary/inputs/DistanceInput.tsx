import type { ComponentProps } from 'react';
import { useTranslation } from 'react-i18next';
import { NumberField } from '@/ui/components/NumberField';

type Props = Omit<ComponentProps<typeof NumberField>, 'label' | 'unit' | 'format'>;

export function DistanceInput(props: Props) {
  const { t } = useTranslation();
  return <NumberField label={t('diary.distance')} unit="km" {...props} />;
}
