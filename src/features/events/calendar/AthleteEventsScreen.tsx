import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteNotFound } from '@/features/athletes/components/AthleteNotFound';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { ScreenRoutes } from '@/shared/routes';
import { CardStrip } from '@/ui/components/CardStrip';
import { EmptyState } from '@/ui/components/EmptyState';
import { Pressable } from '@/ui/components/Pressable';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useToday } from '@/ui/hooks/useToday';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { eventsForAthlete } from '../eventsForAthlete';
import type { Event } from '../model/event';
import {
  formatEventDateRange,
  formatEventDateRangeWithYear,
  isPastEvent,
} from '../model/eventDates';
import { getEventTypeColor, getEventTypeLabel } from '../model/eventTypes';
import { useDerivedText } from '../useTakesPart';

/** The events that one athlete takes part in, the newest first. */
export function AthleteEventsScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { athleteId } = useRoute<RouteProp<ScreenRoutes, 'AthleteEvents'>>().params;
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const events = useStore((state) => state.events);
  const entries = useStore((state) => state.eventAthletes);
  const today = useToday();
  const own = useMemo(
    () => eventsForAthlete(events, entries, athleteId),
    [events, entries, athleteId],
  );
  if (!athlete) return <AthleteNotFound />;
  return (
    <ScreenFrame
      title={athleteName(athlete)}
      subtitle={t('athletes.events')}
      onBack={navigation.goBack}
    >
      <RefreshableList
        data={own}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <EventCard
            event={item}
            today={today}
            onPress={() => navigation.navigate('EventDetail', { eventId: item.id })}
          />
        )}
        ListEmptyComponent={
          <EmptyState
            icon={<CalendarIcon size={48} color={colors.textSecondary} />}
            title={t('athletes.noEvents')}
          />
        }
      />
    </ScreenFrame>
  );
}

interface CardProps {
  event: Event;
  today: string;
  onPress: () => void;
}

function EventCard({ event, today, onPress }: CardProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const derivedText = useDerivedText();
  const { name, location, event_type, event_date, end_date, is_derived } = event;
  // The list goes back over all seasons.
  const isThisYear = event_date.slice(0, 4) === today.slice(0, 4);
  const formatDays = isThisYear ? formatEventDateRange : formatEventDateRangeWithYear;
  const strip = event_type === 'training' ? colors.success : getEventTypeColor(event_type, colors);
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.card, pressed && styles.pressed]}
    >
      <CardStrip color={strip} />
      <View style={styles.nameLine}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        {is_derived && <QuietBadge text={derivedText(event)} />}
        {isPastEvent(event, today) && <QuietBadge text={t('events.past')} />}
      </View>
      <View style={styles.line}>
        <CalendarIcon size={14} color={colors.textSecondary} />
        <Text numberOfLines={1} style={styles.detail}>
          {[formatDays(event_date, end_date), location].filter(Boolean).join(' • ')}
        </Text>
      </View>
      {event_type && (
        <Text style={[styles.detail, styles.type]}>{getEventTypeLabel(event_type)}</Text>
      )}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      justifyContent: 'center',
      gap: 4,
      minHeight: 80,
      overflow: 'hidden',
      marginBottom: spacing.sm,
      padding: 12,
      paddingLeft: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    pressed: { opacity: 0.7 },
    nameLine: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    name: {
      flexShrink: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    detail: { flexShrink: 1, fontSize: 13, color: colors.textSecondary },
    type: { fontStyle: 'italic' },
  }),
);
