/*
 * Writes one closing line with a figure for each drawn series, worded by `seriesText` and marked
 * with the colour of the series. All figures come from a single point, so nothing is added up
 * here.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { StatsPoint } from '@/features/trainingload/model/statsChartSeries';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { seriesText } from './seriesText';
import { type SeriesKey, seriesOf } from './statsSeries';

/**
 * The caller passes the last cumulative point even while the chart shows single days; a daily
 * point would give the figures of its own days only.
 */
interface Props {
  series: readonly SeriesKey[];
  /** The last one of those that add up. */
  last: StatsPoint;
}

/** What the drawn lines come to over the period. */
export function PeriodTotals({ series, last }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.end}>
      <Text style={styles.endTitle}>{t('diary.stats.periodTotal')}</Text>
      {series.map((key) => {
        // A series that `seriesText` has no words for, such as `restingHR`, gives null and is
        // passed over. A load of 0 is still written, because its text is not empty.
        const text = seriesText(key, last);
        return text ? (
          <View key={key} style={styles.total}>
            <View style={[styles.dot, { backgroundColor: seriesOf(key).color }]} />
            <Text style={styles.totalText}>{text}</Text>
          </View>
        ) : null;
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    end: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: spacing.md,
      rowGap: spacing.xs,
      paddingTop: 12,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    endTitle: { fontSize: 12, color: colors.textSecondary },
    total: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    dot: { width: 8, height: 8, borderRadius: borderRadius.full },
    totalText: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
  }),
);
