/*
 * Draws the comparison chart: faint lines for the previous period, then the current period with
 * dots, then the heart rate zones. ChartFrame hands over a plot whose scale runs from 0 to 1, and
 * each series or zone swaps that `y` for a scale of its own, so different units fit into one
 * picture. Later elements paint over earlier ones, so the order of the children is their depth.
 * Distance and duration go through Totals, the other series through lineOf alone, and the zones
 * through zoneScale and zonePath.
 */
import { Fragment } from 'react';
import { useTranslation } from 'react-i18next';
import { Line, Path } from 'react-native-svg';
import type { CyclePhaseOverlay } from '@/features/health/model/cyclePhaseOverlays';
import { paceOf } from '@/features/trainingload/model/effort';
import { ZONE_COLORS, type Zone } from '@/features/trainingload/model/heartRateZones';
import type { StatsChartSeries, StatsPoint } from '@/features/trainingload/model/statsChartSeries';
import { formatNumber } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { ChartDots } from '@/ui/charts/ChartDots';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLine } from '@/ui/charts/ChartLine';
import { type Plot, valueScale } from '@/ui/charts/plot';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import { PhaseBands } from '../PhaseBands';
import { axisTexts } from './axisTexts';
import { pointDays } from './pointDays';
import { seriesText } from './seriesText';
import { type SeriesKey, seriesOf } from './statsSeries';

export type ZoneMetric = 'duration' | 'distance' | 'pace';

interface Props {
  label: string;
  chart: StatsChartSeries;
  /** In the order of the legend. */
  series: readonly SeriesKey[];
  zones: readonly Zone[];
  zoneMetric: ZoneMetric;
  phases: readonly CyclePhaseOverlay[];
  /**
   * Index into `chart.current`, or null when no point is picked.
   */
  picked: number | null;
  onPick: (index: number | null) => void;
}

/**
 * `column` is the least width of a point, and a quarter of it is the reach of the phase bands: 8
 * on a phone, 10 on a tablet. `dot` is the size of the dots in Totals and also the distance below
 * which two of them merge.
 */
const sizes = {
  phone: { height: 84, margin: { x: 20, y: 8 }, column: 32, dot: 10 },
  tablet: { height: 156, margin: { x: 20, y: 12 }, column: 40, dot: 14 },
};

/** Both periods along one axis, the one before behind the current one. */
export function ComparisonPicture(props: Props) {
  const { label, chart, series, zones, zoneMetric, phases, picked, onPick } = props;
  const { t } = useTranslation();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const { height, margin, column, dot } = isTablet ? sizes.tablet : sizes.phone;
  const { current, previous } = chart;
  return (
    <ChartFrame
      label={label}
      height={height}
      margin={margin}
      count={current.length}
      // A single day stands in the middle.
      hasColumns={current.length === 1}
      minPointWidth={column}
      bottom={0}
      top={1}
      pointTexts={axisTexts(chart)}
      picked={picked}
      onPick={onPick}
      valuesAt={(index) => {
        const point = current[index]!;
        return {
          title: pointDays(point),
          rows: series.flatMap((key) => {
            const { name, field, color } = seriesOf(key);
            const value = point[field];
            // An empty array makes flatMap drop the row. The test is against null, so a value of 0
            // keeps its row.
            if (value === null) return [];
            const label = name === 'HRV' || name === 'VO₂max' ? name : t(name);
            // `seriesText` gives null for series such as `sleep` and `restingHR`, whose plain
            // number is then formatted here.
            return {
              color,
              label,
              text: seriesText(key, point) ?? formatNumber(rounded(value, 10)),
            };
          }),
        };
      }}
    >
      {(plot) => (
        <>
          <PhaseBands
            bands={phases}
            plot={plot}
            dates={current.map(({ date }) => date)}
            reach={column / 4}
            margin={margin}
          />
          {[0, 0.5, 1].map((share) => (
            <Line
              key={share}
              x2={plot.width}
              y1={plot.y(share)}
              y2={plot.y(share)}
              stroke={colors.border}
            />
          ))}
          {series.map((key) => (
            <ChartLine
              key={key}
              {...lineOf(key, previous, chart, plot)}
              thickness={2.5}
              opacity={0.3}
            />
          ))}
          <Totals {...{ series, chart, plot, dot }} />
          {series.map((key) => {
            // Totals has already drawn these two, with thicker lines and larger dots.
            if (key === 'distance' || key === 'duration') return null;
            const line = lineOf(key, current, chart, plot);
            return (
              <Fragment key={key}>
                <ChartLine {...line} />
                <ChartDots {...line} size={dot - 2} />
              </Fragment>
            );
          })}
          {zones.map((zone) => {
            // Zero stands for no value here. The path needs the zeros so that it can fall to the
            // bottom, while the dots get null in their place.
            const values = current.map((point) => zoneValue(point, zone, zoneMetric));
            const line = {
              plot: { ...plot, y: zoneScale(plot, chart, zoneMetric) },
              values: values.map((value) => value || null),
              color: ZONE_COLORS[zone],
            };
            return (
              <Fragment key={zone}>
                <Path
                  d={zonePath(line.plot, values)}
                  stroke={line.color}
                  strokeWidth={2.5}
                  strokeLinecap="round"
                />
                <ChartDots {...line} size={dot - 2} />
              </Fragment>
            );
          })}
        </>
      )}
    </ChartFrame>
  );
}

