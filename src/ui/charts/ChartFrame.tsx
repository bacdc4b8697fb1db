import { type ReactNode, useRef } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, Text, View } from 'react-native';
import Svg, { Line } from 'react-native-svg';
import { useMeasuredWidth } from '@/ui/hooks/useMeasuredWidth';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { type Plot, type PlotShape, plotOf, type Tick, ticksWithRoom } from './plot';

interface Props extends Omit<PlotShape, 'width'> {
  /** What a screen reader says in place of the picture. */
  label: string;
  /** Each gets a grid line; where two would touch, the one named first stays. */
  ticks?: Tick[];
  /** At the right edge, for a second scale; placed by values of the first. */
  rightTicks?: Tick[];
  /** Below the points or columns, one each; empty for none. */
  pointTexts?: string[];
  /** Of a point; a picture that is wider than its place for it scrolls, and begins at its end. */
  minPointWidth?: number;
  /** Beside and above the outer points, in place of `EDGE`, where they are large. */
  margin?: { x: number; y: number };
  /** Draws with `ChartLine`, `ChartBars` and whatever `react-native-svg` has. */
  children: (plot: Plot) => ReactNode;
  /** Lies on the picture, to be touched; placed from the plot's corner. */
  overlay?: (plot: Plot) => ReactNode;
}

/**
 * A chart as wide as the place it stands in, with its axes:
 *
 *     <ChartFrame label={…} height={120} count={days.length} bottom={0} top={5} ticks={…}>
 *       {(plot) => <ChartLine plot={plot} values={moods} color={colors.success} />}
 *     </ChartFrame>
 */
export function ChartFrame(props: Props) {
  const { label, ticks = [], rightTicks = [], pointTexts, children, overlay, ...shape } = props;
  const { minPointWidth = 0, margin = { x: EDGE, y: EDGE } } = props;
  const styles = useStyles();
  const colors = useColors();
  const { width, onLayout } = useMeasuredWidth();
  const scroller = useRef<ScrollViewInstance>(null);
  const left = ticks.length > 0 ? AXIS_WIDTH : 0;
  const right = rightTicks.length > 0 ? AXIS_WIDTH : 0;
  const place = Math.max(width - left - right, 2 * margin.x);
  const pictureWidth = Math.max(place, shape.count * minPointWidth);
  const plot = plotOf({ ...shape, width: pictureWidth - 2 * margin.x });
  const pictureHeight = plot.height + 2 * margin.y;
  const height = pictureHeight + (pointTexts ? TEXT_HEIGHT + EDGE : 0);
  const shown = ticksWithRoom(ticks, plot.y, TEXT_HEIGHT);
  const textTop = (value: number) => plot.y(value) + margin.y - TEXT_HEIGHT / 2;
  const showEnd = () => scroller.current?.scrollToEnd({ animated: false });
  const picture = (
    <View style={{ width: pictureWidth, height }}>
      <View role="img" aria-label={label}>
        <Svg
          width={pictureWidth}
          height={pictureHeight}
          viewBox={`${-margin.x} ${-margin.y} ${pictureWidth} ${pictureHeight}`}
        >
          {shown.map(({ value }) => (
            <Line
              key={value}
              x1={0}
              x2={plot.width}
              y1={plot.y(value)}
              y2={plot.y(value)}
              stroke={colors.border}
            />
          ))}
          {children(plot)}
        </Svg>
      </View>
      {pointTexts?.map((text, index) =>
        text ? (
          <Text
            key={index}
            aria-hidden
            numberOfLines={1}
            style={[
              styles.text,
              styles.pointText,
              { top: pictureHeight, left: margin.x + plot.x(index) - POINT_TEXT_WIDTH / 2 },
            ]}
          >
            {text}
          </Text>
        ) : null,
      )}
      {overlay && (
        <View style={[styles.overlay, { left: margin.x, top: margin.y }]}>{overlay(plot)}</View>
      )}
    </View>
  );
  return (
    <View onLayout={onLayout} style={{ minHeight: height }}>
      {width > 0 && (
        <>
          {shown.map(({ value, text }) => (
            <Text
              key={value}
              aria-hidden
              style={[styles.text, styles.tick, { top: textTop(value) }]}
            >
              {text}
            </Text>
          ))}
          {pictureWidth > place ? (
            <ScrollView
              ref={scroller}
              horizontal
              onLayout={showEnd}
              onContentSizeChange={showEnd}
              style={{ marginLeft: left, marginRight: right }}
            >
              {picture}
            </ScrollView>
          ) : (
            <View style={{ marginLeft: left }}>{picture}</View>
          )}
          {rightTicks.map(({ value, text }) => (
            <Text
              key={value}
              aria-hidden
              style={[styles.text, styles.rightTick, { top: textTop(value) }]}
            >
              {text}
            </Text>
          ))}
        </>
      )}
    </View>
  );
}

const AXIS_WIDTH = 32;
const TEXT_HEIGHT = 14;
const POINT_TEXT_WIDTH = 40;
/** Room around the plot, so that dots and thick lines at its edges are whole. */
const EDGE = 4;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    text: {
      position: 'absolute',
      fontSize: 11,
      lineHeight: TEXT_HEIGHT,
      fontVariant: ['tabular-nums'],
      color: colors.textSecondary,
    },
    // "100%" is as wide as the axis.
    tick: { left: -EDGE, width: AXIS_WIDTH, textAlign: 'right' },
    rightTick: { right: 0, width: AXIS_WIDTH },
    overlay: { position: 'absolute' },
    pointText: { width: POINT_TEXT_WIDTH, textAlign: 'center' },
  }),
);
