import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { FlatList, StyleSheet, Text, View } from 'react-native';
import { CardStrip } from '@/ui/components/CardStrip';
import { Pressable } from '@/ui/components/Pressable';
import { openedInside } from '@/ui/openedInside';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { planWeekdays } from '../model/planWeekdays';
import { DayIndicator } from './DayIndicator';
import type { WeekData } from './weekData';

interface Props {
  weeks: readonly WeekData[];
  currentWeekNumber?: number;
  onWeekPress: (weekNumber: number) => void;
}

/** A plan's weeks side by side; it begins with the current one. */
export function WeekTimeline({ weeks, currentWeekNumber, onWeekPress }: Props) {
  const current = weeks.findIndex(({ weekNumber }) => weekNumber === currentWeekNumber);
  return (
    <FlatList
      // Over midnight the next week may begin.
      key={current}
      horizontal
      showsHorizontalScrollIndicator={false}
      data={weeks}
      keyExtractor={keyOf}
      getItemLayout={layoutOf}
      initialScrollIndex={Math.max(0, current)}
      contentContainerStyle={openedInside}
      initialNumToRender={6}
      windowSize={5}
      renderItem={({ item }) => (
        <WeekCard
          week={item}
          isCurrent={item.weekNumber === currentWeekNumber}
          onPress={onWeekPress}
        />
      )}
    />
  );
}

const CARD_WIDTH = 180;
const STEP = CARD_WIDTH + spacing.sm;

const keyOf = ({ weekNumber }: WeekData) => String(weekNumber);
const layoutOf = (_: unknown, index: number) => ({ length: STEP, offset: STEP * index, index });

/** Keeps the line's height, so that the days of all weeks stand in one row. */
const NO_BREAK_SPACE = '\u00a0';

interface CardProps {
  week: WeekData;
  isCurrent: boolean;
  onPress: (weekNumber: number) => void;
}

const WeekCard = memo(function WeekCard({ week, isCurrent, onPress }: CardProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { weekNumber, focus, intensity, dayStatuses } = week;
  const strips = {
    very_low: colors.success,
    low: '#4CAF50',
    medium: colors.warning,
    high: '#FF9800',
    very_high: colors.error,
  };
  return (
    <Pressable
      role="button"
      onPress={() => onPress(weekNumber)}
      style={({ pressed }) => [styles.card, isCurrent && styles.current, pressed && styles.pressed]}
    >
      <CardStrip color={(intensity && strips[intensity]) ?? colors.border} />
      <View style={styles.title}>
        <Text style={styles.week}>{t('trainingPlans.week')}</Text>
        <Text style={styles.number}>{weekNumber}</Text>
        {isCurrent && (
          <Text numberOfLines={1} style={styles.badge}>
            {t('trainingPlans.current')}
          </Text>
        )}
      </View>
      <Text numberOfLines={1} style={styles.focus}>
        {focus || NO_BREAK_SPACE}
      </Text>
      <View style={styles.days}>
        {dayStatuses.map((status, index) => (
          <View key={index} style={styles.day}>
            <Text style={styles.letter}>
              {t(`diary.weekdays.${planWeekdays[index]!}`).charAt(0)}
            </Text>
            <DayIndicator status={status} size={16} />
          </View>
        ))}
      </View>
    </Pressable>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: spacing.xs,
      width: CARD_WIDTH,
      marginRight: spacing.sm,
      padding: 14,
      overflow: 'hidden',
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    current: { padding: 12, borderWidth: 2, borderColor: colors.primary },
    pressed: { opacity: 0.7 },
    title: { flexDirection: 'row', alignItems: 'baseline', gap: spacing.xs },
    week: { ...typography.small, color: colors.textSecondary },
    number: { ...typography.h3, color: colors.text },
    badge: {
      flexShrink: 1,
      overflow: 'hidden',
      marginLeft: 'auto',
      paddingHorizontal: 6,
      paddingVertical: 2,
      borderRadius: borderRadius.sm,
      textTransform: 'uppercase',
      ...typography.badge,
      color: colors.textDark,
      backgroundColor: colors.primary,
    },
    focus: { ...typography.caption, color: colors.text },
    days: { flexDirection: 'row', justifyContent: 'space-between', marginTop: spacing.xs },
    day: { alignItems: 'center', gap: 4 },
    letter: { fontSize: 10, color: colors.textSecondary },
  }),
);
