import IconMoodSmile from '@tabler/icons-react-native/IconMoodSmile';
import { useMemo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, type ScrollViewInstance, StyleSheet, Text, View } from 'react-native';
import { formatWeekdayDay } from '@/shared/dateFormat';
import { parseDate } from '@/shared/days';
import { Pressable } from '@/ui/components/Pressable';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { DiaryEntry } from '../model/diaryEntry';
import { missingCheckInDays } from './missingCheckInDays';

interface Props {
  /** Of one athlete. */
  entries: readonly DiaryEntry[];
  /** How many are looked at, today included. */
  days?: number;
  onPick: (day: string) => void;
}

/** The latest days without a check-in; nothing when there are none. */
export function MissingCheckInsRow({ entries, days, onPick }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const today = useToday();
  const row = useRef<ScrollViewInstance>(null);
  const missing = useMemo(
    () => missingCheckInDays(entries, days, parseDate(today)),
    [entries, days, today],
  );
  if (missing.length === 0) return null;
  const title = t('diary.missingCheckIns');
  return (
    <View style={styles.row}>
      <View style={styles.line}>
        <IconMoodSmile size={16} color={colors.textSecondary} />
        <Text style={styles.title}>{title}</Text>
      </View>
      <ScrollView
        ref={row}
        horizontal
        // Today is the last one.
        onLayout={() => row.current?.scrollToEnd({ animated: false })}
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.line}
      >
        {missing.map((day) => {
          const isToday = day === today;
          const name = isToday ? t('common.today') : formatWeekdayDay(day);
          return (
            <Pressable
              key={day}
              role="button"
              aria-label={t('common.labelled', { label: title, value: name })}
              onPress={() => onPick(day)}
              style={[styles.chip, isToday && styles.chipToday]}
            >
              <Text style={[styles.day, isToday && styles.dayToday]}>{name}</Text>
            </Pressable>
          );
        })}
      </ScrollView>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { gap: spacing.sm },
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: { fontSize: 13, color: colors.textSecondary },
    chip: {
      justifyContent: 'center',
      minHeight: 44,
      paddingHorizontal: spacing.md,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surface,
    },
    chipToday: { borderColor: colors.textAccent },
    day: { ...typography.caption, color: colors.text },
    dayToday: { fontWeight: typography.weights.semibold, color: colors.textAccent },
  }),
);
