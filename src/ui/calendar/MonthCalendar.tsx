import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { formatMonthYear, getDayOfWeek } from '@/shared/dateFormat';
import { addMonths, monthGrid } from '@/shared/monthGrid';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { CalendarDayCell, type DayMark } from './CalendarDayCell';
import { PeriodSwitch } from './PeriodSwitch';

interface Props {
  /** By day; the same map for as long as nothing on it changes, so that the days can rest. */
  marks: ReadonlyMap<string, DayMark>;
  /** "YYYY-MM". */
  month: string;
  chosenDay: string | null;
  /** Another month, with today when the user asked for that. */
  onMonth: (month: string, day: string | null) => void;
  onDay: (day: string) => void;
  /** What the colours of the dots mean, and of the rings. */
  legend?: readonly { color: string; label: string; isRing?: boolean }[];
}

/** A month in the user's weeks, with dots for what lies on its days. */
export function MonthCalendar(props: Props) {
  const { marks, month, chosenDay, onMonth, onDay, legend } = props;
  // Its dates are in the user's language.
  useTranslation();
  const styles = useStyles();
  const today = useToday();
  const weekStart = useStore((state) => state.user?.week_start_day);
  const weeks = useMemo(() => monthGrid(month, weekStart), [month, weekStart]);
  return (
    <View style={styles.grid}>
      <PeriodSwitch
        period="month"
        title={formatMonthYear(`${month}-01`)}
        onMove={(count) => onMonth(addMonths(month, count), null)}
        onToday={() => onMonth(today.slice(0, 7), today)}
      />
      <View aria-hidden style={styles.week}>
        {weeks[1]!.map((day) => (
          <Text key={day} numberOfLines={1} style={styles.weekday}>
            {getDayOfWeek(day)}
          </Text>
        ))}
      </View>
      {weeks.map((week) => (
        <View key={week.find(Boolean)} style={styles.week}>
          {week.map((day, index) => (
            <CalendarDayCell
              key={day ?? index}
              day={day}
              mark={day ? marks.get(day) : undefined}
              isToday={day === today}
              isChosen={day === chosenDay}
              onPress={onDay}
            />
          ))}
        </View>
      ))}
      {legend && (
        <View style={styles.legend}>
          {legend.map(({ color, label, isRing }) => (
            <View key={label} style={styles.kind}>
              <View
                style={[
                  styles.dot,
                  isRing ? { borderWidth: 1.5, borderColor: color } : { backgroundColor: color },
                ]}
              />
              <Text style={styles.kindLabel}>{label}</Text>
            </View>
          ))}
        </View>
      )}
    </View>
  );
}

/** Seven cells of 60 points and what lies between them. */
const WIDEST = 7 * 64;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    grid: { alignSelf: 'center', width: '100%', maxWidth: WIDEST, flexShrink: 0 },
    week: { flexDirection: 'row' },
    weekday: {
      flex: 1,
      paddingVertical: spacing.xs,
      textAlign: 'center',
      ...typography.small,
      color: colors.textSecondary,
    },
    legend: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      justifyContent: 'center',
      columnGap: spacing.md,
      rowGap: spacing.xs,
      marginTop: spacing.md,
    },
    kind: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    dot: { width: 8, height: 8, borderRadius: borderRadius.full },
    kindLabel: { ...typography.small, color: colors.textSecondary },
  }),
);
