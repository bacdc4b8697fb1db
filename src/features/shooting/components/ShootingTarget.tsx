import { type ComponentRef, memo, useEffect, useMemo, useRef, useState } from 'react';
import { type LayoutChangeEvent, Pressable, StyleSheet, Text, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  useAnimatedReaction,
  useAnimatedStyle,
  withTiming,
} from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { useZoomWheel } from '@/platform/zoomWheel';
import { typography } from '@/ui/theme/tokens';
import type { Shot, Stance } from '../model/shot';
import { countHits, TARGET_SCALE } from '../model/targetGeometry';
import {
  counterScale,
  notZoomed,
  settled,
  squareSide,
  type TargetFrame,
  withinBounds,
  zoomBy,
} from '../model/targetView';
import { HeldMarker } from './HeldMarker';
import { AverageMarker, type ShotGroup, ShotGroupMarkers } from './ShotGroupMarkers';
import { SHOT_MARKER_SIZE, ShotMarker, zoneColor } from './ShotMarker';
import { TargetFace } from './TargetFace';
import {
  type TargetTouches,
  type TargetTouchHandlers,
  useTargetGesture,
  useTargetTouchValues,
} from './useTargetTouches';

interface Props {
  /** Of the current target, in their order. */
  shots: readonly Shot[];
  stance: Stance;
  /** All positions are in percent of the side of the square that the target is drawn in. */
  onAddShot: (x: number, y: number) => void;
  onMoveShot: (id: string, x: number, y: number) => void;
  onRemoveShot?: (id: string) => void;
  editable?: boolean;
  /** The side of the square; without it the target fills its parent. */
  size?: number;
  fillContainer?: boolean;
  previousShotsGrouped?: readonly ShotGroup[];
  compareShotsGrouped?: readonly ShotGroup[];
  showAveragePosition?: boolean;
  shotMarkerScale?: number;
  zoomEnabled?: boolean;
  /** With another one the target is shown whole again. */
  zoomResetKey?: unknown;
}

const DEFAULT_TARGET_SIZE = 280;
const ZOOM_RESET_MS = 220;
/** A finger that rests so long on a marker is about to delete it. */
const HOLD_SHOWS_AFTER_MS = 200;

const none: readonly ShotGroup[] = [];

/** The target on which shots are tapped, moved and deleted. It reports; its owner keeps the shots. */
export const ShootingTarget = memo(function ShootingTarget(props: Props) {
  const { size, fillContainer = false } = props;
  const [measured, setMeasured] = useState<TargetFrame | null>(null);
  const isMeasured = fillContainer || size === undefined;
  const side = size || DEFAULT_TARGET_SIZE;
  const frame = useMemo(
    () => (isMeasured ? measured : { width: side, height: side }),
    [isMeasured, measured, side],
  );
  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    const { width, height } = layout;
    setMeasured((known) =>
      known?.width === width && known.height === height ? known : { width, height },
    );
  };
  return (
    <View style={isMeasured ? styles.fill : { width: side, height: side }} onLayout={measure}>
      {frame && frame.width > 0 && frame.height > 0 && <DrawnTarget {...props} frame={frame} />}
    </View>
  );
});

interface Held {
  shot: Shot;
  number: number;
  isDragged: boolean;
}

function DrawnTarget({ frame, ...props }: Props & { frame: TargetFrame }) {
  const { shots, stance, onAddShot, onMoveShot, onRemoveShot } = props;
  const { editable = true, zoomEnabled = true, shotMarkerScale = 1 } = props;
  const side = squareSide(frame);
  const touches = useTargetTouchValues({
    shots,
    frame,
    markerScale: shotMarkerScale,
    editable,
    canRemove: onRemoveShot !== undefined,
    zoomEnabled,
  });
  const { isZoomed, markerZoom, layerStyle, resetZoom } = useZoom(touches, props.zoomResetKey);
  const { held, hold, lift, release } = useHeldShot(shots);
  const handlers: TargetTouchHandlers = {
    onTap: onAddShot,
    onHold: onRemoveShot ? hold : () => {},
    onLift: lift,
    onDrop: (id, x, y) => {
      const shot = shots.find((other) => other.id === id);
      if (shot) onMoveShot(id, shot.position_x + x, shot.position_y + y);
      release();
    },
    onDelete: (id) => {
      onRemoveShot?.(id);
      release();
    },
    onRelease: release,
  };
  const pixels = (units: number) => (units / 100) * side;
  const heldId = held?.shot.id;
  return (
    <View
      role="slider"
      aria-label={describe(shots, stance, editable)}
      style={[styles.fill, isZoomed && styles.clipped]}
    >
      <Animated.View
        style={[
          styles.square,
          {
            width: side,
            height: side,
            left: (frame.width - side) / 2,
            top: (frame.height - side) / 2,
          },
          layerStyle,
        ]}
      >
        <View style={{ margin: (side * (1 - TARGET_SCALE)) / 2 }}>
          <TargetFace diameter={side * TARGET_SCALE} />
        </View>
        <ShotGroupMarkers
          kind="previous"
          groups={props.previousShotsGrouped ?? none}
          side={side}
          scale={markerZoom}
        />
        <ShotGroupMarkers
          kind="compared"
          groups={props.compareShotsGrouped ?? none}
          side={side}
          scale={markerZoom}
        />
        {props.showAveragePosition && shots.length > 0 && (
          <AverageMarker shots={shots} side={side} scale={markerZoom} />
        )}
        {shots.map((shot, index) =>
          shot.id === heldId ? null : (
            <ShotMarker
              key={shot.id}
              number={index + 1}
              left={pixels(shot.position_x)}
              top={pixels(shot.position_y)}
              size={SHOT_MARKER_SIZE * shotMarkerScale}
              color={zoneColor(shot.position_x, shot.position_y)}
              scale={markerZoom}
              label={editable ? `Shot ${index + 1}. ${markerHelp}` : `Shot ${index + 1}. `}
            />
          ),
        )}
        {held && (
          <HeldMarker
            number={held.number}
            left={pixels(held.shot.position_x)}
            top={pixels(held.shot.position_y)}
            color={zoneColor(held.shot.position_x, held.shot.position_y)}
            markerScale={shotMarkerScale}
            scale={markerZoom}
            drag={touches.drag}
            isDragged={held.isDragged}
          />
        )}
      </Animated.View>
      <TouchSurface touches={touches} handlers={handlers} side={side} />
      {isZoomed && (
        <Pressable role="button" aria-label="Reset zoom" onPress={resetZoom} style={styles.chip}>
          <Text style={styles.chipText}>1×</Text>
        </Pressable>
      )}
    </View>
  );
}

