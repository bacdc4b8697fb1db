import { type ReactNode, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedProps, useSharedValue, withTiming } from 'react-native-reanimated';
import Svg, { Circle } from 'react-native-svg';
import { useColors } from '@/ui/theme/ThemeProvider';

const AnimatedCircle = Animated.createAnimatedComponent(Circle);

interface Props {
  /** Percent. */
  progress: number;
  size?: number;
  strokeWidth?: number;
  /** In the middle. */
  children?: ReactNode;
}

/** A ring that fills clockwise from the top. */
export function CircularProgress({ progress, size = 120, strokeWidth = 10, children }: Props) {
  const colors = useColors();
  const radius = (size - strokeWidth) / 2;
  const length = 2 * Math.PI * radius;
  const share = Math.min(100, Math.max(0, progress)) / 100;
  const shown = useSharedValue(share);
  useEffect(() => shown.set(withTiming(share, { duration: 500 })), [share, shown]);
  const arc = useAnimatedProps(() => ({ strokeDashoffset: length * (1 - shown.get()) }));
  const circle = { cx: size / 2, cy: size / 2, r: radius, strokeWidth, fill: 'none' };
  return (
    <View style={[styles.ring, { width: size, height: size }]}>
      <Svg width={size} height={size} style={[StyleSheet.absoluteFill, styles.fromTop]}>
        <Circle {...circle} stroke={colors.surfaceLight} />
        <AnimatedCircle
          {...circle}
          stroke={colors.primary}
          strokeLinecap="round"
          strokeDasharray={length}
          animatedProps={arc}
        />
      </Svg>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  ring: { alignItems: 'center', justifyContent: 'center' },
  fromTop: { transform: [{ rotate: '-90deg' }] },
});
