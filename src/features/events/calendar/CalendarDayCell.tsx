import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { formatLongDay } from '@/app/shared/dateFormat';
import { parseDate } from '@/app/shared/days';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import type { Event } from '../model/event';
import { getEventTypeColor } from '../model/eventTypes';

interface Props {
  /** Null before the first and after the last day of the month. */
  day: string | null;
  events?: readonly Event[];
  isToday: boolean;
  isChosen: boolean;
  onPress: (day: string) => void;
}

const MOST_DOTS = 3;

export const CalendarDayCell = memo(function CalendarDayCell(props: Props) {
  const { day, events = [], isToday, isChosen, onPress } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  // The accent itself can't be seen on a light cell.
  const visibleColors = { ...colors, primary: colors.textAccent };
  if (!day) return <View style={styles.cell} />;
  const types = [...new Set(events.map((event) => event.event_type))].slice(0, MOST_DOTS);
  return (
    <Pressable
      role="button"
      aria-pressed={isChosen}
      aria-label={[
        formatLongDay(day),
        isToday && t('dates.today'),
        events.length > 0 && t('athletes.eventCount', { count: events.length }),
      ]
        .filter(Boolean)
        .join(', ')}
      onPress={() => onPress(day)}
      style={[styles.cell, styles.day, isToday && styles.today, isChosen && styles.chosen]}
    >
      <Text style={[styles.number, isToday && styles.todayNumber, isChosen && styles.chosenNumber]}>
        {parseDate(day).getDate()}
      </Text>
      <View style={styles.dots}>
        {types.map((type) => (
          <View
            key={type}
            style={[
              styles.dot,
              { backgroundColor: getEventTypeColor(type, visibleColors) },
              isChosen && styles.chosenDot,
            ]}
          />
        ))}
      </View>
    </Pressable>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // Seven of them share the width that there really is.
    cell: {
      flex: 1,
      aspectRatio: 1,
      margin: 2,
      borderWidth: 2,
      borderRadius: borderRadius.md,
      borderColor: 'transparent',
    },
    day: {
      alignItems: 'center',
      justifyContent: 'center',
      gap: 4,
      borderColor: colors.surface,
      backgroundColor: colors.surface,
    },
    today: { borderColor: colors.primary },
    chosen: { backgroundColor: colors.primary },
    number: { ...typography.caption, color: colors.text },
    todayNumber: { fontWeight: typography.weights.bold, color: colors.textAccent },
    chosenNumber: { fontWeight: typography.weights.bold, color: colors.textDark },
    dots: { flexDirection: 'row', gap: 3, height: 6 },
    dot: { width: 6, height: 6, borderRadius: borderRadius.full },
    // The primary colour's dot can't be seen on itself.
    chosenDot: { outlineWidth: 1, outlineStyle: 'solid', outlineColor: colors.textDark },
  }),
);
