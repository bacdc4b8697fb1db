import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { accuracyText } from '@/features/shooting/accuracyText';
import { formatDate, formatRelativeDate } from '@/shared/dateFormat';
import { Card } from '@/ui/components/Card';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, spacing, typography } from '@/ui/theme/tokens';
import type { Event } from '../model/event';
import { formatEventDateRangeWithYear } from '../model/eventDates';
import { getEventTypeColor, getEventTypeLabel } from '../model/eventTypes';
import { ShareBadge } from '../ShareBadge';
import { useTakesPart } from '../useTakesPart';
import type { RosterRow } from './eventRoster';
import { PlainFigures } from './PlainFigures';
import type { EventFigures } from './shootingFigures';

interface Props {
  event: Event;
  roster: readonly RosterRow[];
  figures: EventFigures;
}

/** What the event is, and how far it has come. */
export function EventCard({ event, roster, figures }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const takesPart = useTakesPart();
  const ground = getEventTypeColor(event.event_type, colors);
  const finished = roster.filter(({ entry }) => entry?.is_finished).length;
  const cells = [
    [t('home.athletes', { count: roster.length }), roster.length],
    [t('shooting.shootings', { count: figures.sessions }), figures.sessions],
    [t('events.accuracy'), accuracyText(figures)],
    [t('events.finished'), `${finished}/${roster.length}`],
  ] as const;
  const when = formatRelativeDate(event.event_date);
  return (
    <Card>
      <View style={styles.badges}>
        <Text
          style={[styles.type, { backgroundColor: ground, color: getContrastTextColor(ground) }]}
        >
          {getEventTypeLabel(event.event_type)}
        </Text>
        <ShareBadge event={event} />
        {/* Of a day far away it is the date, which stands below. */}
        {when !== formatDate(event.event_date) && <Text style={styles.when}>{when}</Text>}
      </View>
      <View>
        <Text style={styles.text}>
          {formatEventDateRangeWithYear(event.event_date, event.end_date)}
        </Text>
        {event.location ? <Text style={styles.text}>{event.location}</Text> : null}
        {event.is_derived ? (
          <Text style={styles.quiet}>
            {t(takesPart(event) ? 'events.takingPartHint' : 'events.viaSharedAthleteHint')}
          </Text>
        ) : (
          event.is_shared &&
          event.owner_name && (
            <Text style={styles.quiet}>{t('events.sharedBy', { name: event.owner_name })}</Text>
          )
        )}
      </View>
      {event.notes ? <Text style={styles.notes}>{event.notes}</Text> : null}
      <PlainFigures figures={cells} />
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badges: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
    type: {
      overflow: 'hidden',
      paddingHorizontal: 10,
      paddingVertical: 4,
      borderRadius: borderRadius.full,
      ...typography.caption,
      fontWeight: typography.weights.semibold,
    },
    when: { marginLeft: 'auto', ...typography.caption, color: colors.textSecondary },
    text: { ...typography.body, color: colors.text },
    quiet: { ...typography.caption, color: colors.textSecondary },
    notes: { ...typography.caption, fontStyle: 'italic', color: colors.textSecondary },
  }),
);
