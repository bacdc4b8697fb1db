import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatMonthYear, getDayOfWeek } from '@/app/shared/dateFormat';
import type { ScreenRoutes } from '@/app/shared/routes';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { useToday } from '@/ui/hooks/useToday';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { EVENT_TYPES, type Event } from '../model/event';
import { eventsByDay } from '../model/eventsByDay';
import { getEventTypeColor, getEventTypeLabel } from '../model/eventTypes';
import { addMonths, monthGrid } from '../model/monthGrid';
import { CalendarDayCell } from './CalendarDayCell';
import { DayEvents } from './DayEvents';
import { MonthSwitch } from './MonthSwitch';

interface Props {
  /** Those that the user wants to see. */
  events: readonly Event[];
  onAdd: (day: string) => void;
}

/** A month with a dot for each kind of event on a day, and the events of the chosen day. */
export function EventCalendarView({ events, onAdd }: Props) {
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { isTablet, isLandscape } = useResponsive();
  const today = useToday();
  const [month, setMonth] = useState(today.slice(0, 7));
  const [chosenDay, setChosenDay] = useState<string | null>(null);
  const byDay = useMemo(() => eventsByDay(events), [events]);
  const weeks = useMemo(() => monthGrid(month), [month]);
  const show = (next: string, day: string | null) => {
    setMonth(next);
    setChosenDay(day);
  };
  return (
    <RefreshableScrollView>
      <View style={isTablet && isLandscape ? styles.beside : styles.column}>
        <View style={styles.grid}>
          <MonthSwitch
            title={formatMonthYear(`${month}-01`)}
            onMove={(count) => show(addMonths(month, count), null)}
            onToday={() => show(today.slice(0, 7), today)}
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
                  events={day ? byDay.get(day) : undefined}
                  isToday={day === today}
                  isChosen={day === chosenDay}
                  onPress={setChosenDay}
                />
              ))}
            </View>
          ))}
          <Legend />
        </View>
        {chosenDay && (
          <View style={isTablet && isLandscape && styles.fill}>
            <DayEvents
              day={chosenDay}
              events={byDay.get(chosenDay) ?? []}
              onOpen={({ id }) => navigation.navigate('EventDetail', { eventId: id })}
              onAdd={() => onAdd(chosenDay)}
            />
          </View>
        )}
      </View>
    </RefreshableScrollView>
  );
}

function Legend() {
  useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const visibleColors = { ...colors, primary: colors.textAccent };
  return (
    <View style={styles.legend}>
      {EVENT_TYPES.map((type) => (
        <View key={type} style={styles.kind}>
          <View
            style={[
              styles.dot,
              {
                backgroundColor:
                  type === 'other' ? colors.textSecondary : getEventTypeColor(type, visibleColors),
              },
            ]}
          />
          <Text style={styles.kindLabel}>{getEventTypeLabel(type)}</Text>
        </View>
      ))}
    </View>
  );
}

/** Seven cells of 60 points and what lies between them. */
const WIDEST = 7 * 64;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.lg },
    beside: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.lg },
    fill: { flex: 1 },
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
