import { useTranslation } from 'react-i18next';
import { FilterChips } from '@/ui/components/FilterChips';
import { useColors } from '@/ui/theme/ThemeProvider';
import { getEntryTypeColors } from '../icons/typeColors';
import type { EntryType } from '../model/diaryEntry';

interface Props {
  /** Null for all. */
  type: EntryType | null;
  onChange: (type: EntryType | null) => void;
}

export function TypeFilter({ type, onChange }: Props) {
  const { t } = useTranslation();
  const colors = getEntryTypeColors(useColors());
  const types = Object.keys(colors) as EntryType[];
  return (
    <FilterChips
      options={[
        { key: null, label: t('common.all') },
        ...types.map((key) => ({
          key,
          label: t(`diary.entryTypes.${key}`),
          color: colors[key],
        })),
      ]}
      selectedKey={type}
      onSelect={onChange}
    />
  );
}
