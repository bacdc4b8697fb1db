import { useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { useSliderKeys } from '@/platform/sliderKeys';
import { haptics } from '@/ui/haptics';
import { type PointValues, writeRow } from './ChartTooltip';
import { nearestIndex } from './plot';

interface Props {
  /** The chart's name. */
  label: string;
  /** Of the points, from the area's left edge. */
  xs: readonly number[];
  picked: number | null;
  /** Of the picked point. */
  values?: PointValues;
  /** With the area's upper edge on the screen, where a touch has told it. */
  onPick: (index: number | null, top?: number) => void;
  /** A finger that moves sideways takes the pick along; not where it scrolls the chart. */
  canDrag: boolean;
}

/** So far a finger goes before it is a drag. */
const DRAG_START = 8;

/**
 * Covers a chart and picks the point nearest to a finger or the mouse, which need not hit a dot. Arrow
 * keys and screen readers go from point to point, and hear its values.
 */
export function ChartTouchArea({ label, xs, picked, values, onPick, canDrag }: Props) {
  const { t } = useTranslation();
  const start = useRef(0);
  const pick = (index: number | null, top?: number) => {
    if (index === picked) return;
    haptics.light();
    onPick(index, top);
  };
  const nearest = ({ nativeEvent }: GestureResponderEvent) => {
    const index = nearestIndex(nativeEvent.locationX, xs);
    return index < 0 ? null : index;
  };
  const isDrag = ({ nativeEvent }: GestureResponderEvent) =>
    Math.abs(nativeEvent.locationX - start.current) > DRAG_START;
  const tap = (event: GestureResponderEvent) => {
    if (isDrag(event)) return;
    // A browser clicks after a touch, and may hit what the picked point has brought there.
    event.preventDefault();
    const index = nearest(event);
    pick(index === picked ? null : index, topOf(event));
  };
  /** From none, the first step goes to the end that it comes from. */
  const step = (by: number) => {
    const next = picked === null ? (by > 0 ? 0 : xs.length - 1) : picked + by;
    if (next >= 0 && next < xs.length) pick(next);
  };
  return (
    <View
      onMoveShouldSetResponder={(event) => canDrag && isDrag(event)}
      // Keeps Android from scrolling the page once the finger strays up or down.
      onResponderGrant={() => true}
      onResponderMove={(event) => pick(nearest(event), topOf(event))}
      style={[StyleSheet.absoluteFill, canDrag && sideways]}
    >
      <View
        accessible
        role="slider"
        aria-label={label}
        aria-valuemin={1}
        aria-valuemax={xs.length}
        aria-valuenow={(picked ?? 0) + 1}
        aria-valuetext={values ? spoken(values) : t('health.chart.tapHint')}
        accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
        onAccessibilityAction={({ nativeEvent }) =>
          step(nativeEvent.actionName === 'increment' ? 1 : -1)
        }
        onStartShouldSetResponder={() => true}
        onResponderGrant={({ nativeEvent }) => {
          start.current = nativeEvent.locationX;
        }}
        onResponderRelease={tap}
        {...useSliderKeys(step)}
        style={styles.fill}
      />
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });

const topOf = ({ nativeEvent }: GestureResponderEvent) => nativeEvent.pageY - nativeEvent.locationY;

const spoken = ({ title, rows }: PointValues) => `${title}: ${rows.map(writeRow).join(', ')}`;

/** A browser scrolls the page for fingers that go up and down, and leaves the others to the chart. */
const sideways = { touchAction: 'pan-y', userSelect: 'none' } as object;
