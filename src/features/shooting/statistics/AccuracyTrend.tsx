import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Circle } from 'react-native-svg';
import { formatDateShort, formatMonthYear } from '@/app/shared/dateFormat';
import { formatPercent } from '@/app/shared/formatNumber';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { ChartLine } from '@/ui/charts/ChartLine';
import { type Plot, plotOf } from '@/ui/charts/plot';
import { StatsCard } from '@/ui/components/StatsCard';
import { haptics } from '@/ui/haptics';
import { useResponsive } from '@/ui/responsive';
import { spokenChoice } from '@/ui/spokenChoice';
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
  const press = (index: number) => {
    haptics.light();
    setSelection(index === selected ? undefined : { index, scope });
  };
  const series = [
    {
      points: previous,
      ringed: selectedBefore,
      color: colors.textSecondary,
      size: dot - 2,
      line: 0.5,
      dots: 0.7,
    },
    { points: current, ringed: selected, color: colors.textAccent, size: dot, line: 1, dots: 1 },
  ];
  const point = selected === null ? undefined : current[selected];
  if (current.length === 0) return null;
  return (
    <StatsCard title={t('stats.accuracyTrend')}>
      {point ? (
        <PointPanel
          current={point}
          previous={selectedBefore === null ? undefined : previous[selectedBefore]}
          onPress={() => setSelection(undefined)}
        />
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
        overlay={(plot) =>
          current.map((each, index) => {
            const reach = plot.width / Math.max(current.length - 1, 1) / 2;
            const left = Math.max(plot.x(index) - reach, -MARGIN.x);
            const right = Math.min(plot.x(index) + reach, plot.width + MARGIN.x);
            return (
              // As high as the chart: no glove has to hit a dot.
              <Pressable
                key={each.date}
                {...spokenChoice(index === selected)}
                aria-label={`${nameOf(each)}: ${formatPercent(each.accuracy)}`}
                onPress={() => press(index)}
                style={{
                  position: 'absolute',
                  left,
                  top: -MARGIN.y,
                  width: right - left,
                  height: height + 2 * MARGIN.y,
                }}
              />
            );
          })
        }
      >
        {(plot) =>
          series.map(({ points, ringed, color, size, line, dots }) => {
            const own = spreadOver(plot, points.length);
            const values = points.map(({ accuracy }) => accuracy);
            return [
              <ChartLine
                key={`line ${color}`}
                plot={own}
                values={values}
                color={color}
                thickness={3}
                opacity={line}
              />,
              ...values.map((value, index) => (
                <Circle
                  key={`${color} ${points[index]!.date}`}
                  cx={own.x(index)}
                  cy={own.y(value)}
                  r={size / 2}
                  fill={color}
                  fillOpacity={dots}
                  stroke={colors.text}
                  strokeWidth={index === ringed ? 3 : 0}
                />
              )),
            ];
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

interface PanelProps {
  current: TrendPoint;
  previous: TrendPoint | undefined;
  onPress: () => void;
}

/** In place of the legend, what the selected point stands for. */
function PointPanel({ current, previous, onPress }: PanelProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const label = (name: string, { accuracy }: TrendPoint) =>
    t('common.labelled', { label: name, value: formatPercent(accuracy) });
  const count = t('athletes.shootingCount', { count: current.sessions });
  const rows = [
    {
      color: colors.textAccent,
      text: `${label(t('stats.currentPeriod'), current)} (${count})`,
    },
    previous && {
      color: colors.textSecondary,
      text: label(t('stats.previousPeriod'), previous),
    },
  ];
  return (
    <Pressable role="button" onPress={onPress} style={styles.panel}>
      {rows.map(
        (row) =>
          row && (
            <View key={row.text} style={styles.row}>
              <View style={[styles.dot, { backgroundColor: row.color }]} />
              <Text style={styles.text}>{row.text}</Text>
            </View>
          ),
      )}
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
