import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatMonthYear } from '@/shared/dateFormat';
import type { ScreenRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { useToday } from '@/ui/hooks/useToday';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import type { Event } from '../model/event';
import { type EventMonthGroup, groupEventsForCalendar } from '../model/groupEventsForCalendar';
import { EventRow } from './EventRow';
import { eventRowActions } from './eventRowActions';

interface Props {
  /** Those that the user wants to see. */
  events: readonly Event[];
  refreshing: boolean;
  onRefresh: () => void;
}

/** The events month by month: what is to come, then what is over. */
export function EventList({ events, ...refresh }: Props) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { isTablet } = useResponsive();
  const today = useToday();
  const columns = isTablet ? 2 : 1;
  const lines = useMemo(
    () => groupEventsForCalendar(events, today).flatMap((group) => linesOf(group, columns)),
    [events, today, columns],
  );
  const actions = useMemo(() => eventRowActions(navigation), [navigation]);
  return (
    <RefreshableList
      {...refresh}
      data={lines}
      keyExtractor={({ key }) => key}
      renderItem={({ item }) =>
        'group' in item ? (
          <MonthHeader group={item.group} />
        ) : (
          <View style={styles.line}>
            {item.events.map((event) => (
              <View key={event?.id ?? ''} style={styles.cell}>
                {event && <EventRow event={event} actions={actions} />}
              </View>
            ))}
          </View>
        )
      }
      rowsInFrame={2}
      ListEmptyComponent={<EmptyState title={t('events.noEventsAvailable')} />}
    />
  );
}

/** A month's header, or the events that stand side by side. */
type Line = { key: string } & ({ group: EventMonthGroup } | { events: (Event | null)[] });

function linesOf(group: EventMonthGroup, columns: number): Line[] {
  const { month, isPast, data } = group;
  const lines: Line[] = [{ key: `${month}-${isPast ? 'past' : 'upcoming'}`, group }];
  for (let first = 0; first < data.length; first += columns) {
    const events = Array.from({ length: columns }, (_, index) => data[first + index] ?? null);
    lines.push({ key: data[first]!.id, events });
  }
  return lines;
}

function MonthHeader({ group: { month, isPast, isFirstPast } }: { group: EventMonthGroup }) {
  const { t } = useTranslation();
  const styles = useHeaderStyles();
  return (
    <>
      {isFirstPast && (
        <Text role="heading" aria-level={2} style={styles.past}>
          {t('events.pastEvents')}
        </Text>
      )}
      <View style={styles.month}>
        <View style={styles.divider} />
        <Text role="heading" aria-level={isPast ? 3 : 2} style={styles.title}>
          {formatMonthYear(`${month}-01`)}
        </Text>
        <View style={styles.divider} />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: spacing.md },
  cell: { flex: 1 },
});

const useHeaderStyles = makeStyles((colors) =>
  StyleSheet.create({
    past: {
      ...typography.h3,
      marginTop: spacing.lg,
      textTransform: 'uppercase',
      color: colors.textSecondary,
    },
    month: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      paddingVertical: spacing.md,
    },
    divider: { flex: 1, height: 1, backgroundColor: colors.surfaceLight },
    title: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      textTransform: 'uppercase',
      color: colors.textSecondary,
    },
  }),
);
