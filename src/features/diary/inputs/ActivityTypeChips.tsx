import { useTranslation } from 'react-i18next';
import { activityTypeColors } from '../icons/typeColors';
import { type ActivityType, ALL_ACTIVITY_TYPES } from '../model/diaryActivity';
import { ColorChips } from './ColorChips';

interface Props {
  value: ActivityType;
  onSelect: (type: ActivityType) => void;
  inLine?: boolean;
}

/** All types close together, where the grid would take half a screen. */
export function ActivityTypeChips({ value, onSelect, inLine }: Props) {
  const { t } = useTranslation();
  return (
    <ColorChips
      label={t('diary.activityType')}
      options={ALL_ACTIVITY_TYPES.map((type) => ({
        key: type,
        label: t(`diary.activityTypes.${type}`),
        color: activityTypeColors[type],
      }))}
      value={value}
      onSelect={onSelect}
      inLine={inLine}
    />
  );
}
