import { Pressable, StyleSheet } from 'react-native';
import { Circle, Line, Path } from 'react-native-svg';
import type { CyclePhaseOverlay } from '@/features/health/model/cyclePhaseOverlays';
import { paceOf } from '@/features/trainingload/model/effort';
import { ZONE_COLORS, type Zone } from '@/features/trainingload/model/heartRateZones';
import type { StatsChartSeries, StatsPoint } from '@/features/trainingload/model/statsChartSeries';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLine } from '@/ui/charts/ChartLine';
import { type Plot, valueScale } from '@/ui/charts/plot';
import { useResponsive } from '@/ui/responsive';
import { spokenChoice } from '@/ui/spokenChoice';
import { useColors } from '@/ui/theme/ThemeProvider';
import { PhaseBands } from '../PhaseBands';
import { axisTexts } from './axisTexts';
import { pointDays } from './pointDays';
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
  selectedIndex: number | null;
  onPressPoint: (index: number) => void;
}

const sizes = {
  phone: { height: 84, margin: { x: 20, y: 8 }, column: 32, dot: 10 },
  tablet: { height: 156, margin: { x: 20, y: 12 }, column: 40, dot: 14 },
};

/** Both periods along one axis, the one before behind the current one. */
export function ComparisonPicture(props: Props) {
  const { label, chart, series, zones, zoneMetric, phases, selectedIndex, onPressPoint } = props;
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
      overlay={(plot) =>
        current.map((point, index) => (
          // All that stands above each other belongs to one day: no glove has to hit a dot.
          <Pressable
            key={point.date}
            {...spokenChoice(index === selectedIndex)}
            aria-label={pointDays(point)}
            onPress={() => onPressPoint(index)}
            style={[
              styles.touchArea,
              {
                left: plot.x(index) - columnWidth(plot) / 2,
                top: -margin.y,
                width: columnWidth(plot),
                height: height + 2 * margin.y,
              },
            ]}
          />
        ))
      }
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
          <Totals {...{ series, chart, plot, dot, selectedIndex }} />
          {series.map((key) => {
            if (key === 'distance' || key === 'duration') return null;
            const line = lineOf(key, current, chart, plot);
            return (
              <Dotted key={key} {...line} size={dot - 2} selectedIndex={selectedIndex}>
                <ChartLine {...line} />
              </Dotted>
            );
          })}
          {zones.map((zone) => {
            const values = current.map((point) => zoneValue(point, zone, zoneMetric));
            const line = {
              plot: { ...plot, y: zoneScale(plot, chart, zoneMetric) },
              values: values.map((value) => value || null),
              color: ZONE_COLORS[zone],
            };
            return (
              <Dotted key={zone} {...line} size={dot - 2} selectedIndex={selectedIndex}>
                <Path
                  d={zonePath(line.plot, values)}
                  stroke={line.color}
                  strokeWidth={2.5}
                  strokeLinecap="round"
                />
              </Dotted>
            );
          })}
        </>
      )}
    </ChartFrame>
  );
}

const columnWidth = ({ width, count }: Plot) => width / Math.max(count - 1, 1);

interface DrawnLine {
  plot: Plot;
  values: (number | null)[];
  color: string;
}

function lineOf(
  key: SeriesKey,
  points: readonly StatsPoint[],
  chart: StatsChartSeries,
  plot: Plot,
): DrawnLine {
  const { field, color, scale } = seriesOf(key);
  const [bottom, top] = scale(chart);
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

interface DotProps {
  x: number;
  y: number;
  size: number;
  color: string;
  /** Of its edge. */
  ring?: string;
  isSelected: boolean;
}

function Dot({ x, y, size, color, ring, isSelected }: DotProps) {
  const colors = useColors();
  const edge = isSelected ? colors.text : ring;
  const radius = (size / 2) * (isSelected ? 1.3 : 1);
  return (
    <Circle
      cx={x}
      cy={y}
      r={edge ? radius - 1 : radius}
      fill={color}
      stroke={edge}
      strokeWidth={edge ? 2 : 0}
    />
  );
}

interface DottedProps extends DrawnLine {
  size: number;
  selectedIndex: number | null;
  /** Lies below the dots. */
  children: React.ReactNode;
}

function Dotted({ plot, values, color, size, selectedIndex, children }: DottedProps) {
  return (
    <>
      {children}
      {values.map((value, index) =>
        value === null ? null : (
          <Dot
            key={index}
            x={plot.x(index)}
            y={plot.y(value)}
            size={size}
            color={color}
            isSelected={index === selectedIndex}
          />
        ),
      )}
    </>
  );
}

interface TotalsProps {
  series: readonly SeriesKey[];
  chart: StatsChartSeries;
  plot: Plot;
  dot: number;
  selectedIndex: number | null;
}

/** Distance and duration, whose dots become one where they would hide each other. */
function Totals({ series, chart, plot, dot, selectedIndex }: TotalsProps) {
  const lines = (['distance', 'duration'] as const)
    .filter((key) => series.includes(key))
    .map((key) => lineOf(key, chart.current, chart, plot));
  return (
    <>
      {lines.map((line) => (
        <ChartLine key={line.color} {...line} thickness={3} />
      ))}
      {chart.current.map((point, index) => {
        const dots = lines.map(({ plot: { x, y }, values, color }) => ({
          x: x(index),
          y: y(values[index] ?? 0),
          color,
        }));
        const [distance, duration] = dots;
        const isMerged = distance && duration && Math.abs(distance.y - duration.y) < dot;
        const shown = isMerged
          ? [{ ...distance, color: duration.color, ring: distance.color }]
          : dots;
        return shown.map((each) => (
          <Dot
            key={`${point.date} ${each.color}`}
            {...each}
            size={dot}
            isSelected={index === selectedIndex}
          />
        ));
      })}
    </>
  );
}

function zoneValue({ zones }: StatsPoint, zone: Zone, metric: ZoneMetric): number {
  return metric === 'pace' ? (paceOf(zones[zone]) ?? 0) : zones[zone][metric];
}

/** The fastest pace stands at the top; what has no value stands at the bottom. */
function zoneScale(plot: Plot, chart: StatsChartSeries, metric: ZoneMetric): Plot['y'] {
  if (metric !== 'pace') {
    const most = metric === 'duration' ? chart.maxZoneDuration : chart.maxZoneDistance;
    return valueScale(plot.height, 0, most);
  }
  const y = valueScale(plot.height, -chart.maxZonePace, -chart.minZonePace);
  return (pace) => (pace > 0 ? y(-pace) : plot.height);
}

/** From point to point, but not between two without a value. */
function zonePath({ x, y }: Plot, values: readonly number[]): string {
  return values
    .slice(1)
    .map((value, index) => {
      const before = values[index]!;
      return value || before ? `M${x(index)} ${y(before)}L${x(index + 1)} ${y(value)}` : '';
    })
    .join('');
}

const styles = StyleSheet.create({ touchArea: { position: 'absolute' } });
