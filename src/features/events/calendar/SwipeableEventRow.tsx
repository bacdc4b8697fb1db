import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import { formatMonth } from '@/shared/dateFormat';
import { parseDate } from '@/shared/days';
import { CardStrip } from '@/ui/components/CardStrip';
import { UnsavedMark } from '@/ui/components/UnsavedMark';
import { SwipeableCard } from '@/ui/swipe/SwipeableCard';
import { createDeleteAction, createEditAction, createRemoveAction } from '@/ui/swipe/swipeActions';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { Event } from '../model/event';
import { formatEventDateRange, isMultiDayEvent, lastDayOf } from '../model/eventDates';
import { getEventTypeColor, getEventTypeLabel } from '../model/eventTypes';
import { ShareBadge } from '../ShareBadge';
import { useEventAccess } from '../useEventAccess';
import { useTakesPart } from '../useTakesPart';

interface Props {
  event: Event;
  athleteCount: number;
  sessionCount: number;
  onPress: (event: Event) => void;
  /** Shows all that can be done. */
  onOffer: (event: Event) => void;
  onEdit: (event: Event) => void;
  onDelete: (event: Event) => void;
}

/** An event in the calendar's list. Takes the same functions for all rows. */
export const SwipeableEventRow = memo(function SwipeableEventRow(props: Props) {
  const { event, athleteCount, sessionCount } = props;
  const { name, location, event_type, event_date, end_date, is_dirty, is_derived } = event;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { canEdit } = useEventAccess(event);
  const counts = [
    t('teams.athleteCount', { count: athleteCount }),
    t('teamAnalytics.sessionCount', { count: sessionCount }),
  ];
  const edit = t('common.edit');
  const remove = t(event.is_shared ? 'common.remove' : 'common.delete');
  const removeAction = event.is_shared ? createRemoveAction : createDeleteAction;
  return (
    <SwipeableCard
      name={name}
      label={[
        name,
        getEventTypeLabel(event_type),
        location,
        formatEventDateRange(event_date, end_date),
        is_dirty && t('spoken.notSentYet'),
        ...counts,
      ]
        .filter(Boolean)
        .join(', ')}
      onPress={() => props.onPress(event)}
      onOffer={is_derived ? undefined : () => props.onOffer(event)}
      leftActions={
        canEdit
          ? [createEditAction(colors, edit, () => props.onEdit(event), `${edit} ${name}`)]
          : undefined
      }
      rightActions={
        is_derived
          ? undefined
          : [removeAction(colors, remove, () => props.onDelete(event), `${remove} ${name}`)]
      }
      style={styles.card}
    >
      <CardStrip color={getEventTypeColor(event_type, colors)} />
      <View style={styles.texts}>
        <View style={styles.nameLine}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <ShareBadge event={event} />
          {is_dirty && <UnsavedMark size={16} />}
        </View>
        <SharedBy event={event} />
        {location ? (
          <Text numberOfLines={1} style={styles.detail}>
            {location}
          </Text>
        ) : null}
        <Text numberOfLines={1} style={styles.detail}>
          {counts.join(' · ')}
        </Text>
      </View>
      <DateBadge event={event} />
    </SwipeableCard>
  );
});

/** Whose event it is, or through whom the user sees it. */
function SharedBy({ event }: { event: Event }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const athlete = useStore((state) =>
    event.is_derived
      ? state.athletes.find(({ id }) => event.derived_athlete_ids?.includes(id))
      : undefined,
  );
  const takesPart = useTakesPart();
  const text = event.is_derived
    ? // The badge says it of the user's own start.
      athlete &&
      !takesPart(event) &&
      t('events.viaSharedAthleteNamed', { name: athleteName(athlete) })
    : event.is_shared && event.owner_name && t('events.sharedBy', { name: event.owner_name });
  return text ? (
    <Text numberOfLines={1} style={[styles.detail, styles.sharedBy]}>
      {text}
    </Text>
  ) : null;
}

/** "12–14" over "MAR", "30–2" over "MAR–APR". */
function DateBadge({ event }: { event: Event }) {
  const styles = useStyles();
  const { event_date, end_date } = event;
  const last = lastDayOf(event);
  const isLong = isMultiDayEvent(event_date, end_date);
  const [first, ...more] = [event_date, ...(isLong ? [last] : [])];
  const isOneMonth = event_date.slice(0, 7) === last.slice(0, 7);
  const days = [first!, ...more].map((day) => parseDate(day).getDate());
  const months = [first!, ...(isOneMonth ? [] : more)].map(formatMonth);
  return (
    <View style={styles.date}>
      <Text numberOfLines={1} style={[styles.day, isLong && styles.days]}>
        {days.join('–')}
      </Text>
      <Text numberOfLines={1} style={styles.month}>
        {months.join('–')}
      </Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: { minHeight: 88, paddingLeft: spacing.md, overflow: 'hidden' },
    texts: { flex: 1, gap: 2 },
    nameLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8 },
    name: {
      flexShrink: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    detail: { fontSize: 13, color: colors.textSecondary },
    sharedBy: { fontStyle: 'italic' },
    date: {
      alignItems: 'center',
      justifyContent: 'center',
      alignSelf: 'stretch',
      minWidth: 56,
      // Below the dots.
      paddingTop: spacing.md,
      paddingLeft: 12,
      borderLeftWidth: 1,
      borderLeftColor: colors.surfaceLight,
    },
    day: { fontSize: 24, fontWeight: typography.weights.bold, color: colors.text },
    days: { fontSize: 17 },
    month: {
      fontSize: 12,
      fontWeight: typography.weights.semibold,
      textTransform: 'uppercase',
      color: colors.textSecondary,
    },
  }),
);
