import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { formatWeekdayDate } from '@/shared/dateFormat';
import { searchFor } from '@/shared/search';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { SearchBar } from '@/ui/components/SearchBar';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { getEntryTypeColor } from '../icons/typeColors';
import { copyableEntries } from '../model/copyableEntries';
import type { DiaryEntry } from '../model/diaryEntry';

interface Props {
  visible: boolean;
  athleteId: string;
  /** Of the entry being written; others of its day are not offered. */
  targetDate: string;
  onClose: () => void;
  onSelect: (entry: DiaryEntry) => void;
}

/** The last two months of an athlete's diary, to copy one entry from. */
export function DiaryEntryPickerModal({ visible, onClose, onSelect, ...list }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  // Still there when the user comes back.
  const [search, setSearch] = useState('');
  return (
    <FormModal
      hideSave
      visible={visible}
      onClose={onClose}
      title={t('diary.browseAllEntries')}
      icon={<CalendarIcon color={colors.textAccent} />}
      testID="diary-entry-picker-modal"
    >
      <EntryList
        {...list}
        search={search}
        onSearch={setSearch}
        onSelect={(entry) => {
          onSelect(entry);
          onClose();
        }}
      />
    </FormModal>
  );
}

interface ListProps extends Pick<Props, 'athleteId' | 'targetDate' | 'onSelect'> {
  search: string;
  onSearch: (search: string) => void;
}

function EntryList({ athleteId, targetDate, onSelect, search, onSearch }: ListProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const entries = useStore((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const copyable = useMemo(() => copyableEntries(entries, targetDate), [entries, targetDate]);
  const isFound = searchFor(search);
  const found = copyable.filter(({ title, content, entry_type }) =>
    isFound(title, content, t(`diary.entryTypes.${entry_type}`, { defaultValue: entry_type })),
  );
  return (
    <View style={styles.list}>
      <SearchBar value={search} onChangeText={onSearch} placeholder={t('diary.searchEntries')} />
      <Text style={styles.note}>{t('diary.entriesCount', { count: found.length })}</Text>
      {found.map((entry) => (
        <EntryRow key={entry.id} entry={entry} onPress={() => onSelect(entry)} />
      ))}
      {found.length === 0 && (
        <Text style={styles.none}>{t(search ? 'diary.noEntriesFound' : 'diary.noEntries')}</Text>
      )}
    </View>
  );
}

function EntryRow({ entry, onPress }: { entry: DiaryEntry; onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { id, entry_type, entry_date, title } = entry;
  const count = useStore((state) => rowsBy(state.diaryActivities, 'diary_entry_id', id).length);
  const color = getEntryTypeColor(entry_type, colors);
  return (
    <Pressable role="button" onPress={onPress} style={styles.row}>
      <View style={styles.line}>
        <Text style={[styles.type, { borderColor: color, backgroundColor: `${color}20` }]}>
          {t(`diary.entryTypes.${entry_type}`, { defaultValue: entry_type })}
        </Text>
        <Text style={styles.note}>{formatWeekdayDate(entry_date)}</Text>
      </View>
      {title && (
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
      )}
      {count > 0 && <Text style={styles.note}>{t('diary.activityCount', { count })}</Text>}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    list: { gap: spacing.sm },
    row: {
      justifyContent: 'center',
      gap: spacing.xs,
      minHeight: 56,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    type: {
      ...typography.small,
      overflow: 'hidden',
      paddingHorizontal: 8,
      paddingVertical: 2,
      borderWidth: 1,
      borderRadius: borderRadius.full,
      color: colors.text,
    },
    title: { ...typography.body, color: colors.text },
    note: { ...typography.caption, color: colors.textSecondary },
    none: {
      ...typography.body,
      paddingVertical: spacing.xl,
      textAlign: 'center',
      color: colors.textSecondary,
    },
  }),
);
