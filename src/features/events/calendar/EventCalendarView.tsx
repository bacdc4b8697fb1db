import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { toDateString } from '@/shared/days';
import type { ScreenRoutes } from '@/shared/routes';
import { MonthCalendar } from '@/ui/calendar/MonthCalendar';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { EVENT_TYPES, type Event, type EventType } from '../model/event';
import { eventsByDay } from '../model/eventsByDay';
import { getEventTypeColor, getEventTypeLabel } from '../model/eventTypes';
import { DayEvents } from './DayEvents';

interface Props {
  /** Those that the user wants to see. */
  events: readonly Event[];
  onAdd: (day: string) => void;
}

/** A month with a dot for each kind of event on a day, and the events of the chosen day. */
export function EventCalendarView({ events, onAdd }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { isTablet, isLandscape } = useResponsive();
  const [month, setMonth] = useState(() => toDateString(new Date()).slice(0, 7));
  const [chosenDay, setChosenDay] = useState<string | null>(null);
  const byDay = useMemo(() => eventsByDay(events), [events]);
  const marks = useMemo(
    () =>
      new Map(
        [...byDay].map(([day, ofDay]) => [
          day,
          {
            colors: [...new Set(ofDay.map(({ event_type }) => dotColor(event_type, colors)))],
            about: t('athletes.eventCount', { count: ofDay.length }),
          },
        ]),
      ),
    [byDay, colors, t],
  );
  return (
    <RefreshableScrollView>
      <View style={isTablet && isLandscape ? styles.beside : styles.column}>
        <MonthCalendar
          marks={marks}
          month={month}
          chosenDay={chosenDay}
          onMonth={(next, day) => {
            setMonth(next);
            setChosenDay(day);
          }}
          onDay={setChosenDay}
          legend={EVENT_TYPES.map((type) => ({
            label: getEventTypeLabel(type),
            color: dotColor(type, colors),
          }))}
        />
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

/** On a day as in the legend. The accent itself can't be seen on a light cell. */
const dotColor = (type: EventType, colors: ReturnType<typeof useColors>) =>
  type === 'other'
    ? colors.textSecondary
    : getEventTypeColor(type, { ...colors, primary: colors.textAccent });

const styles = StyleSheet.create({
  column: { gap: spacing.lg },
  beside: { flexDirection: 'row', alignItems: 'flex-start', gap: spacing.lg },
  fill: { flex: 1 },
});
