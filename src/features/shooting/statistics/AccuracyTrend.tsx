import { Fragment, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatDateShort, formatMonthYear } from '@/shared/dateFormat';
import { formatPercent } from '@/shared/formatNumber';
import { ChartDots } from '@/ui/charts/ChartDots';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { ChartLine } from '@/ui/charts/ChartLine';
import { type PointValues, writeRow } from '@/ui/charts/ChartTooltip';
import { type Plot, plotOf } from '@/ui/charts/plot';
import { Pressable } from '@/ui/components/Pressable';
import { StatsCard } from '@/ui/components/StatsCard';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { TrendPoint } from '../model/stats/athleteStats';

const sizes = {
  phone: { height: 120, column: 32, dot: 10 },
  tablet: { height: 160, column: 40, dot: 12 },
};
const MARGIN = { x: 20, y: 10 };

interface Props {
  /** As many as the chart has room for, oldest first. */
  current: readonly TrendPoint[];
  previous: readonly TrendPoint[];
  /** The place in the period before that is shown beside a point. */
  previousIndex?: (index: number) => number | null;
  /** What the points belong to: with another one none is selected. */
  scope: unknown;
}

/** Week by week or month by month, with the period before behind it. */
export function AccuracyTrend(props: Props) {
  const { current, previous, previousIndex = (index) => index, scope } = props;
  const { t } = useTranslation();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const { height, column, dot } = sizes[isTablet ? 'tablet' : 'phone'];
  const [selection, setSelection] = useState<{ index: number; scope: unknown }>();
  const selected = selection && selection.scope === scope ? selection.index : null;
  const selectedBefore = selected === null ? null : previousIndex(selected);
  const series = [
    {
      points: previous,
      picked: selectedBefore,
      color: colors.textSecondary,
      size: dot - 2,
      line: 0.5,
      dots: 0.7,
    },
    { points: current, picked: selected, color: colors.textAccent, size: dot, line: 1, dots: 1 },
  ];
  /** The previous period has fewer points sometimes. */
  const valuesAt = (index: number) => {
    const before = previousIndex(index);
    const [point, previousPoint] = [
      current[index]!,
      before === null ? undefined : previous[before],
    ];
    const count = t('athletes.shootingCount', { count: point.sessions });
    return {
      title: nameOf(point),
      rows: [
        {
          color: colors.textAccent,
          label: t('stats.currentPeriod'),
          text: `${formatPercent(point.accuracy)} (${count})`,
        },
        ...(previousPoint
          ? [
              {
                color: colors.textSecondary,
                label: t('stats.previousPeriod'),
                text: formatPercent(previousPoint.accuracy),
              },
            ]
          : []),
      ],
    };
  };
  if (current.length === 0) return null;
  return (
    <StatsCard title={t('stats.accuracyTrend')}>
      {selected !== null && selected < current.length ? (
        <PointPanel {...valuesAt(selected)} onPress={() => setSelection(undefined)} />
      ) : (
        <ChartLegend
          items={[
            { color: colors.textAccent, text: t('stats.currentPeriod') },
            ...(previous.length > 0
              ? [{ color: colors.textSecondary, text: t('stats.previousPeriod') }]
              : []),
          ]}
        />
      )}
      <ChartFrame
        label={t('stats.accuracyTrend')}
        height={height}
        margin={MARGIN}
        count={current.length}
        // A single point stands in the middle.
        hasColumns={current.length === 1}
        minPointWidth={column}
        bottom={0}
        top={100}
        ticks={[0, 100, 50, 25, 75].map((value) => ({ value, text: formatPercent(value) }))}
        pointTexts={current.map(({ date }) => date.slice(-2))}
        valuesAt={valuesAt}
        picked={selected}
        onPick={(index) => setSelection(index === null ? undefined : { index, scope })}
      >
        {(plot) =>
          series.map(({ points, picked, color, size, line, dots }) => {
            const own = {
              plot: { ...spreadOver(plot, points.length), picked },
              values: points.map(({ accuracy }) => accuracy),
              color,
            };
            return (
              <Fragment key={color}>
                <ChartLine {...own} thickness={3} opacity={line} />
                <ChartDots {...own} size={size} opacity={dots} />
              </Fragment>
            );
          })
        }
      </ChartFrame>
    </StatsCard>
  );
}

/** The whole width for another number of points. */
function spreadOver({ width, height }: Plot, count: number): Plot {
  return plotOf({ width, height, count, bottom: 0, top: 100, hasColumns: count === 1 });
}

const nameOf = ({ date }: TrendPoint) =>
  date.length === 7 ? formatMonthYear(`${date}-01`) : formatDateShort(date);

/** In place of the legend, what the selected point stands for. */
function PointPanel({ rows, onPress }: PointValues & { onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <Pressable role="button" onPress={onPress} style={styles.panel}>
      {rows.map((row) => (
        <View key={row.label} style={styles.row}>
          <View style={[styles.dot, { backgroundColor: row.color }]} />
          <Text style={styles.text}>{writeRow(row)}</Text>
        </View>
      ))}
      <Text style={styles.hint}>{t('common.tapToDismiss')}</Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    panel: {
      gap: spacing.xs,
      padding: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    dot: { width: 8, height: 8, borderRadius: borderRadius.full },
    text: { ...typography.caption, flexShrink: 1, color: colors.text },
    hint: { fontSize: 12, color: colors.textSecondary },
  }),
);
