import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import Svg from 'react-native-svg';
import { useMeasuredWidth } from '@/ui/hooks/useMeasuredWidth';
import { makeStyles } from '@/ui/theme/makeStyles';
import { ChartGround } from './ChartGround';
import { ChartTooltip } from './ChartTooltip';
import { ChartTouchArea } from './ChartTouchArea';
import { type Plot, type PlotShape, plotOf, type Tick, ticksWithRoom } from './plot';
import { type PointPicking, usePickedPoint } from './usePickedPoint';

interface Props extends Omit<PlotShape, 'width'>, PointPicking {
  /** The chart's name, for screen readers. */
  label: string;
  /** Each gets a grid line; where two would touch, the one named first stays. */
  ticks?: Tick[];
  /** At the right edge, for a second scale; placed by values of the first. */
  rightTicks?: Tick[];
  /** Below the points or columns, one each; empty for none. */
  pointTexts?: string[];
  /** Below the outer edges of the plot, as the first and the last day of an axis of days. */
  edgeTexts?: readonly [string, string];
  /** Of a point; a picture that is wider than its place for it scrolls, and begins at its end. */
  minPointWidth?: number;
  /** Beside and above the outer points, in place of `EDGE`, where they are large. */
  margin?: { x: number; y: number };
  /** Draws with `ChartLine`, `ChartDots`, `ChartBars` and whatever `react-native-svg` has. */
  children: (plot: Plot) => ReactNode;
}

/**
 * A chart as wide as the place it stands in, with its axes, that tells its values to fingers, mouse,
 * arrow keys and screen readers:
 *
 *     <ChartFrame
 *       label={t('diary.mood')} height={120} count={days.length} bottom={0} top={5} ticks={…}
 *       valuesAt={(index) => ({ title: shortDateLabel(days[index]), rows: [{ text: … }] })}
 *     >
 *       {(plot) => <ChartLine plot={plot} values={moods} color={colors.success} />}
 *     </ChartFrame>
 */
export function ChartFrame(props: Props) {
  const { label, ticks = [], rightTicks = [], pointTexts, edgeTexts, children, ...shape } = props;
  const { minPointWidth = 0, margin = { x: EDGE, y: EDGE } } = props;
  const styles = useStyles();
  const { width, onLayout } = useMeasuredWidth();
  const left = axisWidth(ticks);
  const right = axisWidth(rightTicks);
  const place = Math.max(width - left - right, 2 * margin.x);
  const pictureWidth = Math.max(place, shape.count * minPointWidth);
  const scrolls = pictureWidth > place;
  const free = plotOf({ ...shape, width: pictureWidth - 2 * margin.x });
  const xs = Array.from({ length: free.count }, (_, index) => margin.x + free.x(index));
  const { picked, values, pick, tooltip, scroller } = usePickedPoint(props, {
    xs,
    width: pictureWidth,
    seenWidth: place,
  });
  const plot: Plot = { ...free, picked };
  const pictureHeight = plot.height + 2 * margin.y;
  const height = pictureHeight + (pointTexts || edgeTexts ? TEXT_HEIGHT + EDGE : 0);
  const shown = ticksWithRoom(ticks, plot.y, TEXT_HEIGHT);
  const textTop = (value: number) => plot.y(value) + margin.y - TEXT_HEIGHT / 2;
  const picture = (
    <View style={{ width: pictureWidth, height }}>
      <Svg
        aria-hidden
        width={pictureWidth}
        height={pictureHeight}
        viewBox={`${-margin.x} ${-margin.y} ${pictureWidth} ${pictureHeight}`}
      >
        <ChartGround plot={plot} ticks={shown} hasColumns={shape.hasColumns} />
        {children(plot)}
      </Svg>
      {pointTexts?.map((text, each) =>
        text ? (
          <Text
            key={each}
            aria-hidden
            numberOfLines={1}
            style={[
              styles.text,
              styles.pointText,
              { top: pictureHeight, left: xs[each]! - POINT_TEXT_WIDTH / 2 },
            ]}
          >
            {text}
          </Text>
        ) : null,
      )}
      {edgeTexts && (
        <View aria-hidden style={[styles.edgeTexts, { top: pictureHeight }]}>
          {edgeTexts.map((text, index) => (
            <Text key={index} numberOfLines={1} style={styles.text}>
              {text}
            </Text>
          ))}
        </View>
      )}
      <ChartTouchArea
        label={label}
        xs={xs}
        picked={picked}
        values={values}
        onPick={pick}
        canDrag={!scrolls}
      />
    </View>
  );
  return (
    <View onLayout={onLayout} style={[{ minHeight: height }, tooltip && styles.inFront]}>
      {width > 0 && (
        <>
          {shown.map(({ value, text }) => (
            <Text
              key={value}
              aria-hidden
              style={[styles.text, styles.tick, { top: textTop(value), width: left }]}
            >
              {text}
            </Text>
          ))}
          {scrolls ? (
            <ScrollView {...scroller} horizontal style={{ marginLeft: left, marginRight: right }}>
              {picture}
            </ScrollView>
          ) : (
            <View style={{ marginLeft: left }}>{picture}</View>
          )}
          {rightTicks.map(({ value, text }) => (
            <Text
              key={value}
              aria-hidden
              style={[styles.text, styles.rightTick, { top: textTop(value), width: right }]}
            >
              {text}
            </Text>
          ))}
          {tooltip && (
            <View style={[styles.tooltip, { left, width: place }]}>
              <ChartTooltip {...tooltip} />
            </View>
          )}
        </>
      )}
    </View>
  );
}

/** "100%" and what is shorter stand in line below each other, chart by chart. */
const AXIS_WIDTH = 32;
const DIGIT_WIDTH = 6.5;
const TEXT_HEIGHT = 14;
const POINT_TEXT_WIDTH = 40;
/** Room around the plot, so that dots and thick lines at its edges are whole. */
const EDGE = 4;

function axisWidth(ticks: readonly Tick[]): number {
  if (ticks.length === 0) return 0;
  return Math.max(AXIS_WIDTH, ...ticks.map(({ text }) => text.length * DIGIT_WIDTH + EDGE));
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    text: {
      fontSize: 11,
      lineHeight: TEXT_HEIGHT,
      fontVariant: ['tabular-nums'],
      color: colors.textSecondary,
    },
    tick: { position: 'absolute', left: -EDGE, textAlign: 'right' },
    rightTick: { position: 'absolute', right: 0 },
    tooltip: { position: 'absolute', top: 0, height: 0, pointerEvents: 'none' },
    // The tooltip of a low chart reaches over what stands below it.
    inFront: { zIndex: 1 },
    pointText: { position: 'absolute', width: POINT_TEXT_WIDTH, textAlign: 'center' },
    edgeTexts: {
      position: 'absolute',
      left: EDGE,
      right: EDGE,
      flexDirection: 'row',
      justifyContent: 'space-between',
    },
  }),
);
