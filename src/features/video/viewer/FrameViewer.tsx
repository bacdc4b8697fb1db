import { type ReactNode, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import {
  ActivityIndicator,
  type GestureResponderEvent,
  Image,
  StyleSheet,
  Text,
  View,
} from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { FrameController } from '../engine/useFrameSource';
import { contentRectPx } from '../model/annotationSpace';
import {
  formatClock,
  frameToScrubInRange,
  playbackStartFrame,
  rangeCount,
} from '../model/frameClock';
import {
  dragToFrame,
  fineScrubFactor,
  fineScrubTierLabel,
  type Trim,
} from '../model/viewerSettings';
import { Filmstrip } from './Filmstrip';
import { fading } from './fading';
import { PlaybackContext } from './playbackContext';
import { TransportRow } from './TransportRow';
import { TrimFooter } from './TrimFooter';
import { useAutoHideControls } from './useAutoHideControls';
import { HEADER_HEIGHT, useFilmInsets } from './useFilmInsets';
import { usePlayLoop } from './usePlayLoop';
import { useScreenActive } from './useScreenActive';

interface Size {
  width: number;
  height: number;
}

export interface FrameViewerProps {
  controller: FrameController;
  /** Of the clip as displayed. */
  videoWidth?: number;
  videoHeight?: number;
  /** A picture in place of the decoded one. */
  backdrop?: ReactNode;
  /** What lies on the picture and covers exactly that. */
  renderOverlay?: (size: Size) => ReactNode;
  /** A second picture below the overlay. */
  renderGhost?: (size: Size) => ReactNode;
  ghostOpacity?: number;
  showControls?: boolean;
  label?: string;
  /** The picture takes all the room, and the controls lie on it. */
  fill?: boolean;
  /** Touches draw, and neither scrub nor hide the controls. */
  drawingActive?: boolean;
  /** Two fingers tap. */
  onUndo?: () => void;
  trimStart?: number;
  trimEnd?: number;
  onTrimChange?: (trim: Trim) => void;
  trimming?: boolean;
  keyframeMarks?: readonly number[];
  leftControl?: ReactNode;
  /** Above the buttons; sideways, on a filled screen, at its right edge. */
  bottomAccessory?: ReactNode;
  onChromeVisibilityChange?: (isVisible: boolean) => void;
  onLivePlaybackChange?: (isLive: boolean) => void;
  onSpeedChange?: (speed: number) => void;
  livePlaybackOverride?: boolean;
}

/** So far a finger goes before it scrubs. */
const DRAG_START = 6;
const TAP_LIMIT_MS = 500;

/** One clip, frame by frame: it shows and moves what a frame source offers. */
export function FrameViewer(props: FrameViewerProps) {
  const { controller, videoWidth = 0, videoHeight = 0, fill = false, showControls = true } = props;
  const { index, range, navRange, frameCount, trimmedCount } = controller;
  const { t } = useTranslation();
  const styles = useStyles();
  const insets = useFilmInsets();
  const { isLandscape } = useResponsive();
  const [playing, setPlaying] = useState(false);
  const [speed, setSpeed] = useState(1);
  const [tierLabel, setTierLabel] = useState<string | null>(null);
  const [box, setBox] = useState<Size>({ width: 0, height: 0 });
  const controls = useAutoHideControls();
  const isActive = useScreenActive();
  const canPlay = trimmedCount > 1;
  if (playing && !(canPlay && isActive)) setPlaying(false);

  const stop = () => setPlaying(false);
  usePlayLoop(controller, playing, speed, stop);

  const isChromeShown = !playing || controls.visible;
  const livePlayback = props.livePlaybackOverride ?? (playing && speed === 1);
  useReport(isChromeShown, props.onChromeVisibilityChange);
  useReport(livePlayback, props.onLivePlaybackChange);
  useReport(speed, props.onSpeedChange);

  const play = () => {
    controls.poke();
    if (!playing) {
      const start = playbackStartFrame(index, range);
      if (start !== index) controller.goTo(start);
    }
    setPlaying(!playing);
  };

  const touch = useRef({ x: 0, y: 0, at: 0, fingers: 0, isDrag: false, share: 0 }).current;
  const begin = ({ nativeEvent }: GestureResponderEvent) => {
    touch.x = nativeEvent.pageX;
    touch.y = nativeEvent.pageY;
    touch.at = Date.now();
    touch.fingers = nativeEvent.touches.length;
    touch.isDrag = false;
    return true;
  };
  const move = ({ nativeEvent }: GestureResponderEvent) => {
    touch.fingers = Math.max(touch.fingers, nativeEvent.touches.length);
    if (touch.fingers > 1 || props.drawingActive) return;
    const [dx, dy] = [nativeEvent.pageX - touch.x, nativeEvent.pageY - touch.y];
    if (!touch.isDrag) {
      if (Math.hypot(dx, dy) < DRAG_START) return;
      touch.isDrag = true;
      touch.share = frameToScrubInRange(index, navRange);
      stop();
      controls.hold(true);
    }
    setTierLabel(fineScrubTierLabel(dy));
    controller.goTo(dragToFrame(touch.share, dx, box.width, fineScrubFactor(dy), navRange));
  };
  const end = () => {
    if (touch.isDrag) {
      setTierLabel(null);
      controls.hold(false);
    } else if (Date.now() - touch.at < TAP_LIMIT_MS) {
      if (touch.fingers > 1) props.onUndo?.();
      else if (!props.drawingActive) controls.toggle();
    }
  };
  const gestures = showControls && {
    onStartShouldSetResponder: () => !props.drawingActive,
    // The second finger takes the touch from whatever draws.
    onStartShouldSetResponderCapture: ({ nativeEvent }: GestureResponderEvent) =>
      nativeEvent.touches.length > 1,
    onResponderTerminationRequest: () => !touch.isDrag,
    onResponderGrant: begin,
    onResponderMove: move,
    onResponderRelease: end,
    onResponderTerminate: end,
  };

  const isSized = videoWidth > 0 && videoHeight > 0;
  const aspect = isSized ? Math.min(2.5, Math.max(0.5, videoWidth / videoHeight)) : 16 / 9;
  const fitted = contentRectPx(videoWidth, videoHeight, box.width, box.height);
  const position = index - navRange.start + 1;
  const count = rangeCount(navRange);
  const playback = useMemo(() => ({ livePlayback }), [livePlayback]);
  const isBeside = fill && isLandscape;
  const accessory = props.bottomAccessory;

  return (
    <PlaybackContext value={playback}>
      <View style={fill && styles.whole}>
        {props.label && <Text style={styles.label}>{props.label}</Text>}
        <View
          {...gestures}
          onLayout={({ nativeEvent: { layout } }) =>
            setBox({ width: layout.width, height: layout.height })
          }
          style={[styles.frame, fill ? styles.whole : [styles.card, { aspectRatio: aspect }]]}
        >
          {props.backdrop ??
            (controller.image ? (
              <Image
                source={controller.image}
                resizeMode="contain"
                style={StyleSheet.absoluteFill}
                alt=""
              />
            ) : controller.loading ? (
              <ActivityIndicator color="#FFFFFF" />
            ) : (
              <Text style={styles.placeholder}>
                {frameCount > 0
                  ? t('videoAnalyzer.frameLabel', { index: position, count })
                  : t('videoAnalyzer.noVideo')}
              </Text>
            ))}
          {fitted.width > 0 && (
            <View style={[styles.fitted, fitted, passing]}>
              {props.renderGhost && (
                <View
                  style={[
                    StyleSheet.absoluteFill,
                    untouched,
                    { opacity: props.ghostOpacity ?? 0.5 },
                  ]}
                >
                  {props.renderGhost(fitted)}
                </View>
              )}
              {props.renderOverlay?.(fitted)}
            </View>
          )}
          {frameCount > 0 && (
            <View
              style={[
                styles.readout,
                untouched,
                fill ? { top: insets.top + HEADER_HEIGHT } : { bottom: spacing.sm },
              ]}
            >
              <Text style={styles.readoutText}>
                <Text style={styles.readoutSign}>f.</Text>
                {`${position} · ${formatClock(controller.time)}`}
              </Text>
            </View>
          )}
          {tierLabel && (
            <View
              style={[
                styles.tier,
                untouched,
                { top: fill ? insets.top + HEADER_HEIGHT : spacing.sm },
              ]}
            >
              <Text style={styles.tierText}>{tierLabel}</Text>
            </View>
          )}
        </View>
        {showControls && (
          <>
            {isBeside && accessory && (
              <View
                style={[
                  styles.beside,
                  { top: insets.top + 56, bottom: insets.bottom + 84, right: insets.right },
                  fading(isChromeShown),
                ]}
              >
                {accessory}
              </View>
            )}
            <View
              style={[
                styles.controls,
                fill && styles.floating,
                fill && { paddingBottom: Math.max(insets.bottom, spacing.md) },
                fading(isChromeShown),
              ]}
            >
              <View style={styles.column}>
                {!isBeside && accessory}
                <TransportRow
                  playing={playing}
                  canPlay={canPlay}
                  speed={speed}
                  isOnFilm={fill}
                  leftControl={props.leftControl}
                  onPlay={play}
                  onStep={(delta) => {
                    stop();
                    controller.step(delta);
                  }}
                  onSpeed={setSpeed}
                />
                <Filmstrip
                  index={index}
                  range={range}
                  frameCount={frameCount}
                  onSeek={controller.goTo}
                  trimStart={props.trimStart}
                  trimEnd={props.trimEnd}
                  onTrimChange={props.onTrimChange}
                  trimming={props.trimming}
                  onScrubStateChange={(isScrubbing) => isScrubbing && stop()}
                  keyframeMarks={props.keyframeMarks}
                />
                {props.trimming && props.onTrimChange && (
                  <TrimFooter
                    count={trimmedCount}
                    total={frameCount}
                    isOnFilm={fill}
                    onReset={() => props.onTrimChange?.({})}
                  />
                )}
              </View>
            </View>
          </>
        )}
      </View>
    </PlaybackContext>
  );
}

/** Tells the screen a value, also the first one. */
function useReport<Value>(value: Value, report: ((value: Value) => void) | undefined): void {
  const tell = useEffectEvent((now: Value) => report?.(now));
  useEffect(() => tell(value), [value]);
}

const untouched = { pointerEvents: 'none' } as const;
const passing = { pointerEvents: 'box-none' } as const;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    whole: { flex: 1 },
    label: { ...typography.caption, color: colors.textSecondary, marginBottom: spacing.xs },
    // Films stand on black in both palettes.
    frame: {
      backgroundColor: '#000000',
      alignItems: 'center',
      justifyContent: 'center',
      overflow: 'hidden',
      touchAction: 'none',
      userSelect: 'none',
    } as object,
    card: { width: '100%', borderRadius: borderRadius.md },
    fitted: { position: 'absolute' },
    placeholder: { ...typography.body, color: '#FFFFFF' },
    readout: {
      position: 'absolute',
      left: spacing.sm,
      paddingHorizontal: spacing.sm,
      paddingVertical: 2,
      borderRadius: borderRadius.sm,
      backgroundColor: 'rgba(0,0,0,0.6)',
    },
    readoutText: { ...typography.small, color: '#FFFFFF', fontVariant: ['tabular-nums'] },
    readoutSign: { color: colors.primary },
    tier: {
      position: 'absolute',
      alignSelf: 'center',
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.xs,
      borderRadius: borderRadius.md,
      backgroundColor: colors.primary,
    },
    tierText: { ...typography.caption, fontWeight: '600', color: colors.textDark },
    controls: { paddingTop: spacing.sm },
    floating: {
      position: 'absolute',
      left: 0,
      right: 0,
      bottom: 0,
      paddingHorizontal: spacing.md,
      backgroundColor: 'rgba(0,0,0,0.45)',
    },
    column: { width: '100%', maxWidth: 760, alignSelf: 'center', gap: spacing.sm },
    beside: { position: 'absolute', justifyContent: 'center' },
  }),
);
