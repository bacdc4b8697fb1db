import type { TFunction } from 'i18next';
import { type ComponentRef, memo, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type LayoutChangeEvent, Platform, StyleSheet, Text, View } from 'react-native';
import { GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { useZoomWheel } from '@/platform/zoomWheel';
import { Pressable } from '@/ui/components/Pressable';
import { typography } from '@/ui/theme/tokens';
import type { Shot, Stance } from '../model/shot';
import { countHits, TARGET_SCALE } from '../model/targetGeometry';
import type { TouchAction } from '../model/targetTouch';
import { settled, squareSide, type TargetFrame, zoomBy } from '../model/targetView';
import { Crosshair } from './Crosshair';
import { HeldMarker } from './HeldMarker';
import { AverageMarker, type ShotGroup, ShotGroupMarkers } from './ShotGroupMarkers';
import { SHOT_MARKER_SIZE, ShotMarker, zoneColor } from './ShotMarker';
import { TargetFace } from './TargetFace';
import { useHeldShot } from './useHeldShot';
import { useKeyboardAim } from './useKeyboardAim';
import { type TargetTouches, useTargetGesture, useTargetTouchValues } from './useTargetTouches';
import { useTargetZoom } from './useTargetZoom';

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

function DrawnTarget({ frame, ...props }: Props & { frame: TargetFrame }) {
  const { shots, stance, onRemoveShot } = props;
  const { editable = true, zoomEnabled = true, shotMarkerScale = 1 } = props;
  const { t } = useTranslation();
  const markerHelp = editable ? t('spoken.shotHelp') : '';
  const side = squareSide(frame);
  const touches = useTargetTouchValues({
    shots,
    frame,
    markerScale: shotMarkerScale,
    editable,
    canRemove: onRemoveShot !== undefined,
    zoomEnabled,
  });
  const { isZoomed, markerZoom, layerStyle, resetZoom } = useTargetZoom(
    touches,
    props.zoomResetKey,
  );
  const { held, onAction } = useHeldShot({ ...props, frame });
  const pixels = (units: number) => (units / 100) * side;
  const heldId = held?.shot.id;
  const { aim, keys, spoken } = useKeyboardAim({ ...props, frame, editable });
  return (
    <View
      role="slider"
      {...keys}
      aria-label={describe(t, shots, stance, editable)}
      aria-valuenow={shots.length}
      aria-valuetext={[spoken, t('spoken.shotsPlaced', { count: shots.length })]
        .filter(Boolean)
        .join('. ')}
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
              label={`${t('spoken.shot', { number: index + 1 })} ${markerHelp}`}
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
        {aim && <Crosshair left={pixels(aim.x)} top={pixels(aim.y)} scale={markerZoom} />}
      </Animated.View>
      <TouchSurface touches={touches} onAction={onAction} side={side} />
      {isZoomed && (
        <Pressable
          role="button"
          aria-label={t('spoken.resetZoom')}
          onPress={resetZoom}
          style={styles.chip}
        >
          <Text style={styles.chipText}>1×</Text>
        </Pressable>
      )}
    </View>
  );
}

function describe(t: TFunction, shots: readonly Shot[], stance: Stance, editable: boolean): string {
  const hits = countHits(shots);
  const counts = [
    t('spoken.shotsPlaced', { count: shots.length }),
    t('spoken.hits', { count: hits }),
    t('shooting.missCount', { count: shots.length - hits }),
  ];
  const target = t('spoken.shootingTarget', {
    stance: t(`shooting.stances.${stance}`).toLowerCase(),
  });
  const help = editable && Platform.OS === 'web' ? ` ${t('spoken.aimHelp')}` : '';
  return `${target}. ${counts.join(', ')}. ${t(editable ? 'spoken.targetHelp' : 'spoken.viewOnly')}${help}`;
}

/** Lies above all that is drawn, and is not drawn anew with a shot. */
const TouchSurface = memo(function TouchSurface(props: {
  touches: TargetTouches;
  onAction: (action: TouchAction) => void;
  side: number;
}) {
  const { touches, side } = props;
  const gesture = useTargetGesture(touches, props.onAction);
  const surface = useRef<ComponentRef<typeof View>>(null);
  useZoomWheel(surface, (factor, point) => {
    const { frame, zoomEnabled } = touches.ground.get();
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
      <View
        ref={surface}
        collapsable={false}
        // Else a browser plays a mouse's click after each touch, and shows the shot only then.
        onTouchEnd={(event) => event.cancelable && event.preventDefault()}
        style={styles.surface}
      >
        <View testID="recorder-target" style={{ width: side, height: side }} />
      </View>
    </GestureDetector>
  );
});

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
    // Seen on the black face and beside it.
    borderWidth: 1,
    borderColor: 'rgba(255, 255, 255, 0.5)',
    backgroundColor: 'rgba(0, 0, 0, 0.7)',
  },
  chipText: { fontSize: 14, fontWeight: typography.weights.bold, color: '#FFFFFF' },
});