interface DrawnLine {
  plot: Plot;
  values: (number | null)[];
  color: string;
}

/**
 * The scale comes from the whole chart and not from `points`, so the lines of both periods can be
 * compared by their height.
 */
function lineOf(
  key: SeriesKey,
  points: readonly StatsPoint[],
  chart: StatsChartSeries,
  plot: Plot,
): DrawnLine {
  const { field, color, scale } = seriesOf(key);
  const [bottom, top] = scale(chart);
  // Humidity alone is clamped below, so that a reading outside the scale sits on its edge. Null
  // passes through first, because Math.max would take it for 0 and draw a reading that was not
  // there.
  const values = points.map((point) => point[field]);
  return {
    plot: { ...plot, y: valueScale(plot.height, bottom, top) },
    values:
      key === 'humidity'
        ? values.map((value) => value && Math.min(Math.max(value, bottom), top))
        : values,
    color,
  };
}

interface TotalsProps {
  series: readonly SeriesKey[];
  chart: StatsChartSeries;
  plot: Plot;
  dot: number;
}

/** Distance and duration, whose dots become one where they would hide each other. */
function Totals({ series, chart, plot, dot }: TotalsProps) {
  const lines = (['distance', 'duration'] as const)
    .filter((key) => series.includes(key))
    .map((key) => lineOf(key, chart.current, chart, plot));
  // With only one of the two selected, it lands in the first name, whichever it is, and the second
  // is undefined. The checks for both below then rule out joined dots.
  const [distance, duration] = lines;
  const areJoined = chart.current.map((_, index) => {
    // Heights are compared and not values, since each line has its own scale. With a dot of 10,
    // heights of 40 and 33 are 7 apart and merge, while 40 and 30 are exactly 10 apart and stay
    // separate.
    const [one, other] = [distance, duration].map((line) => line?.plot.y(line.values[index] ?? 0));
    return one !== undefined && other !== undefined && Math.abs(one - other) < dot;
  });
  // Splits a line into separate and joined dots. A point of the other kind becomes null instead of
  // being removed, so the rest keep their index and with it their place along the axis.
  const dots = (line: DrawnLine, joined: boolean) =>
    line.values.map((value, index) => (areJoined[index] === joined ? value : null));
  // Both lines come before the dots, so that neither covers one. A joined dot stands at the height
  // of the distance and carries both colours.
  return (
    <>
      {lines.map((line) => (
        <ChartLine key={line.color} {...line} thickness={3} />
      ))}
      {lines.map((line) => (
        <ChartDots key={line.color} {...line} values={dots(line, false)} size={dot} />
      ))}
      {distance && duration && (
        <ChartDots
          plot={distance.plot}
          values={dots(distance, true)}
          color={duration.color}
          ring={distance.color}
          size={dot}
        />
      )}
    </>
  );
}

function zoneValue({ zones }: StatsPoint, zone: Zone, metric: ZoneMetric): number {
  // Where paceOf finds no pace, 0 takes its place, which zoneScale and zonePath treat as no value.
  return metric === 'pace' ? (paceOf(zones[zone]) ?? 0) : zones[zone][metric];
}

/** The fastest pace stands at the top; what has no value stands at the bottom. */
function zoneScale(plot: Plot, chart: StatsChartSeries, metric: ZoneMetric): Plot['y'] {
  if (metric !== 'pace') {
    const most = metric === 'duration' ? chart.maxZoneDuration : chart.maxZoneDistance;
    return valueScale(plot.height, 0, most);
  }
  // A smaller pace is faster, so the bounds and the value are negated. With paces from 4 to 6, the
  // scale runs from -6 at the bottom to -4 at the top.
  const y = valueScale(plot.height, -chart.maxZonePace, -chart.minZonePace);
  // Without this check a pace of 0 would count as faster than all others and land above the top.
  return (pace) => (pace > 0 ? y(-pace) : plot.height);
}

/** From point to point, but not between two without a value. */
function zonePath({ x, y }: Plot, values: readonly number[]): string {
  return values
    .slice(1)
    .map((value, index) => {
      // As `slice(1)` drops the first value, `index` is the point before and `index + 1` the one
      // at hand. The values 0, 5, 0, 0 give a rise and a fall, and the last step is left out.
      const before = values[index]!;
      return value || before ? `M${x(index)} ${y(before)}L${x(index + 1)} ${y(value)}` : '';
    })
    .join('');
}
