import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, {
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
} from 'react-native-reanimated';
import Svg, { Circle, Path } from 'react-native-svg';
import type { Point } from '../model/targetView';
import { SHOT_MARKER_SIZE, ShotMarker } from './ShotMarker';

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

/** The marker under the finger, above all others. */
export function HeldMarker({ drag, isDragged, markerScale, scale, ...marker }: Props) {
  const lift = useSharedValue(1);
  useEffect(() => lift.set(withSpring(isDragged ? 1.3 : 1.2)), [lift, isDragged]);
  const moved = useAnimatedStyle(() => ({
    transform: [{ translateX: drag.get().x }, { translateY: drag.get().y }],
  }));
  const lifted = useAnimatedStyle(() => ({ transform: [{ scale: lift.get() }] }));
  const ring = PROGRESS_RING_SIZE * markerScale;
  return (
    <Animated.View
      style={[styles.box, { left: marker.left - ring / 2, top: marker.top - ring / 2 }, moved]}
    >
      <View style={{ width: ring, height: ring, transform: [{ scale }] }}>
        {!isDragged && <ProgressRing size={ring} markerScale={markerScale} />}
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
      </View>
    </Animated.View>
  );
}

const PROGRESS_RING_SIZE = 44;
const STROKE = 4;
const ARCS = 8;
const STEP_MS = 50;
/** Of the hold, after the moment that tells it from a tap. */
const HOLD_MS = 600;

/** Fills orange, then red: from then on the shot goes when the finger leaves. */
function ProgressRing({ size, markerScale }: { size: number; markerScale: number }) {
  const [progress, setProgress] = useState(0);
  useEffect(() => {
    const start = Date.now();
    const steps = setInterval(
      () => setProgress(Math.min(1, (Date.now() - start) / HOLD_MS)),
      STEP_MS,
    );
    return () => clearInterval(steps);
  }, []);
  const radius = (size - STROKE) / 2;
  const badge = 16 * markerScale;
  return (
    <>
      <Svg width={size} height={size} style={[styles.ring]}>
        <Circle
          cx={size / 2}
          cy={size / 2}
          r={radius}
          fill="none"
          stroke="rgba(255,255,255,0.25)"
          strokeWidth={STROKE}
        />
        <Arcs size={size} radius={radius} color="#ff9500" progress={progress} />
        <Arcs
          size={size}
          radius={radius}
          color="#ff2222"
          progress={Math.max(0, 2 * progress - 1)}
        />
      </Svg>
      <View
        style={[
          styles.badge,
          { top: -badge / 2, left: (size - badge) / 2, width: badge, height: badge },
        ]}
      >
        <Svg width={badge} height={badge} viewBox="0 0 16 16">
          <Path d="M4 4l8 8M12 4l-8 8" stroke="#FFFFFF" strokeWidth={2.5} strokeLinecap="round" />
        </Svg>
      </View>
    </>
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
  ring: { position: 'absolute' },
  badge: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 999,
    backgroundColor: DELETE_COLOR,
  },
});
