import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import { getEventTypeInitials } from '@/features/events/model/eventTypes';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { entryOf } from '../recordingRights';
import { useBookState, useIsOffList, useIsReadOnly } from '../useRecorder';
import { AthleteBadge } from './AthleteBadge';
import { controlSizes, type RecorderLayout } from './controlSizes';
import { EventBadge } from './EventBadge';

interface Props {
  layout: RecorderLayout;
  onPress: () => void;
}

const bibSize = (layout: RecorderLayout) =>
  layout === 'tablet' ? { size: 32, text: 16 } : { size: 28, text: 12 };

/** Whom the recorder records; opens the picker. */
export function AthleteSelector({ layout, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isOffList = useIsOffList();
  const isLocked = useIsReadOnly() && !isOffList;
  const athleteId = useBookState((state) => state.athleteId);
  const eventId = useBookState((state) => state.eventId);
  const athlete = useStore((records) => rowsBy(records.athletes, 'id', athleteId)[0]);
  const bib = useStore((records) => entryOf(records, athleteId, eventId)?.bib_number);
  const isChip = layout === 'phoneLandscape';
  const isStacked = layout === 'phone' && Boolean(bib);
  const hasBib = Boolean(bib) && !isChip;
  const { size, text } = hasBib ? bibSize(layout) : controlSizes[layout].avatar;
  return (
    <Selector
      layout={layout}
      label={athlete ? athleteName(athlete) : t('shooting.selectAthlete')}
      disabled={isLocked}
      hasArrow={!isChip && !(layout === 'phone' && isLocked)}
      onPress={onPress}
    >
      {athlete && (
        <AthleteBadge athlete={athlete} bib={isChip ? null : bib} size={size} textSize={text} />
      )}
      {isChip ? (
        !athlete && <Text style={styles.name}>?</Text>
      ) : isStacked && athlete ? (
        <View style={styles.names}>
          <Text numberOfLines={1} style={styles.firstName}>
            {athlete.firstname}
          </Text>
          <Text numberOfLines={1} style={styles.lastName}>
            {athlete.lastname}
          </Text>
        </View>
      ) : (
        <Text numberOfLines={1} style={[styles.name, styles.names]}>
          {athlete ? athleteName(athlete) : t('shooting.selectAthlete')}
        </Text>
      )}
    </Selector>
  );
}

/** Within which event; opens the picker. */
export function EventSelector({ layout, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isReadOnly = useIsReadOnly();
  const eventId = useBookState((state) => state.eventId);
  const event = useStore((records) => rowsBy(records.events, 'id', eventId)[0]);
  const isChip = layout === 'phoneLandscape';
  const hasBadge = isChip || layout === 'phone';
  const placeholder = t(layout === 'tabletLandscape' ? 'events.event' : 'events.selectEvent');
  return (
    <Selector
      layout={layout}
      label={event?.name ?? t('events.selectEvent')}
      disabled={isReadOnly && layout === 'phone'}
      hasArrow={!isChip && !(layout === 'phone' && isReadOnly)}
      onPress={onPress}
    >
      {event && hasBadge && (
        <EventBadge
          type={event.event_type}
          letters={getEventTypeInitials(event.event_type).charAt(0)}
          size={28}
          textSize={12}
        />
      )}
      {isChip ? (
        !event && <Text style={styles.name}>E</Text>
      ) : (
        <Text numberOfLines={1} style={[styles.name, styles.names, !event && styles.placeholder]}>
          {event?.name ?? placeholder}
        </Text>
      )}
    </Selector>
  );
}

interface SelectorProps extends Props {
  label: string;
  disabled: boolean;
  hasArrow: boolean;
  children: ReactNode;
}

function Selector({ layout, label, disabled, hasArrow, onPress, children }: SelectorProps) {
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      style={[
        styles.selector,
        layout === 'phoneLandscape' && styles.chip,
        layout === 'tabletLandscape' && styles.compact,
        disabled && styles.disabled,
      ]}
    >
      {children}
      {hasArrow && <Text style={styles.arrow}>▼</Text>}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    selector: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      minHeight: 44,
      paddingHorizontal: 8,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    chip: {
      flexGrow: 0,
      flexShrink: 0,
      flexBasis: 'auto',
      justifyContent: 'center',
      width: '50%',
      paddingHorizontal: 0,
    },
    compact: { flexGrow: 0, flexShrink: 1, flexBasis: 'auto', maxWidth: 240 },
    disabled: { opacity: 0.6, backgroundColor: colors.surfaceLight },
    names: { flexShrink: 1, flexGrow: 1 },
    name: { fontSize: 13, fontWeight: typography.weights.medium, color: colors.text },
    placeholder: { color: colors.textSecondary },
    firstName: { fontSize: 12, fontWeight: typography.weights.semibold, color: colors.text },
    lastName: { fontSize: 11, color: colors.textSecondary },
    arrow: { fontSize: 10, color: colors.textSecondary },
  }),
);
