/*
 * Draws one temperature of the history: the value, an arrow for the change since the older
 * reading, the day, the time if there is one, and the source. Pressing the row hands the reading
 * back to the list. The arrow is worked out while rendering from the two readings and isn't
 * stored.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { formatDateWithWeekday, formatTimeOfDay } from '@/shared/dateFormat';
import { EditIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { HealthSourceBadge } from '../../components/HealthSourceBadge';
import type { BbtReading } from '../../model/femaleCycle';
import { HistoryRow } from '../../records/HistoryRow';
import { writeTemperature } from '../model/writeTemperature';

interface Props {
  reading: BbtReading;
  /** The next older one. */
  older?: BbtReading;
  /** The same function for all rows. */
  onPress: (reading: BbtReading) => void;
}

/**
 * `memo` skips rows whose props are the same objects as before, so an inline function for
 * `onPress` would render all rows again.
 */
export const BbtHistoryRow = memo(function BbtHistoryRow({ reading, older, onPress }: Props) {
  const styles = useStyles();
  const colors = useColors();
  const temperature = writeTemperature(reading.temperature);
  const day = formatDateWithWeekday(reading.date);
  // The time is optional in a row: where this is empty, the ternary below renders nothing in its
  // place.
  const time = formatTimeOfDay(reading.measurement_time);
  return (
    <HistoryRow spoken={[temperature, day, time]} onPress={() => onPress(reading)}>
      <View style={styles.reading}>
        <View style={styles.value}>
          <Text style={styles.temperature}>{temperature}</Text>
          {older && <Trend change={reading.temperature - older.temperature} />}
        </View>
        <View style={styles.texts}>
          <Text style={styles.day}>{day}</Text>
          {time ? <Text style={styles.time}>{time}</Text> : null}
        </View>
      </View>
      <HealthSourceBadge iconOnly source={reading.source} />
      <EditIcon size={16} color={colors.textSecondary} />
    </HistoryRow>
  );
});

/** In degrees Celsius; what is less is no trend. */
const WORTH_AN_ARROW = 0.1;

/**
 * The change is the newer value minus the older one. From 36.5 to 36.9 the arrow points up, from
 * 36.9 to 36.5 down, and from 36.5 to 36.55 it stays level. The sign is hidden from screen
 * readers, and the row's spoken text doesn't mention the trend.
 */
function Trend({ change }: { change: number }) {
  const colors = useColors();
  const [sign, color] =
    change > WORTH_AN_ARROW
      ? ['↑', colors.textError]
      : change < -WORTH_AN_ARROW
        ? ['↓', colors.textInfo]
        : ['→', colors.textSecondary];
  return (
    <Text aria-hidden style={[typography.body, { color }]}>
      {sign}
    </Text>
  );
}

/**
 * The minimum width of the value lets the days of different rows begin at the same place, whether
 * or not there is an arrow. The texts can grow and shrink, and wrap below the value when there is
 * too little room.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // Large letters take two lines.
    reading: {
      flex: 1,
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: spacing.md,
    },
    value: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs, minWidth: 92 },
    temperature: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    texts: { flexGrow: 1, flexShrink: 1, flexBasis: 110, gap: 2 },
    day: { ...typography.caption, color: colors.text },
    time: { ...typography.small, color: colors.textSecondary },
  }),
);
