import { type ReactNode, useEffect, useEffectEvent, useMemo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { playbackStartFrame } from '../model/frameClock';
import type { Trim } from '../model/viewerSettings';
import { Filmstrip } from './Filmstrip';
import { FramePicture, type PictureParts } from './FramePicture';
import { fading } from './fading';
import { PlaybackContext } from './playbackContext';
import { TransportRow } from './TransportRow';
import { TrimFooter } from './TrimFooter';
import { useAutoHideControls } from './useAutoHideControls';
import { HEADER_HEIGHT, useFilmInsets } from './useFilmInsets';
import { useFrameGestures } from './useFrameGestures';
import { usePlayLoop } from './usePlayLoop';
import { useScreenActive } from './useScreenActive';

export interface FrameViewerProps extends PictureParts {
  showControls?: boolean;
  label?: string;
  /** The whole screen, below a header of `HEADER_HEIGHT`. */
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
  /** Above the buttons; sideways, on a filled screen, at the picture's right. */
  bottomAccessory?: ReactNode;
  onChromeVisibilityChange?: (isVisible: boolean) => void;
  onLivePlaybackChange?: (isLive: boolean) => void;
  onSpeedChange?: (speed: number) => void;
  livePlaybackOverride?: boolean;
}

/** One clip, frame by frame: it shows and moves what a frame source offers. */
export function FrameViewer(props: FrameViewerProps) {
  const { controller, videoWidth = 0, videoHeight = 0, fill = false, showControls = true } = props;
  const { index, range, trimmedCount, frameCount } = controller;
  const styles = useStyles();
  const insets = useFilmInsets();
  const { isLandscape } = useResponsive();
  const [playing, setPlaying] = useState(false);
  const [speed, setSpeed] = useState(1);
  const [box, setBox] = useState({ width: 0, height: 0 });
  const controls = useAutoHideControls();
  const isActive = useScreenActive();
  const canPlay = trimmedCount > 1;
  if (playing && !(canPlay && isActive)) setPlaying(false);
  const stop = () => setPlaying(false);

  const isChromeShown = !playing || controls.visible;
  const livePlayback = props.livePlaybackOverride ?? (playing && speed === 1);
  const onPlayed = usePlayLoop({
    controller,
    isPlaying: playing,
    speed,
    isLive: livePlayback && props.backdrop !== undefined,
    onEnd: stop,
  });
  const playback = useMemo(() => ({ livePlayback, onPlayed }), [livePlayback, onPlayed]);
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
  const { gestures, tierLabel } = useFrameGestures({
    controller,
    width: box.width,
    isDrawing: props.drawingActive ?? false,
    onScrub: (isScrubbing) => {
      if (isScrubbing) stop();
      controls.hold(isScrubbing);
    },
    onTap: controls.toggle,
    onTwoFingerTap: props.onUndo,
  });

  const isSized = videoWidth > 0 && videoHeight > 0;
  const aspect = isSized ? Math.min(2.5, Math.max(0.5, videoWidth / videoHeight)) : 16 / 9;
  const isWide = fill && isLandscape;
  const accessory = props.bottomAccessory;
  const padding = fill && {
    paddingTop: insets.top + HEADER_HEIGHT,
    paddingRight: insets.right,
    paddingBottom: insets.bottom,
    paddingLeft: insets.left,
  };
  return (
    <PlaybackContext value={playback}>
      <View style={[fill && styles.whole, padding]}>
        {props.label && <Text style={styles.label}>{props.label}</Text>}
        <View style={[fill && styles.whole, isWide && styles.row]}>
          <View
            {...(showControls && gestures)}
            onLayout={({ nativeEvent: { layout } }) =>
              setBox({ width: layout.width, height: layout.height })
            }
            style={[styles.frame, fill ? styles.whole : [styles.card, { aspectRatio: aspect }]]}
          >
            <FramePicture {...props} {...{ box, livePlayback, tierLabel }} />
          </View>
          {showControls && isWide && accessory && (
            <View style={[styles.beside, fading(isChromeShown)]}>{accessory}</View>
          )}
        </View>
        {showControls && (
          <View style={[styles.controls, fill && styles.onFilm, fading(isChromeShown)]}>
            {!isWide && accessory}
            <View style={isWide ? styles.bar : styles.column}>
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
              <View style={isWide && styles.whole}>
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
              </View>
            </View>
            {props.trimming && props.onTrimChange && (
              <TrimFooter
                count={trimmedCount}
                total={frameCount}
                isOnFilm={fill}
                onReset={() => props.onTrimChange?.({})}
              />
            )}
          </View>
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

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    whole: { flex: 1 },
    row: { flexDirection: 'row', gap: spacing.md },
    bar: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
    column: { gap: spacing.sm },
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
    beside: { justifyContent: 'center' },
    controls: { gap: spacing.sm, paddingTop: spacing.sm },
    onFilm: { paddingHorizontal: spacing.md, paddingBottom: spacing.md },
  }),
);
