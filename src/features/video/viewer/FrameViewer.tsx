import {
  type ReactElement,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useMemo,
  useState,
} from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { playbackStartFrame } from '../model/frameClock';
import { applyTrimEdge, type Trim } from '../model/viewerSettings';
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
  /** Lays the frame out in the height that there is, also with others that share its controls. */
  arrangeFrame?: (frame: ReactElement) => ReactElement;
  /** At the frame's top. */
  frameHeader?: ReactNode;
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
  const { controller, fill = false, showControls = true } = props;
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
  const mayPlay = canPlay && isActive;
  if (playing && !mayPlay) setPlaying(false);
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
  const isFollowing = props.livePlaybackOverride !== undefined;
  const playback = useMemo(
    () => ({ livePlayback, onPlayed: isFollowing ? undefined : onPlayed }),
    [livePlayback, onPlayed, isFollowing],
  );
  useReport(isChromeShown, props.onChromeVisibilityChange);
  useReport(livePlayback, props.onLivePlaybackChange);
  useReport(speed, props.onSpeedChange);

  const play = () => {
    controls.poke();
    const start = playing ? index : playbackStartFrame(index, range);
    if (start !== index) controller.goTo(start);
    setPlaying(!playing);
  };
  const { taps, drags, tierLabel } = useFrameGestures({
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

  const isWide = fill && isLandscape;
  const accessory = props.bottomAccessory;
  const isWhole = fill || props.arrangeFrame !== undefined;
  const frame = (
    <View
      {...(!fill && showControls && taps)}
      onLayout={({ nativeEvent: { layout } }) =>
        setBox({ width: layout.width, height: layout.height })
      }
      style={[
        styles.frame,
        styles.held,
        !fill && styles.card,
        isWhole ? styles.whole : { width: '100%', aspectRatio: aspectOf(props) },
        !fill && !props.drawingActive && scrolling,
      ]}
    >
      <FramePicture
        {...props}
        {...{ box, livePlayback, tierLabel }}
        hasHeader={props.frameHeader !== undefined}
      />
      {props.frameHeader && <View style={styles.header}>{props.frameHeader}</View>}
    </View>
  );
  return (
    <PlaybackContext value={playback}>
      <View {...(showControls && drags)} style={isWhole && styles.whole}>
        {/* Hidden controls let touches through, and these bring them back. */}
        <View
          {...(fill && showControls && taps)}
          style={[isWhole && styles.whole, fill && [styles.held, besideBars(insets)]]}
        >
          {props.label && <Text style={styles.label}>{props.label}</Text>}
          <View style={[isWhole && styles.whole, isWide && styles.row]}>
            {props.arrangeFrame?.(frame) ?? frame}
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
              <TrimTools {...props} />
            </View>
          )}
        </View>
      </View>
    </PlaybackContext>
  );
}

const besideBars = (insets: ReturnType<typeof useFilmInsets>) => ({
  paddingTop: insets.top + HEADER_HEIGHT,
  paddingRight: insets.right,
  paddingBottom: insets.bottom,
  paddingLeft: insets.left,
});

/** Neither a strip nor a tower, whatever the clip. */
function aspectOf({ videoWidth = 0, videoHeight = 0 }: FrameViewerProps): number {
  if (videoWidth <= 0 || videoHeight <= 0) return 16 / 9;
  return Math.min(2.5, Math.max(0.5, videoWidth / videoHeight));
}

function TrimTools({
  controller: { index, trimmedCount, frameCount },
  fill = false,
  trimming,
  trimStart,
  trimEnd,
  onTrimChange,
}: FrameViewerProps) {
  if (!trimming || !onTrimChange) return null;
  return (
    <TrimFooter
      count={trimmedCount}
      total={frameCount}
      isOnFilm={fill}
      onSet={(edge) => onTrimChange(applyTrimEdge(edge, index, trimStart, trimEnd))}
      onReset={() => onTrimChange({})}
    />
  );
}

/** Tells the screen a value, also the first one. */
function useReport<Value>(value: Value, report: ((value: Value) => void) | undefined): void {
  const tell = useEffectEvent((now: Value) => report?.(now));
  useEffect(() => tell(value), [value]);
}

/** Moved up or down first, a finger scrolls the page; moved sideways it scrubs, wherever it goes then. */
const scrolling = { touchAction: 'pan-y' } as object;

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
    },
    held: { touchAction: 'none', userSelect: 'none' } as object,
    card: { borderRadius: borderRadius.md },
    header: { position: 'absolute', top: 0, left: 0, right: 0, pointerEvents: 'box-none' },
    beside: { justifyContent: 'center' },
    controls: { gap: spacing.sm, paddingTop: spacing.sm },
    onFilm: { paddingHorizontal: spacing.md, paddingBottom: spacing.md },
  }),
);
