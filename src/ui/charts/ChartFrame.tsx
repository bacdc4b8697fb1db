import { type ReactNode, useRef, useState } from 'react';
import { ScrollView, type ScrollViewInstance, StyleSheet, Text, View } from 'react-native';
import Svg, { Line, Rect } from 'react-native-svg';
import { useMeasuredWidth } from '@/ui/hooks/useMeasuredWidth';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { ChartTooltip, type PointValues } from './ChartTooltip';
import { ChartTouchArea } from './ChartTouchArea';
import { type Plot, type PlotShape, plotOf, type Tick, ticksWithRoom } from './plot';

interface Props extends Omit<PlotShape, 'width'> {
  /** The chart's name, for screen readers. */
  label: string;
  /** What a point or column stands for: shown where it is touched, and said. */
  valuesAt: (index: number) => PointValues;
  /** For a chart that shows the picked point in a place of its own; without it a tooltip does. */
  onPick?: (index: number | null) => void;
  /** Goes with `onPick`. */
  picked?: number | null;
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
  const { label, valuesAt, ticks = [], rightTicks = [], pointTexts, children, ...shape } = props;
  const { minPointWidth = 0, margin = { x: EDGE, y: EDGE } } = props;
  const styles = useStyles();
  const { width, onLayout } = useMeasuredWidth();
  const scroller = useRef<ScrollViewInstance>(null);
  /** How far the picture is scrolled. */
  const scrolled = useRef(0);
  const [touched, setTouched] = useState<Touched | null>(null);
  const index = (props.onPick ? props.picked : touched?.index) ?? null;
  const picked = index !== null && index < shape.count ? index : null;
  const left = ticks.length > 0 ? AXIS_WIDTH : 0;
  const right = rightTicks.length > 0 ? AXIS_WIDTH : 0;
  const place = Math.max(width - left - right, 2 * margin.x);
  const pictureWidth = Math.max(place, shape.count * minPointWidth);
  const scrolls = pictureWidth > place;
  const plot: Plot = { ...plotOf({ ...shape, width: pictureWidth - 2 * margin.x }), picked };
  const pictureHeight = plot.height + 2 * margin.y;
  const height = pictureHeight + (pointTexts ? TEXT_HEIGHT + EDGE : 0);
  const shown = ticksWithRoom(ticks, plot.y, TEXT_HEIGHT);
  const textTop = (value: number) => plot.y(value) + margin.y - TEXT_HEIGHT / 2;
  const xs = Array.from({ length: shape.count }, (_, each) => margin.x + plot.x(each));
  const showEnd = () => scroller.current?.scrollToEnd({ animated: false });
  const pick = (next: number | null, top = ROOM_ABOVE) => {
    const x = next === null ? null : xs[next]!;
    // Keys and screen readers also reach points that are out of sight.
    if (x !== null && scrolls && (x < scrolled.current || x > scrolled.current + place)) {
      scrolled.current = Math.min(Math.max(0, x - place / 2), pictureWidth - place);
      scroller.current?.scrollTo({ x: scrolled.current, animated: false });
    }
    if (props.onPick) props.onPick(next);
    else if (next === null) setTouched(null);
    else {
      // Another chart's tooltip would lie on this one.
      if (closeShown !== setTouched) closeShown?.(null);
      closeShown = setTouched;
      setTouched({ index: next, scrolled: scrolled.current, isRoomAbove: top >= ROOM_ABOVE });
    }
  };
  const followScroll = (x: number) => {
    scrolled.current = x;
    // The tooltip stands outside, and would no longer be beside its point.
    if (touched && Math.abs(touched.scrolled - x) > 1) setTouched(null);
  };
  const values = picked === null ? undefined : valuesAt(picked);
  const picture = (
    <View style={{ width: pictureWidth, height }}>
      <Svg
        aria-hidden
        width={pictureWidth}
        height={pictureHeight}
        viewBox={`${-margin.x} ${-margin.y} ${pictureWidth} ${pictureHeight}`}
      >
        <GridLines plot={plot} ticks={shown} />
        <PickedPlace plot={plot} hasColumns={shape.hasColumns} />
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
    <View onLayout={onLayout} style={[{ minHeight: height }, values && styles.inFront]}>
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
          {scrolls ? (
            <ScrollView
              ref={scroller}
              horizontal
              onLayout={showEnd}
              onContentSizeChange={showEnd}
              scrollEventThrottle={100}
              onScroll={({ nativeEvent }) => followScroll(nativeEvent.contentOffset.x)}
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
          {values && touched && (
            <View style={[styles.tooltip, { left, width: place }]}>
              <ChartTooltip
                {...values}
                x={xs[picked!]! - touched.scrolled}
                chartWidth={place}
                isAbove={touched.isRoomAbove}
              />
            </View>
          )}
        </>
      )}
    </View>
  );
}

/** Of the chart that shows a tooltip. */
let closeShown: ((touched: null) => void) | undefined;

interface Touched {
  index: number;
  /** How far the picture was scrolled then. */
  scrolled: number;
  isRoomAbove: boolean;
}

function GridLines({ plot, ticks }: { plot: Plot; ticks: Tick[] }) {
  const colors = useColors();
  return ticks.map(({ value }) => (
    <Line
      key={value}
      x1={0}
      x2={plot.width}
      y1={plot.y(value)}
      y2={plot.y(value)}
      stroke={colors.border}
    />
  ));
}

/** Behind the picked point, so that charts without dots mark it too. */
function PickedPlace({ plot, hasColumns }: { plot: Plot; hasColumns?: boolean }) {
  const colors = useColors();
  const { picked = null } = plot;
  if (picked === null) return null;
  const width = hasColumns ? plot.width / plot.count : 1;
  return (
    <Rect
      x={plot.x(picked) - width / 2}
      width={width}
      height={plot.height}
      fill={colors.textSecondary}
      opacity={hasColumns ? 0.2 : 0.8}
    />
  );
}

const AXIS_WIDTH = 32;
const TEXT_HEIGHT = 14;
const POINT_TEXT_WIDTH = 40;
/** From the screen's upper edge: its header, with tabs, and a tooltip. */
const ROOM_ABOVE = 210;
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
    tooltip: { position: 'absolute', top: 0, height: 0, pointerEvents: 'none' },
    // The tooltip of a low chart reaches over what stands below it.
    inFront: { zIndex: 1 },
    pointText: { width: POINT_TEXT_WIDTH, textAlign: 'center' },
  }),
);
