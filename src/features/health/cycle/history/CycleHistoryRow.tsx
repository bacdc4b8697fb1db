/*
 * Draws one cycle of the history with the day it started and, if known, the day its period ended.
 * An open cycle has a badge, while a finished one has its lengths instead. The same distinction
 * sets the colour of the icon and what a screen reader says.
 */
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatDateWithWeekday } from '@/shared/dateFormat';
import { TintedBadge } from '@/ui/components/TintedBadge';
import { EditIcon } from '@/ui/icons/actionIcons';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { FemaleCycle } from '../../model/femaleCycle';
import { HistoryRow } from '../../records/HistoryRow';

interface Props {
  cycle: FemaleCycle;
  /** The same function for all rows. */
  onPress: (cycle: FemaleCycle) => void;
}

/**
 * `memo` helps only as long as the list passes the same `onPress` each time. The arrow function
 * inside binds the cycle, so the list needs no handler for each row.
 */
export const CycleHistoryRow = memo(function CycleHistoryRow({ cycle, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { cycle_length: length, period_length: period } = cycle;
  // Judged by the end of the cycle, not by that of the period: a cycle whose period is over stays
  // open until the next one starts.
  const isOpen = !cycle.end_date;
  // A missing day becomes an empty array, which `flatMap` drops. Without a period end one day is
  // left, and no arrow is drawn after it.
  const days = [cycle.start_date, cycle.period_end_date].flatMap((day) =>
    day ? formatDateWithWeekday(day) : [],
  );
  // Null and 0 are left out, so a cycle without a valid length shows only that of its period, or
  // no line at all. Spaces within a text become non-breaking ones: "28 days" stays together, and
  // the line can break only around the bullet.
  const lengths = [
    length && length > 0 && t('cycle.cycleLengthDays', { count: length }),
    period && period > 0 && t('cycle.periodLengthDays', { count: period }),
  ]
    .filter((text) => !!text)
    // A line breaks between the two.
    .map((text) => String(text).replaceAll(' ', '\u00a0'));
  return (
    <HistoryRow
      spoken={[days.join(' → ') || '-', isOpen ? t('cycle.active') : lengths.join(', ')]}
      onPress={() => onPress(cycle)}
    >
      <CalendarIcon size={20} color={isOpen ? colors.textAccent : colors.textSecondary} />
      <View style={styles.texts}>
        <View style={styles.days}>
          {days.map((day, index) => (
            <Text key={index} style={styles.day}>
              {index < days.length - 1 ? `${day} →` : day}
            </Text>
          ))}
        </View>
        {isOpen ? (
          <View style={styles.badge}>
            <TintedBadge text={t('cycle.active')} color={colors.textAccent} />
          </View>
        ) : (
          lengths.length > 0 && <Text style={styles.lengths}>{lengths.join(' • ')}</Text>
        )}
      </View>
      <EditIcon size={16} color={colors.textSecondary} />
    </HistoryRow>
  );
});

/**
 * `minWidth: 0` lets the column become narrower than its text, so long days wrap instead of
 * pushing the edit icon out. The row direction of the badge keeps it as wide as its text instead
 * of stretching it.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    texts: { flex: 1, gap: 2, minWidth: 0 },
    // A long line breaks before the second day, not inside of it.
    days: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.xs },
    day: { ...typography.body, color: colors.text },
    lengths: { ...typography.caption, color: colors.textSecondary },
    badge: { flexDirection: 'row' },
  }),
);
