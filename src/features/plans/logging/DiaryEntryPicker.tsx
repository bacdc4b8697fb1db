import IconBook2 from '@tabler/icons-react-native/IconBook2';
import IconLinkOff from '@tabler/icons-react-native/IconLinkOff';
import type { TFunction } from 'i18next';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { getEntryTypeIcon } from '@/features/diary/icons/entryTypeIcon';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { sumNumbers } from '@/features/diary/model/sumNumbers';
import { formatLongDay, formatTimeOfDay } from '@/shared/dateFormat';
import { ActionButton } from '@/ui/components/ActionButton';
import { EmptyState } from '@/ui/components/EmptyState';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  visible: boolean;
  date: string;
  /** Of the day, of every type. */
  entries: readonly DiaryEntry[];
  selectedEntryId: string | null;
  /** When none is linked. */
  makesEntry: boolean;
  /** Null for none, and when the selected one is pressed again. */
  onSelect: (id: string | null) => void;
  onCreateNew?: () => void;
  onClose: () => void;
}

/** Links one of the day's diary entries. Each press counts at once; closing takes nothing back. */
export function DiaryEntryPicker(props: Props) {
  const { date, entries, selectedEntryId, onSelect, onCreateNew, onClose } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <FormModal
      visible={props.visible}
      narrow
      hideSave
      title={t('trainingPlans.sessionCompletion.linkDiary')}
      icon={<IconBook2 color={colors.textAccent} />}
      onClose={onClose}
      footer={entries.length > 0 && <ActionButton label={t('common.confirm')} onPress={onClose} />}
    >
      <View style={styles.list}>
        <Text style={styles.date}>{formatLongDay(date)}</Text>
        {entries.length > 0 && (
          <ChoiceRow
            icon={<IconLinkOff size={20} color={colors.textSecondary} />}
            title={t('common.none')}
            detail={props.makesEntry ? t('trainingPlans.sessionCompletion.entryWillBeMade') : ''}
            isSelected={!selectedEntryId}
            onPress={() => onSelect(null)}
          />
        )}
        {entries.map((entry) => {
          const isSelected = entry.id === selectedEntryId;
          return (
            <ChoiceRow
              key={entry.id}
              icon={getEntryTypeIcon(entry.entry_type, colors.textSecondary, 20)}
              title={entryTitle(t, entry)}
              detail={entryFacts(t, entry)}
              isSelected={isSelected}
              onPress={() => onSelect(isSelected ? null : entry.id)}
            />
          );
        })}
        {entries.length === 0 && (
          <EmptyState title={t('trainingPlans.sessionCompletion.noDiaryEntries')} />
        )}
        {onCreateNew && (
          <ActionButton
            look="plain"
            label={t('trainingPlans.sessionCompletion.createEntry')}
            onPress={onCreateNew}
          />
        )}
      </View>
    </FormModal>
  );
}

export const entryTitle = (t: TFunction, { title, entry_type }: DiaryEntry): string =>
  title || t(`diary.entryTypes.${entry_type}`, { defaultValue: entry_type });

/** When it was, and how much. */
export function entryFacts(t: TFunction, entry: DiaryEntry): string {
  const { entry_time, activities = [] } = entry;
  const count = activities.length;
  const minutes =
    count > 0
      ? sumNumbers(activities.map((each) => each.duration_minutes))
      : entry.duration_minutes;
  const facts = [
    entry_time && formatTimeOfDay(entry_time),
    minutes && `${Math.round(minutes)} ${t('diary.minutesShort')}`,
    count > 0 && t('diary.activityCount', { count }),
  ];
  return facts.filter(Boolean).join(' • ');
}

interface RowProps {
  icon: ReactNode;
  title: string;
  detail: string;
  isSelected: boolean;
  onPress: () => void;
}

function ChoiceRow({ icon, title, detail, isSelected, onPress }: RowProps) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <Pressable
      {...spokenChoice(isSelected)}
      onPress={() => {
        haptics.light();
        onPress();
      }}
      style={[styles.row, isSelected && styles.selected]}
    >
      {icon}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        {detail ? <Text style={styles.detail}>{detail}</Text> : null}
      </View>
      <View style={[styles.mark, isSelected && styles.selectedMark]}>
        {isSelected && <CheckIcon size={16} color={colors.textDark} />}
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    list: { gap: spacing.sm },
    date: { ...typography.body, color: colors.textSecondary },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 60,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderWidth: 1,
      borderRadius: borderRadius.md,
      borderColor: colors.surface,
      backgroundColor: colors.surface,
    },
    selected: { borderColor: colors.textAccent, backgroundColor: colors.primaryLight },
    texts: { flex: 1 },
    title: { ...typography.body, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
    mark: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 24,
      height: 24,
      borderWidth: 2,
      borderRadius: borderRadius.full,
      borderColor: colors.textSecondary,
    },
    selectedMark: { borderColor: colors.primary, backgroundColor: colors.primary },
  }),
);
