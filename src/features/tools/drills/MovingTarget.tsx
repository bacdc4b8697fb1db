import { useIsFocused } from '@react-navigation/native';
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  useAnimatedStyle,
  useFrameCallback,
  useSharedValue,
} from 'react-native-reanimated';
import { calculatePosition, type Pattern, type PatternPlace } from './trackingPatterns';

interface Props {
  pattern: Pattern;
  place: PatternPlace;
  /** Of the phase, in radians a second. */
  speed: number;
  /** In points. */
  radius: number;
  color: string;
}

/** Each frame moves it, and draws nothing else anew. */
export function MovingTarget({ pattern, place, speed, radius, color }: Props) {
  const isFocused = useIsFocused();
  const phase = useSharedValue(0);
  const currentSpeed = useSharedValue(speed);
  useEffect(() => currentSpeed.set(speed), [currentSpeed, speed]);
  const frames = useFrameCallback(({ timeSincePreviousFrame }) => {
    phase.set(phase.get() + ((timeSincePreviousFrame ?? 0) / 1000) * currentSpeed.get());
  }, false);
  useEffect(() => frames.setActive(isFocused), [frames, isFocused]);
  const moved = useAnimatedStyle(() => {
    const { cx, cy, ax, ay } = place;
    const { x, y } = calculatePosition(pattern, phase.get(), cx, cy, ax, ay);
    return { transform: [{ translateX: x - radius }, { translateY: y - radius }] };
  });
  const look = {
    width: 2 * radius,
    height: 2 * radius,
    borderRadius: radius,
    backgroundColor: color,
  };
  return <Animated.View testID="moving-target" style={[styles.target, look, moved]} />;
}

const styles = StyleSheet.create({ target: { position: 'absolute', left: 0, top: 0 } });
