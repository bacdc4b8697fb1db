import IconBolt from '@tabler/icons-react-native/IconBolt';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { StyleProp, ViewStyle } from 'react-native';
import { Rect } from 'react-native-svg';
import { formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { ChartLine } from '@/ui/charts/ChartLine';
import { shortDateLabel } from '@/ui/charts/chartDays';
import { StatsCard } from '@/ui/components/StatsCard';
import { StatsChip } from '@/ui/components/StatsChip';
import { useToday } from '@/ui/hooks/useToday';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { CyclePhaseOverlay } from '../model/cyclePhaseOverlays';
import type { FitnessMetric } from '../model/fitnessMetric';
import { writeMetric } from '../model/metricValue';
import { ChartNote } from './ChartNote';
import { dayAxis } from './dayAxis';
import { hrvTrend } from './hrvTrend';
import { LatestValue } from './LatestValue';
import { metricPoints } from './metricPoints';
import { PointLine } from './PointLine';
import { ValueRow } from './ValueRow';
import { valueTicks } from './valueTicks';

interface Props {
  /** Of one athlete. */
  metrics: readonly FitnessMetric[];
  days?: number;
  windows?: readonly number[];
  phaseOverlays?: readonly CyclePhaseOverlay[];
  style?: StyleProp<ViewStyle>;
}

const WINDOWS = [7, 30, 90];
const NONE: readonly CyclePhaseOverlay[] = [];
const MARGIN = { x: 7, y: 7 };
/** Within it a morning is as usual. */
const BASELINE_SHARE = 0.1;

const ms = (value: number) => writeMetric('hrv', value);

/** Heart-rate variability day by day, beside what is usual for the athlete. */
export function HRVTrendChart(props: Props) {
  const { metrics, days = 30, windows = WINDOWS, phaseOverlays = NONE, style } = props;
  const { t } = useTranslation();
  const { isTablet } = useResponsive();
  const colors = useColors();
  const today = useToday();
  const [window, setWindow] = useState(days);
  const [showsPhases, setShowsPhases] = useState(true);
  const axis = dayAxis(window, today);
  const points = useMemo(
    () => metricPoints(metrics, 'hrv', axis.from, today),
    [metrics, axis.from, today],
  );
  const phases = phaseOverlays.filter(
    ({ startDate, endDate }) => endDate >= axis.from && startDate <= today,
  );
  const title = t('health.hrv.title');
  const card = {
    icon: <IconBolt size={20} color={colors.warning} />,
    title,
    windows: { value: window, options: windows, onChange: setWindow },
    style,
  };
  if (points.length === 0) {
    return (
      <StatsCard {...card}>
        <ChartNote text={t('health.hrv.noData')} />
      </StatsCard>
    );
  }
  const { values, averages, min, max, trend, variability, baseline } = hrvTrend(points);
  const known = [...values, ...averages.filter((average) => average !== null)];
  const [least, most] = [Math.min(...known), Math.max(...known)];
  const room = (most - least) * 0.15 || 10;
  const scale = { bottom: Math.max(0, least - room), top: most + room };
  const series = {
    daily: { color: colors.warning, label: t('health.hrv.daily') },
    average: { color: colors.textAccent, label: t('health.hrv.rollingAvg') },
    baseline: { color: `${colors.textAccent}40`, label: t('health.hrv.baseline') },
  };
  const deviation = (value: number) => {
    const percent = rounded(((value - baseline) / baseline) * 100);
    return `${percent >= 0 ? '+' : ''}${formatPercent(percent)}`;
  };
  return (
    <StatsCard
      {...card}
      trailing={
        <LatestValue
          value={ms(values.at(-1)!)}
          change={{
            text: t(`health.hrv.trend.${trend}`),
            isBetter: trend === 'improving',
            isWorse: trend === 'declining',
          }}
        />
      }
    >
      <ChartFrame
        // Another window begins without a picked point.
        key={window}
        label={title}
        height={isTablet ? 140 : 120}
        margin={MARGIN}
        count={points.length}
        xAt={(index, width) => axis.x(points[index]!.day, width)}
        ticks={valueTicks(scale.bottom, scale.top, (value) => String(rounded(value)))}
        edgeTexts={axis.edgeTexts}
        valuesAt={(index) => {
          const average = averages[index] ?? null;
          return {
            title: shortDateLabel(points[index]!.day),
            rows: [
              { color: colors.warning, text: ms(values[index]!) },
              ...(average === null ? [] : [{ ...series.average, text: ms(average) }]),
              {
                label: series.baseline.label,
                text: `${ms(baseline)} (${deviation(values[index]!)})`,
              },
            ],
          };
        }}
        {...scale}
      >
        {(plot) => {
          const within = (value: number) => Math.min(Math.max(plot.y(value), 0), plot.height);
          const [bandTop, bandBottom] = [1 + BASELINE_SHARE, 1 - BASELINE_SHARE].map((share) =>
            within(baseline * share),
          ) as [number, number];
          return (
            <>
              {showsPhases &&
                phases.map(({ startDate, endDate, color }) => {
                  const x = axis.x(startDate, plot.width);
                  return (
                    <Rect
                      key={startDate + color}
                      x={x}
                      width={Math.max(2, axis.x(endDate, plot.width) - x)}
                      height={plot.height}
                      fill={color}
                    />
                  );
                })}
              <Rect
                y={bandTop}
                width={plot.width}
                height={bandBottom - bandTop}
                // Beside the colours of the phases an outline is enough.
                fill={colors.textAccent}
                fillOpacity={showsPhases && phases.length > 0 ? 0 : 0.12}
                stroke={colors.textAccent}
                strokeOpacity={0.4}
                strokeDasharray="2 4"
              />
              <ChartLine plot={plot} values={averages} color={series.average.color} opacity={0.6} />
              <PointLine plot={plot} values={values} color={series.daily.color} />
            </>
          );
        }}
      </ChartFrame>
      <ChartLegend
        items={Object.values(series).map(({ color, label }) => ({ color, text: label }))}
      >
        {phases.length > 0 && (
          <StatsChip
            text={t('cycle.chartOverlay.phaseColors')}
            isOn={showsPhases}
            onPress={() => setShowsPhases(!showsPhases)}
          />
        )}
      </ChartLegend>
      <ValueRow
        values={[
          { label: series.baseline.label, value: ms(baseline) },
          { label: t('health.chart.min'), value: ms(min) },
          { label: t('health.chart.max'), value: ms(max) },
          {
            label: t('health.hrv.variability'),
            value: t(`health.hrv.variabilityLevel.${variability}`),
          },
        ]}
      />
    </StatsCard>
  );
}
