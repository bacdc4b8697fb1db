import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { StyleProp, ViewStyle } from 'react-native';
import { Line, Text as SvgText } from 'react-native-svg';
import { mean } from '@/shared/mean';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLine } from '@/ui/charts/ChartLine';
import { shortDateLabel } from '@/ui/charts/chartDays';
import { StatsCard } from '@/ui/components/StatsCard';
import { useToday } from '@/ui/hooks/useToday';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { FitnessMetric, MetricType } from '../model/fitnessMetric';
import { METRIC_LABEL_KEYS } from '../model/metricTypes';
import { formatMetricValue, writeMetric, writeMetricChange } from '../model/metricValue';
import { ChartNote } from './ChartNote';
import { dayAxis } from './dayAxis';
import { LatestValue } from './LatestValue';
import { type ChartMarker, LABEL_SIZE, placeLabels } from './markerLabels';
import { judgeChange, metricLook } from './metricLook';
import { type MetricPoint, metricPoints, rollingAverages } from './metricPoints';
import { PointLine } from './PointLine';
import { ValueRow } from './ValueRow';
import { valueTicks } from './valueTicks';

interface Props {
  /** Of one athlete, of any types. */
  metrics: readonly FitnessMetric[];
  metricType: MetricType;
  days?: number;
  windows?: readonly number[];
  /** Points that a mean goes over; the line of means shows from 2 on. */
  rollingWindow?: number;
  markers?: readonly ChartMarker[];
  style?: StyleProp<ViewStyle>;
}

const NO_MARKERS: readonly ChartMarker[] = [];
const MARGIN = { x: 7, y: 7 };
const LABEL_HEIGHT = 13;

/** One measured value over the last days. */
export function FitnessMetricChart(props: Props) {
  const { metrics, metricType, days = 90, windows = [], style } = props;
  const { rollingWindow = 0, markers = NO_MARKERS } = props;
  const { t } = useTranslation();
  const { isTablet } = useResponsive();
  const colors = useColors();
  const today = useToday();
  const [window, setWindow] = useState(days);
  const axis = dayAxis(window, today);
  const points = useMemo(
    () => metricPoints(metrics, metricType, axis.from, today),
    [metrics, metricType, axis.from, today],
  );
  const { Icon, color } = metricLook(metricType, colors);
  const title = t(METRIC_LABEL_KEYS[metricType] ?? metricType, { defaultValue: metricType });
  const card = {
    icon: <Icon size={20} color={color} />,
    title,
    windows:
      windows.length > 1 ? { value: window, options: windows, onChange: setWindow } : undefined,
    style,
  };
  if (points.length === 0) {
    return (
      <StatsCard {...card}>
        <ChartNote text={t('health.metrics.noData')} />
      </StatsCard>
    );
  }
  const values = points.map(({ value }) => value);
  const [least, most] = [Math.min(...values), Math.max(...values)];
  const room = (most - least) * 0.1 || most * 0.1 || 10;
  // None of these values can be negative.
  const [bottom, top] = [Math.max(0, least - room), most + room];
  const shownMarkers = markers
    .filter(({ date }) => date >= axis.from && date <= today)
    .sort((a, b) => a.date.localeCompare(b.date));
  const rows = Math.min(shownMarkers.length, 2);
  const height = isTablet ? 120 : 100;
  const labelsHeight = rows * LABEL_HEIGHT;
  const entries = entriesOf(points, rollingAverages(values, rollingWindow), shownMarkers);
  const [latest, before] = [values.at(-1)!, values.at(-2)];
  const change = before === undefined ? undefined : writeMetricChange(metricType, latest - before);
  const write = (value: number) => formatMetricValue(metricType, value);
  return (
    <StatsCard
      {...card}
      trailing={
        <LatestValue
          value={writeMetric(metricType, latest)}
          change={
            change === undefined ? undefined : { text: change, ...judgeChange(metricType, change) }
          }
        />
      }
    >
      <ChartFrame
        // Another window begins without a picked point.
        key={`${metricType} ${window}`}
        label={title}
        height={height + labelsHeight}
        margin={MARGIN}
        count={entries.length}
        xAt={(index, width) => axis.x(entries[index]!.day, width)}
        bottom={bottom}
        // The names stand above the values.
        top={top + ((top - bottom) * labelsHeight) / height}
        ticks={valueTicks(bottom, top, write)}
        edgeTexts={axis.edgeTexts}
        valuesAt={(index) => {
          const { day, value, change, average, names } = entries[index]!;
          return {
            title: shortDateLabel(day),
            rows: [
              ...(value === null ? [] : [{ color, text: writeMetric(metricType, value) }]),
              ...(change === null
                ? []
                : [
                    {
                      text: `${writeMetricChange(metricType, change)} ${t('health.chart.vsPrevious')}`,
                    },
                  ]),
              ...(average === null
                ? []
                : [{ label: t('health.chart.rollingAvg'), text: write(average) }]),
              ...names.map((text) => ({ text })),
            ],
          };
        }}
      >
        {(plot) => (
          <>
            {shownMarkers.map(({ date, label }, index) => {
              const x = axis.x(date, plot.width);
              return (
                <Line
                  key={`${date} ${label} ${index}`}
                  x1={x}
                  x2={x}
                  y1={labelsHeight}
                  y2={plot.height}
                  stroke={colors.textSecondary}
                  strokeDasharray="3 3"
                  opacity={0.7}
                />
              );
            })}
            {placeLabels(
              shownMarkers.map(({ date, label }) => ({ x: axis.x(date, plot.width), label })),
              plot.width,
            ).map(({ x, row, text }, index) => (
              <SvgText
                key={index}
                x={x}
                y={row * LABEL_HEIGHT + LABEL_SIZE - 1}
                textAnchor="middle"
                fontSize={LABEL_SIZE}
                fill={colors.textSecondary}
              >
                {text}
              </SvgText>
            ))}
            <ChartLine
              plot={plot}
              values={entries.map(({ average }) => average)}
              color={color}
              thickness={3}
              opacity={0.35}
              joinsGaps
            />
            <PointLine plot={plot} values={entries.map(({ value }) => value)} color={color} />
          </>
        )}
      </ChartFrame>
      <ValueRow
        values={[
          { label: t('health.chart.min'), value: write(least) },
          { label: t('health.chart.avg'), value: write(mean(values)) },
          { label: t('health.chart.max'), value: write(most) },
          { label: t('health.chart.entries'), value: String(points.length) },
        ]}
      />
    </StatsCard>
  );
}

/** What can be picked: each value, and each marked day without one. */
function entriesOf(
  points: readonly MetricPoint[],
  averages: readonly (number | null)[],
  markers: readonly ChartMarker[],
) {
  const namesOf = (day: string) =>
    markers.filter(({ date }) => date === day).map(({ label }) => label);
  const measured = points.map(({ day, value }, index) => ({
    day,
    value,
    change: index > 0 ? value - points[index - 1]!.value : null,
    average: averages[index] ?? null,
    names: namesOf(day),
  }));
  const days = new Set(points.map(({ day }) => day));
  const marked = [...new Set(markers.map(({ date }) => date))]
    .filter((day) => !days.has(day))
    .map((day) => ({ day, value: null, change: null, average: null, names: namesOf(day) }));
  return [...measured, ...marked].sort((a, b) => a.day.localeCompare(b.day));
}
