import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { formatLongDay } from '@/app/shared/dateFormat';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { Event } from '../model/event';
import { formatEventDateRange, isMultiDayEvent } from '../model/eventDates';
import { getEventTypeColor, getEventTypeLabel } from '../model/eventTypes';

interface Props {
  day: string;
  events: readonly Event[];
  onOpen: (event: Event) => void;
  onAdd: () => void;
}

/** What stands on a day of the calendar. */
export function DayEvents({ day, events, onOpen, onAdd }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <Card isWide>
      <View style={styles.header}>
        <Text role="heading" aria-level={2} style={styles.title}>
          {formatLongDay(day)}
        </Text>
        {events.length > 0 && (
          <Pressable
            role="button"
            aria-label={t('events.addEvent')}
            onPress={onAdd}
            style={styles.add}
          >
            <PlusIcon size={20} color={colors.textDark} />
          </Pressable>
        )}
      </View>
      {events.length === 0 && (
        <>
          <Text style={styles.detail}>{t('events.noEventsOnDate')}</Text>
          <ActionButton label={t('events.addEvent')} onPress={onAdd} />
        </>
      )}
      {events.map((event) => (
        <DayEvent key={event.id} event={event} onPress={() => onOpen(event)} />
      ))}
    </Card>
  );
}

function DayEvent({ event, onPress }: { event: Event; onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { name, location, event_type, event_date, end_date, is_derived } = event;
  const kind = [
    getEventTypeLabel(event_type),
    isMultiDayEvent(event_date, end_date) && formatEventDateRange(event_date, end_date),
  ];
  return (
    <Pressable role="button" aria-label={name} onPress={onPress} style={styles.event}>
      <View style={[styles.strip, { backgroundColor: getEventTypeColor(event_type, colors) }]} />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.kind}>
          {kind.filter(Boolean).join(' · ')}
        </Text>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        {[is_derived && t('events.viaSharedAthlete'), location].map(
          (detail) =>
            detail && (
              <Text key={detail} numberOfLines={1} style={styles.detail}>
                {detail}
              </Text>
            ),
        )}
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 44 },
    title: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    add: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
    },
    event: { flexDirection: 'row', gap: 12, minHeight: 48 },
    strip: { width: 4, borderRadius: borderRadius.full },
    texts: { flex: 1, justifyContent: 'center', gap: 2 },
    kind: { ...typography.label, textTransform: 'uppercase', color: colors.textSecondary },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
  }),
);
