/*
 * Shows the figures of one picked point for one of the two periods, with distance and duration on
 * top, then the other values, the sessions and the chosen zones. The colours come from the same
 * sources as the chart, so a figure can be matched to its line. PeriodComparison renders it twice
 * with the same index, and without a point the card keeps its place with a dash for the days.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { paceOf } from '@/features/trainingload/model/effort';
import { ZONE_COLORS, type Zone } from '@/features/trainingload/model/heartRateZones';
import type { StatsPoint } from '@/features/trainingload/model/statsChartSeries';
import { formatStatsPace, formatTotalDuration } from '@/shared/durations';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { CardStrip } from '@/ui/components/CardStrip';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { formatStatsDistance } from '../figures';
import type { ZoneMetric } from './ComparisonPicture';
import { pointDays } from './pointDays';
import { statsSeries } from './statsSeries';

interface Props {
  title: string;
  /** Missing where the period has fewer points. */
  point: StatsPoint | undefined;
  /**
   * Mutes the strip, the background and most of the text, so that the two cards can be told apart.
   */
  isPrevious?: boolean;
  zones: readonly Zone[];
  zoneMetric: ZoneMetric;
  /**
   * PeriodComparison clears the picked point here, so a tap on either card closes both.
   */
  onPress: () => void;
}

/** All that is known of one point of the comparison. */
export function PointCard({ title, point, isPrevious, zones, zoneMetric, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  // A missing point counts as no sessions, just as its distance falls back to 0 below.
  const count = point?.sessions ?? 0;
  // For the current period this is false or undefined, which React Native skips in a list of
  // styles. It has to stand last in those lists to override the colour set before it.
  const textStyle = isPrevious && styles.previousText;
  // Each optional figure is either a text or false, and false leaves no entry. Load and elevation
  // gain disappear at 0, but the others only at null: a temperature of 0 still gives a text and is
  // shown. A zone is listed when it has time or distance, whichever measure is chosen, so a zone
  // with time alone also appears under distance.
  return (
    <Pressable role="button" onPress={onPress} style={[styles.card, isPrevious && styles.previous]}>
      <CardStrip color={isPrevious ? colors.textSecondary : colors.textAccent} />
      <Text style={[styles.title, textStyle]}>{title}</Text>
      <Text style={styles.days}>{point ? pointDays(point) : '-'}</Text>
      <View style={styles.values}>
        <Value
          color={statsSeries.distance.color}
          text={`${formatStatsDistance(point?.distance ?? 0)} km`}
          style={[styles.main, textStyle]}
        />
        <Value
          color={statsSeries.duration.color}
          text={formatTotalDuration(point?.duration)}
          style={[styles.main, textStyle]}
        />
      </View>
      {point && (
        <View style={styles.values}>
          {(
            [
              [
                'load',
                point.load > 0 && `${formatNumber(rounded(point.load))} ${t('diary.stats.load')}`,
              ],
              ['mood', withTenth(point.mood, ' 😊')],
              ['energy', withTenth(point.energy, ' ⚡')],
              [
                'elevationGain',
                point.elevationGain > 0 && `${formatNumber(rounded(point.elevationGain))} m`,
              ],
              ['temperature', withTenth(point.temperature, ' °C')],
              ['humidity', point.humidity !== null && formatPercent(rounded(point.humidity))],
            ] as const
          ).map(([key, text]) =>
            text ? (
              <Value
                key={key}
                color={statsSeries[key].color}
                text={text}
                style={[styles.text, textStyle]}
              />
            ) : null,
          )}
        </View>
      )}
      <Text style={[styles.text, textStyle]}>
        {`${count} ${t('diary.stats.sessionsCount', { count })}`}
      </Text>
      {point && (
        <View style={styles.values}>
          {zones
            .filter((zone) => point.zones[zone].duration > 0 || point.zones[zone].distance > 0)
            .map((zone) => (
              <Value
                key={zone}
                color={ZONE_COLORS[zone]}
                text={`Z${zone} ${zoneText(point, zone, zoneMetric)}`}
                style={[styles.text, textStyle]}
              />
            ))}
        </View>
      )}
    </Pressable>
  );
}

/**
 * Null gives false, which the card leaves out, while 0 counts as a value. A mood of 3.46 is
 * rounded to 3.5 before the unit is added.
 */
const withTenth = (value: number | null, unit: string) =>
  value !== null && `${formatNumber(rounded(value, 10), 1)}${unit}`;

/**
 * Duration and distance are read from the zone as they are, but a pace has to be worked out from
 * its effort first.
 */
function zoneText({ zones }: StatsPoint, zone: Zone, metric: ZoneMetric): string {
  const effort = zones[zone];
  if (metric === 'pace') return `${formatStatsPace(paceOf(effort))} /km`;
  return metric === 'duration'
    ? formatTotalDuration(effort.duration)
    : `${formatStatsDistance(effort.distance)} km`;
}

/**
 * A text behind a coloured dot. The caller passes the text style, so the main figures and the
 * smaller ones share this layout.
 */
function Value(props: {
  color: string;
  text: string;
  style: React.ComponentProps<typeof Text>['style'];
}) {
  const styles = useStyles();
  return (
    <View style={styles.value}>
      <View style={[styles.dot, { backgroundColor: props.color }]} />
      <Text style={props.style}>{props.text}</Text>
    </View>
  );
}

/**
 * With a basis of 240 and room to grow, two cards share a row where it is wide enough and
 * otherwise wrap and fill the width. `previous` and `previousText` hold only what differs, as they
 * are laid over the other styles.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      flexGrow: 1,
      flexBasis: 240,
      gap: 6,
      padding: 12,
      paddingLeft: spacing.md,
      overflow: 'hidden',
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    previous: { backgroundColor: colors.background },
    title: { ...typography.label, color: colors.textAccent },
    previousText: { color: colors.textSecondary },
    days: { fontSize: 12, color: colors.textSecondary },
    values: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12, rowGap: spacing.xs },
    value: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    dot: { width: 8, height: 8, borderRadius: borderRadius.full },
    main: { fontSize: 18, fontWeight: typography.weights.bold, color: colors.text },
    text: { fontSize: 13, color: colors.text },
  }),
);
