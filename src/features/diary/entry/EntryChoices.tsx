import IconEye from '@tabler/icons-react-native/IconEye';
import IconLock from '@tabler/icons-react-native/IconLock';
import IconUsersGroup from '@tabler/icons-react-native/IconUsersGroup';
import { useTranslation } from 'react-i18next';
import { Text } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { IconChips } from '@/ui/components/IconChips';
import { LabelledChips } from '@/ui/components/LabelledChips';
import { getEntryTypeIcon } from '../icons/entryTypeIcon';
import { ENTRY_TYPES } from '../inputs/EntryTypeCards';
import type { DiaryEntry, DiaryVisibility, EntryType } from '../model/diaryEntry';
import type { EntryFields } from '../model/entryFields';

const visibilityIcons = { private: IconLock, coach: IconEye, team: IconUsersGroup };
const visibilities = Object.keys(visibilityIcons) as DiaryVisibility[];

interface Props<Value> {
  value: Value;
  onChange: (change: Partial<EntryFields>) => void;
}

/** A check-in shows none of them chosen, and stays one until the user presses another type. */
export function EntryTypeChoice({ value, onChange }: Props<EntryType>) {
  const { t } = useTranslation();
  return (
    <LabelledChips label={`${t('diary.entryType')} *`}>
      <IconChips
        label={t('diary.entryType')}
        options={ENTRY_TYPES.map((type) => ({
          key: type,
          label: t(`diary.entryTypes.${type}`),
          icon: (color) => getEntryTypeIcon(type, color, 16),
        }))}
        value={value as (typeof ENTRY_TYPES)[number]}
        onPress={(entry_type) => onChange({ entry_type })}
      />
    </LabelledChips>
  );
}

interface VisibilityProps extends Props<DiaryVisibility> {
  /** The entry, unless it is new. */
  entry: DiaryEntry | undefined;
}

export function VisibilityChoice({ value, onChange, entry }: VisibilityProps) {
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  const userId = useStore((state) => state.user?.id);
  const { hasFullAccess } = useAthletePermissions(entry?.athlete_id);
  const isOwn = !entry || String(entry.user_id) === String(userId);
  const isOffered: Record<DiaryVisibility, boolean> = {
    // It would stay with whoever wrote it, and be gone for whoever hides it.
    private: isOwn,
    coach: true,
    // The server lets nobody else tell her team what she told her coaches.
    team: isOwn || hasFullAccess,
  };
  const offered = visibilities.filter((key) => isOffered[key] || entry?.visibility === key);
  return (
    <LabelledChips label={t('diary.visibility')}>
      <IconChips
        label={t('diary.visibility')}
        options={offered.map((key) => {
          const Icon = visibilityIcons[key];
          return {
            key,
            label: t(`diary.visibilityOptions.${key}`),
            icon: (color) => <Icon size={16} color={color} />,
          };
        })}
        value={value}
        onPress={(visibility) => onChange({ visibility })}
      />
      <Text style={fieldStyles.label}>{t(`diary.visibilityHints.${value}`)}</Text>
    </LabelledChips>
  );
}