const markerHelp = 'Drag to move, long press to delete.';

function describe(shots: readonly Shot[], stance: Stance, editable: boolean): string {
  const hits = countHits(shots);
  const counts = `${shots.length} shots placed, ${hits} hits, ${shots.length - hits} misses. `;
  const help = editable
    ? 'Tap to add a shot, drag shots to move them, long press to delete.'
    : 'View only mode.';
  return `Shooting target, ${stance} stance. ${counts}${help}`;
}

/** Lies above all that is drawn, and is not drawn anew with a shot. */
function TouchSurface(props: {
  touches: TargetTouches;
  handlers: TargetTouchHandlers;
  side: number;
}) {
  const { touches, side } = props;
  const gesture = useTargetGesture(touches, props.handlers);
  const surface = useRef<ComponentRef<typeof View>>(null);
  useZoomWheel(surface, (factor, point) => {
    const { frame, zoomEnabled } = touches.settings.get();
    if (!zoomEnabled) return;
    const path = { from: point, to: point };
    touches.zoom.set(settled(zoomBy(touches.zoom.get(), factor, path, frame), frame));
  });
  return (
    <GestureDetector
      gesture={gesture}
      touchAction="none"
      userSelect="none"
      enableContextMenu={false}
    >
      <View ref={surface} collapsable={false} style={styles.surface}>
        <View testID="recorder-target" style={{ width: side, height: side }} />
      </View>
    </GestureDetector>
  );
}

function useZoom({ zoom, settings }: TargetTouches, resetKey: unknown) {
  const [isZoomed, setIsZoomed] = useState(false);
  const [markerZoom, setMarkerZoom] = useState(1);
  useAnimatedReaction(
    () => zoom.get().scale > 1.01,
    (isNow, before) => {
      if (isNow !== (before ?? false)) scheduleOnRN(setIsZoomed, isNow);
    },
  );
  // In steps: a marker that grows with each frame of a pinch would cost more than it shows.
  useAnimatedReaction(
    () => Math.round(counterScale(zoom.get().scale) * 20) / 20,
    (now, before) => {
      if (now !== (before ?? 1)) scheduleOnRN(setMarkerZoom, now);
    },
  );
  const layerStyle = useAnimatedStyle(() => {
    const { scale, x, y } = withinBounds(zoom.get(), settings.get().frame);
    return { transform: [{ translateX: x }, { translateY: y }, { scale }] };
  });
  const resetZoom = () => zoom.set(withTiming(notZoomed, { duration: ZOOM_RESET_MS }));
  const shownKey = useRef(resetKey);
  useEffect(() => {
    if (Object.is(shownKey.current, resetKey)) return;
    shownKey.current = resetKey;
    zoom.set(withTiming(notZoomed, { duration: ZOOM_RESET_MS }));
  }, [resetKey, zoom]);
  return { isZoomed, markerZoom, layerStyle, resetZoom };
}

/** The shot under the finger, as it was when the finger came down. */
function useHeldShot(shots: readonly Shot[]) {
  const [held, setHeld] = useState<Held | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const take = (id: string, isDragged: boolean) => {
    const index = shots.findIndex((shot) => shot.id === id);
    if (index >= 0) setHeld({ shot: shots[index]!, number: index + 1, isDragged });
  };
  return {
    held,
    hold: (id: string) => {
      clearTimeout(timer.current);
      timer.current = setTimeout(() => take(id, false), HOLD_SHOWS_AFTER_MS);
    },
    lift: (id: string) => {
      clearTimeout(timer.current);
      take(id, true);
    },
    release: () => {
      clearTimeout(timer.current);
      setHeld(null);
    },
  };
}

const styles = StyleSheet.create({
  fill: { flex: 1, alignSelf: 'stretch' },
  clipped: { overflow: 'hidden' },
  square: { position: 'absolute' },
  surface: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  chip: {
    position: 'absolute',
    top: 8,
    right: 8,
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: 44,
    minHeight: 44,
    borderRadius: 22,
    backgroundColor: 'rgba(0, 0, 0, 0.7)',
  },
  chipText: { fontSize: 14, fontWeight: typography.weights.bold, color: '#FFFFFF' },
});
