import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatLongDay } from '@/shared/dateFormat';
import { parseDate } from '@/shared/days';
import { Pressable } from '@/ui/components/Pressable';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';

/** What a calendar shows of a day. */
export interface DayMark {
  /** Of the dots, of which three fit. */
  colors: readonly string[];
  /** Of a ring before the dots, for what is still to come. */
  ring?: string;
  /** In place of the dots. */
  count?: number;
  /** Spoken after the date. */
  about: string;
}

interface Props {
  /** Null before the first and after the last day of the month. */
  day: string | null;
  mark?: DayMark;
  isToday: boolean;
  isChosen: boolean;
  onPress: (day: string) => void;
}

const MOST_DOTS = 3;
/** A phone's seven cells have no room for larger letters. */
const MOST_SCALE = 1.2;

export const CalendarDayCell = memo(function CalendarDayCell(props: Props) {
  const { day, mark, isToday, isChosen, onPress } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  if (!day) return <View style={styles.cell} />;
  return (
    <Pressable
      {...spokenChoice(isChosen)}
      aria-label={[formatLongDay(day), isToday && t('dates.today'), mark?.about]
        .filter(Boolean)
        .join(', ')}
      onPress={() => onPress(day)}
      style={[styles.cell, styles.day, isToday && styles.today, isChosen && styles.chosen]}
    >
      <Text
        maxFontSizeMultiplier={MOST_SCALE}
        style={[styles.number, isToday && styles.todayNumber, isChosen && styles.chosenNumber]}
      >
        {parseDate(day).getDate()}
      </Text>
      {mark?.count !== undefined ? (
        <Text
          maxFontSizeMultiplier={MOST_SCALE}
          style={[styles.count, isChosen && styles.chosenNumber]}
        >
          {mark.count}
        </Text>
      ) : (
        <View style={styles.dots}>
          {mark?.ring && <View style={[styles.dot, styles.ring, { borderColor: mark.ring }]} />}
          {mark?.colors.slice(0, MOST_DOTS).map((color, index) => (
            <View
              // By place: several kinds share a colour.
              key={index}
              style={[styles.dot, { backgroundColor: color }, isChosen && styles.chosenDot]}
            />
          ))}
        </View>
      )}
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
    count: {
      // As high as the dots take room for: the number above keeps its place.
      height: 14,
      marginVertical: -4,
      ...typography.small,
      lineHeight: 14,
      fontWeight: typography.weights.bold,
      color: colors.textAccent,
    },
    dots: { flexDirection: 'row', gap: 3, height: 6 },
    dot: { width: 6, height: 6, borderRadius: borderRadius.full },
    ring: { borderWidth: 1.5 },
    // The primary colour's dot can't be seen on itself.
    chosenDot: { outlineWidth: 1, outlineStyle: 'solid', outlineColor: colors.textDark },
  }),
);
