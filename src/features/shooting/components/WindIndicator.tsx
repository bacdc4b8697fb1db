import { memo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import Svg, { Circle, G, Line, Path, Polygon } from 'react-native-svg';
import { useSliderKeys } from '@/platform/sliderKeys';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';
import { describeWind, STRONGEST_WIND, windAfterDrag } from '../model/windScale';

interface Props {
  /** -10..10: from the left below 0, from the right above. */
  value: number;
  onChange: (value: number) => void;
  size?: keyof typeof sizes;
  disabled?: boolean;
}

const sizes = {
  xs: { width: 80, flag: 0.7, track: 4, thumb: 20 },
  small: { width: 110, flag: 0.9, track: 5, thumb: 26 },
  medium: { width: 150, flag: 1.1, track: 6, thumb: 30 },
  large: { width: 190, flag: 1.3, track: 7, thumb: 34 },
};

/** A windsock over the slider that sets it. */
export const WindIndicator = memo(function WindIndicator(props: Props) {
  const { value, onChange, size = 'medium', disabled = false } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { width, flag, track, thumb } = sizes[size];
  const travel = width - thumb;
  const left = ((value + STRONGEST_WIND) / (2 * STRONGEST_WIND)) * travel;

  const start = useRef({ finger: 0, left: 0 });
  const last = useRef(value);
  last.current = value;
  const grip = useSharedValue(1);
  const pan = usePanGesture({
    runOnJS: true,
    enabled: !disabled,
    minDistance: 0,
    onBegin: ({ absoluteX }) => {
      start.current = { finger: absoluteX, left };
      grip.set(withSpring(1.2));
    },
    onUpdate: ({ absoluteX }) => {
      const { finger, left: from } = start.current;
      const next = windAfterDrag(from, absoluteX - finger, travel);
      if (next === last.current) return;
      last.current = next;
      onChange(next);
    },
    onFinalize: () => grip.set(withSpring(1)),
  });
  const grown = useAnimatedStyle(() => ({ transform: [{ scale: grip.get() }] }));
  const step = (by: number) => {
    if (!disabled) onChange(Math.min(STRONGEST_WIND, Math.max(-STRONGEST_WIND, value + by)));
  };
  const description = describeWind(t, value);
  const thumbHeight = 1.3 * thumb;
  return (
    <View
      role="slider"
      accessibilityHint={t('shooting.windHint')}
      aria-label={t('spoken.wind', { wind: description })}
      aria-valuemin={-STRONGEST_WIND}
      aria-valuemax={STRONGEST_WIND}
      aria-valuenow={value}
      aria-valuetext={description}
      aria-disabled={disabled}
      accessibilityActions={[
        { name: 'increment', label: t('spoken.moreWindFromRight') },
        { name: 'decrement', label: t('spoken.moreWindFromLeft') },
      ]}
      onAccessibilityAction={({ nativeEvent }) =>
        step(nativeEvent.actionName === 'increment' ? 1 : -1)
      }
      {...useSliderKeys(step)}
      style={[{ width }, disabled && styles.disabled]}
    >
      <Windsock width={width} scale={flag} value={value} />
      <GestureDetector gesture={pan} touchAction="none" userSelect="none">
        <View style={{ width, height: 1.5 * thumb, justifyContent: 'center' }}>
          <View style={[styles.track, { height: track }]}>
            <View style={[styles.middle, { height: track, left: (width - 2) / 2 }]} />
          </View>
          <Animated.View style={[styles.thumb, { left }, grown]}>
            <Svg width={thumb} height={thumbHeight} viewBox="0 0 20 26">
              <Path
                d="M10 0a10 10 0 0 1 10 10c0 6-6 10-10 16C6 20 0 16 0 10A10 10 0 0 1 10 0z"
                fill={colors.text}
              />
              <Circle cx={10} cy={10} r={4} fill={colors.surface} />
            </Svg>
          </Animated.View>
        </View>
      </GestureDetector>
    </View>
  );
});

const points = (corners: [number, number][], width: number, length: number) =>
  corners.map(([x, y]) => `${x * width},${y * length}`).join(' ');

/** Hangs down when it is calm, and stands out to the side that the wind blows to. */
function Windsock({ width, scale, value }: { width: number; scale: number; value: number }) {
  const colors = useColors();
  const top = 2 + 4 * scale;
  const bottom = top + 38 * scale;
  const middle = width / 2;
  const [mouth, length] = [12 * scale, 30 * scale];
  const angle = (value / STRONGEST_WIND) * 85;
  return (
    <Svg aria-hidden width={width} height={bottom + 4}>
      <Line
        x1={middle}
        y1={top}
        x2={middle}
        y2={bottom}
        stroke={colors.textSecondary}
        strokeWidth={3 * scale}
        strokeLinecap="round"
      />
      <Circle cx={middle} cy={top} r={4 * scale} fill={colors.textSecondary} />
      <G transform={`translate(${middle} ${top + 3 * scale}) rotate(${angle})`}>
        <Polygon points={points(sock, mouth, length)} fill={colors.error} />
        {bands.map((band, index) => (
          <Polygon
            key={index}
            points={points(band, mouth, length)}
            fill={colors.text}
            opacity={0.25}
          />
        ))}
      </G>
    </Svg>
  );
}

// Shares of the sock's mouth and length.
const sock: [number, number][] = [
  [-0.5, 0],
  [0.5, 0],
  [0.3, 0.4],
  [0.15, 0.7],
  [0, 1],
  [-0.15, 0.7],
  [-0.3, 0.4],
];
const bands: [number, number][][] = [
  [
    [-0.42, 0.22],
    [0.42, 0.22],
    [0.38, 0.35],
    [-0.38, 0.35],
  ],
  [
    [-0.28, 0.52],
    [0.28, 0.52],
    [0.2, 0.65],
    [-0.2, 0.65],
  ],
];

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    disabled: { opacity: 0.5 },
    track: { borderRadius: borderRadius.full, backgroundColor: colors.surfaceLight },
    middle: { position: 'absolute', width: 2, backgroundColor: colors.textSecondary },
    thumb: { position: 'absolute', top: 0 },
  }),
);
