import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  Easing,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from 'react-native-reanimated';
import Svg, { Circle, Path } from 'react-native-svg';
import { DELETE_HOLD_DURATION } from '../model/targetTouch';
import type { Point } from '../model/targetView';
import { SHOT_MARKER_SIZE, ShotMarker } from './ShotMarker';
import { HOLD_SHOWS_AFTER_MS } from './useHeldShot';

interface Props {
  number: number;
  /** Where the marker was when the finger came down. */
  left: number;
  top: number;
  color: string;
  markerScale: number;
  /** Against the target's zoom. */
  scale: number;
  drag: SharedValue<Point>;
  /** Dragged, or held to be deleted. */
  isDragged: boolean;
}

const DELETE_COLOR = '#ff4444';

/** Part of the hold that has passed when its feedback appears. */
const SHOWN_FROM = HOLD_SHOWS_AFTER_MS / DELETE_HOLD_DURATION;

/** The marker under the finger, above all others. */
export function HeldMarker({ drag, isDragged, markerScale, scale, ...marker }: Props) {
  const lift = useSharedValue(1);
  useEffect(() => lift.set(withSpring(isDragged ? 1.3 : 1.2)), [lift, isDragged]);
  const progress = useSharedValue(SHOWN_FROM);
  useEffect(() => {
    const duration = DELETE_HOLD_DURATION - HOLD_SHOWS_AFTER_MS;
    progress.set(isDragged ? 0 : withTiming(1, { duration, easing: Easing.linear }));
  }, [progress, isDragged]);
  const moved = useAnimatedStyle(() => ({
    transform: [{ translateX: drag.get().x }, { translateY: drag.get().y }],
  }));
  const lifted = useAnimatedStyle(() => ({
    transform: [{ scale: lift.get() + 0.05 * pulse(progress.get()) }],
  }));
  const ring = PROGRESS_RING_SIZE * markerScale;
  return (
    <Animated.View
      style={[styles.box, { left: marker.left - ring / 2, top: marker.top - ring / 2 }, moved]}
    >
      <View style={{ width: ring, height: ring, transform: [{ scale }] }}>
        {!isDragged && <ProgressRing size={ring} progress={progress} />}
        <Animated.View style={[StyleSheet.absoluteFill, lifted]}>
          <ShotMarker
            number={marker.number}
            left={ring / 2}
            top={ring / 2}
            size={SHOT_MARKER_SIZE * markerScale}
            color={isDragged ? marker.color : DELETE_COLOR}
            scale={1}
          />
        </Animated.View>
        {!isDragged && <DeleteBadge size={16 * markerScale} ring={ring} progress={progress} />}
      </View>
    </Animated.View>
  );
}

/** Three times during a hold. */
function pulse(progress: number): number {
  'worklet';
  return Math.sin(6 * Math.PI * progress);
}

const PROGRESS_RING_SIZE = 44;
const STROKE = 4;
const HALO = { gap: 4, width: 6 };
const ARCS = 8;
const STEP_MS = 50;

interface RingProps {
  size: number;
  progress: SharedValue<number>;
}

/** Fills orange, then red: from then on the shot goes when the finger leaves. */
function ProgressRing({ size, progress }: RingProps) {
  const [filled, setFilled] = useState(SHOWN_FROM);
  useEffect(() => {
    const start = Date.now() - HOLD_SHOWS_AFTER_MS;
    const steps = setInterval(
      () => setFilled(Math.min(1, (Date.now() - start) / DELETE_HOLD_DURATION)),
      STEP_MS,
    );
    return () => clearInterval(steps);
  }, []);
  const breathing = useAnimatedStyle(() => ({
    opacity: 0.8 + 0.2 * progress.get(),
    transform: [{ scale: 0.9 + 0.1 * progress.get() + 0.02 * pulse(progress.get()) }],
  }));
  const glowing = useAnimatedStyle(() => ({
    opacity: 0.3 + 0.5 * progress.get(),
    transform: [{ scale: 1 + 0.1 * progress.get() }],
  }));
  const radius = (size - STROKE) / 2;
  const reach = HALO.gap + HALO.width;
  return (
    <>
      <Animated.View
        style={[
          styles.halo,
          { top: -reach, left: -reach, width: size + 2 * reach, height: size + 2 * reach },
          glowing,
        ]}
      />
      <Animated.View style={[StyleSheet.absoluteFill, breathing]}>
        <Svg width={size} height={size}>
          <Circle
            cx={size / 2}
            cy={size / 2}
            r={radius}
            fill="none"
            stroke="rgba(255,255,255,0.25)"
            strokeWidth={STROKE}
          />
          <Arcs size={size} radius={radius} color="#ff9500" progress={filled} />
          <Arcs
            size={size}
            radius={radius}
            color="#ff2222"
            progress={Math.max(0, 2 * filled - 1)}
          />
        </Svg>
      </Animated.View>
    </>
  );
}

function DeleteBadge({ size, ring, progress }: RingProps & { ring: number }) {
  const grown = useAnimatedStyle(() => ({ transform: [{ scale: 0.8 + 0.2 * progress.get() }] }));
  return (
    <Animated.View
      style={[
        styles.badge,
        { top: -size / 2, left: (ring - size) / 2, width: size, height: size },
        grown,
      ]}
    >
      <Svg width={size} height={size} viewBox="0 0 16 16">
        <Path d="M4 4l8 8M12 4l-8 8" stroke="#FFFFFF" strokeWidth={2.5} strokeLinecap="round" />
      </Svg>
    </Animated.View>
  );
}

interface ArcsProps {
  size: number;
  radius: number;
  color: string;
  progress: number;
}

/** Eighths of the circle, clockwise from its top. */
function Arcs({ size, radius, color, progress }: ArcsProps) {
  const at = (part: number) => {
    const angle = (part / ARCS) * 2 * Math.PI;
    return `${size / 2 + radius * Math.sin(angle)} ${size / 2 - radius * Math.cos(angle)}`;
  };
  return Array.from({ length: ARCS }, (_, part) => (
    <Path
      key={part}
      d={`M${at(part)}A${radius} ${radius} 0 0 1 ${at(part + 1)}`}
      fill="none"
      stroke={color}
      strokeWidth={STROKE}
      opacity={Math.min(1, Math.max(0, (progress - part / ARCS) * 16))}
    />
  ));
}

const styles = StyleSheet.create({
  box: { position: 'absolute', zIndex: 10 },
  halo: {
    position: 'absolute',
    borderWidth: HALO.width,
    borderRadius: 999,
    borderColor: 'rgba(255, 68, 68, 0.2)',
  },
  badge: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 999,
    backgroundColor: DELETE_COLOR,
  },
});
